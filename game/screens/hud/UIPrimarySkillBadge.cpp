/*
 * Asks the suppressor, if one is set, in each late frame and turns the answer into an alpha of 0
 * or 1.
 */
#include "game/screens/hud/UIPrimarySkillBadge.h"

#include "engine/canvas/OpacityGroup.h"
#include "game/truck/PlayerCar.h"

namespace game {

DESCRIBE(UIPrimarySkillBadge) {
    BASE(Component);
    FIELD(m_Badge);
}

void UIPrimarySkillBadge::OnLateFrame() {
    m_Badge->alpha = PlayerCar::PrimarySkillSuppressor && PlayerCar::PrimarySkillSuppressor() ? 0 : 1;
}

} // namespace game
