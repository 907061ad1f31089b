// Hides what is of use only with keys or a pad, such as their hints, while the player uses fingers.
#pragma once

#include "game/Game.h"

namespace engine {
class OpacityGroup;
}

namespace game {

class HiddenForTouch : public Component {
    DESCRIBED(HiddenForTouch)

private:
    void OnLateFrame() override;

    Ref<OpacityGroup> m_Group;
};

} // namespace game
