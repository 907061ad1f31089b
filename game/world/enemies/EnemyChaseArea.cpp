/*
 * Moves a chaser's wagon forward to a set spline position on the first trigger entry that finds it
 * on a spline, then brings the chaser to the wagon.
 */
#include "game/world/enemies/EnemyChaseArea.h"

#include "game/world/splines/LookVectorSteering.h"
#include "game/world/splines/SplineFollower.h"

namespace game {

DESCRIBE(EnemyChaseArea) {
    BASE(Component);
    FIELD(ObjectToTeleport);
    FIELD(TargetSplinePos);
    FIELD(OnFirstEnter);
    FIELD(OnRealTeleportation);
    STATE(m_AlreadyTriggered);
}

void EnemyChaseArea::OnTriggerEnter(Collider&) {
    const Ref<SplineFollower> wagon = ObjectToTeleport ? ObjectToTeleport->WagonTarget : nullptr;
    // An entry without a wagon or spline leaves the flag unset, so a later one can still count.
    if (m_AlreadyTriggered || !wagon || !wagon->TargetSpline)
        return;
    m_AlreadyTriggered = true;
    OnFirstEnter.Raise();
    // A positive product means the wagon is already past the target: with Direction -1, 0.3
    // against 0.4 gives 0.1 and it stays where it is.
    if ((wagon->CurrentSplinePos - TargetSplinePos) * wagon->Direction > 0)
        return;
    wagon->ForceWagonSplinePos(TargetSplinePos);
    ObjectToTeleport->ForceTeleportToWagon();
    OnRealTeleportation.Raise();
}

} // namespace game
