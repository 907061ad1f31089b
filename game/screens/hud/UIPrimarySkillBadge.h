// Hides the first skill's button glyph while a prompt has taken that button for itself.
#pragma once

#include "game/Game.h"

namespace engine {
class OpacityGroup;
}

namespace game {

class UIPrimarySkillBadge final : public Component {
    DESCRIBED(UIPrimarySkillBadge)

private:
    void OnLateFrame() override;

    Ref<OpacityGroup> m_Badge;
};

} // namespace game
