// Shows a window's warning stripes and death markers while it is the kill screen, and not under the pop-ups that the
// kill screen has to wait for.
#pragma once

#include "game/Game.h"

namespace engine {
class Text;
}

namespace game {

class UIKillScreenFrame final : public Component {
    DESCRIBED(UIKillScreenFrame)

private:
    void OnLateFrame() override;

    std::vector<Ref<Object>> m_Parts;
    Ref<Object> m_Signs; // one of its children may be shown beside the message
    Ref<Text> m_Message;
    float m_SignRoom = 0; // by which the message then keeps from either side
};

} // namespace game
