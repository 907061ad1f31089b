// Opens the journal when the window loses the focus: the road doesn't go on without its driver.
#pragma once

#include "game/Game.h"

namespace game {

class FocusWatch final : public Component {
    DESCRIBED(FocusWatch)

private:
    void OnFrame() override;
    void OnApplicationFocus(bool focused) override;
    void OnApplicationPause(bool paused) override { OnApplicationFocus(!paused); }

    bool m_IsAway = false;
    bool m_MustPause = false; // as soon as the player is at the wheel
};

} // namespace game
