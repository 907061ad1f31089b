/*
 * Sets up the SplineDrawer of its own object on the first frame and then draws each frame, so the
 * curve follows both ends as they move. The drawer and both ends must be present by then.
 */
#include "game/devtools/probes/SplineTestController.h"

#include "game/truck/parts/SkillSetting.h"
#include "game/truck/skills/winch/SplineDrawer.h"

namespace game {

DESCRIBE(SplineTestController) {
    BASE(Component);
    FIELD(m_Start);
    FIELD(m_Target);
    FIELD(m_CollisionMask);
}

void SplineTestController::OnFirstFrame() {
    m_Drawer = Get<SplineDrawer>();
    m_Drawer->Init({.Drawer_CollisionFromTopDistance = 10,
                    .Drawer_CollisionRadius = 0.5f,
                    .Drawer_CollisionLayerMask = m_CollisionMask});
}

void SplineTestController::OnFrame() {
    m_Drawer->Draw(*m_Start, *m_Target);
}

} // namespace game
