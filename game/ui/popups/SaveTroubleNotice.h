// Tells the player that nothing is being saved: on the title, and on the road when a save fails.
#pragma once

#include "engine/platform/Prefs.h"
#include "game/Game.h"

namespace game {

class SaveTroubleNotice final : public Component {
    DESCRIBED(SaveTroubleNotice)

    static constexpr float k_SecondsOnTheRoad = 8; // long enough to read it between two bends

private:
    void OnFrame() override;
    void LookOnTheTitle();
    void LookOnTheRoad();

    bool m_HasLooked = false;
    static inline PerRun<Prefs::Trouble> s_ToldOnTheRoad = Prefs::Trouble::None;
};

} // namespace game
