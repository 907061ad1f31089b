/*
 * Counts down by frame time and loads the next level when the time runs out, with 0 following 3.
 */
#include "game/devtools/DebugConsoleTester.h"

#include "game/screens/showcase/DemoAndDebug.h"

namespace game {

DESCRIBE(DebugConsoleTester) {
    BASE(Component);
    FIELD(TimeToSwitch);
}

void DebugConsoleTester::OnFrame() {
    constexpr int k_SceneCount = 4;
    if (m_TimeToWaitNow < 0 || (m_TimeToWaitNow -= Clock::FrameTime()) >= 0)
        return;
    m_TimeToWaitNow = TimeToSwitch;
    // The first one loaded is 0, as the counter starts at -1.
    m_CurScene = (m_CurScene + 1) % k_SceneCount;
    DemoAndDebug::LoadLevel(m_CurScene);
}

} // namespace game
