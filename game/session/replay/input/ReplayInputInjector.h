// Lets the game's own actions hear the replay device, and no other, for as long as a recording plays.
#pragma once

#include "game/session/replay/format/ReplayFrame.h"

namespace game::Autoplay {

class ReplayInputInjector {
public:
    static bool IsActive();
    static void Begin();
    static void Reattach(); // every scene makes its actions anew
    static void End();

    // The time is that of the input service; it never goes back.
    static void Apply(const InputFrame& frame, double eventTime);

private:
    static inline PerRun<double> s_LastEventTime = 0;
};

} // namespace game::Autoplay
