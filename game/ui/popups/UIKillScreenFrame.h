// Shows a window's warning stripes and death markers while it is the kill screen, and not under the pop-ups that the
// kill screen has to wait for.
#pragma once

#include "game/Game.h"

namespace game {

class UIKillScreenFrame final : public Component {
    DESCRIBED(UIKillScreenFrame)

private:
    void OnLateFrame() override;

    std::vector<Ref<Object>> m_Parts;
};

} // namespace game
