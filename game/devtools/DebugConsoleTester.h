// Loads the first four scenes in turn.
#pragma once

#include "game/Game.h"

namespace game {

class DebugConsoleTester final : public Component {
    DESCRIBED(DebugConsoleTester)

    float TimeToSwitch = 30; // seconds

private:
    void OnFirstFrame() override { m_TimeToWaitNow = TimeToSwitch; }
    void OnFrame() override;

    float m_TimeToWaitNow = -1; // below 0 it rests
    int m_CurScene = -1;
};

} // namespace game
