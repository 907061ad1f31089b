// A player's hands at whatever screen comes up. They take offers, read talks line by line, pack, agree to questions,
// leave the garage and do what a bubble asks, with nothing but the virtual pad.
#pragma once

#include "game/devtools/drivers/PackingHands.h"

namespace game {

// Between is while one goes and the next has not come.
enum class Sight { Between, Road, Bubble, Question, Offer, Talk, Packing, Garage, Summary, Journal };
DESCRIBE_ENUM(Sight, Between, Road, Bubble, Question, Offer, Talk, Packing, Garage, Summary, Journal)

class ScreenHands {
public:
    static Sight Look();
    static Sight Named(const std::string& name); // throws if there is none
    static void Press(std::string_view action);

    // Every frame; true once that screen is up. Throws if the road comes first, or a screen doesn't answer.
    bool WorkUntil(Sight wanted);
    // From now on the way to the road leads through the journal's "Load last save".
    void WantLastSave() { m_WantsLastSave = true; }

private:
    void Answer();

    Sight m_Sight = Sight::Between;
    float m_ShownSince = Clock::UnscaledTime(), m_NextMoveTime = 0;
    std::optional<PackingHands> m_Packing;
    bool m_WantsLastSave = false;
    bool m_IsDone = false; // an offer that follows is put off
};

} // namespace game
