/*
 * Keeps a deadly trigger sphere in step with a visible one. The collider is off until
 * OnDetectorEnterOrStay starts the fog; from then on OnLateFrame copies the visible sphere's place
 * and size to it, and OnTriggerEnter starts the kill procedure for a main collider. The start also
 * sets the timer that destroys the target.
 */
#include "game/world/enemies/hazards/DeadlyFogZone.h"

#include "engine/physics/SphereCollider.h"
#include "game/foundation/CollisionDetector.h"
#include "game/session/CommonObjectReferences.h"

namespace game {

DESCRIBE(DeadlyFogZone) {
    BASE(Component);
    FIELD(DeadlyCollider);
    FIELD(DetectionCollider);
    FIELD(FogKillReason);
    FIELD(m_SphereToMimic);
    FIELD(OnFogSpawned);
    FIELD(DestroyTime);
    FIELD(DestoyTarget);
    OPERATION(InFogAnimation);
    OPERATION(SetDetection);
    OPERATION(OnDetectorEnterOrStay);
}

void DeadlyFogZone::OnCreate() {
    if (!DeadlyCollider)
        DeadlyCollider = Get<SphereCollider>();
    DeadlyCollider->SetEnabled(false);
}

void DeadlyFogZone::SetDetection(bool enableDetection) {
    if (DetectionCollider && DetectionCollider->IsEnabled() != enableDetection)
        DetectionCollider->SetEnabled(enableDetection);
}

void DeadlyFogZone::OnDetectorEnterOrStay() {
    // The detector may call this repeatedly; only the first call counts, so the destroy timer
    // isn't started again.
    if (std::exchange(m_HasStarted, true))
        return;
    // Shrunk before it is enabled, so that it can't catch the truck at its authored size before
    // OnLateFrame has fitted it.
    DeadlyCollider->SetRadius(0.01f);
    DeadlyCollider->SetEnabled(true);
    if (DestoyTarget)
        DestoyTarget->DestroyAfter(DestroyTime);
    OnFogSpawned.Raise();
}

void DeadlyFogZone::OnLateFrame() {
    if (!m_HasStarted || !m_SphereToMimic || !DeadlyCollider)
        return;
    DeadlyCollider->SetCenter(GetObject().PointToLocal(m_SphereToMimic->Position()));
    // The scale is a diameter here, so 6 gives a radius of 3.
    DeadlyCollider->SetRadius(m_SphereToMimic->Scale().x / 2);
}

void DeadlyFogZone::OnTriggerEnter(Collider& other) {
    if (const auto references = CommonObjectReferences::ActiveInstance();
        references && CollisionDetector::IsMainCollider(other))
        references->StartKillProcedure(FogKillReason);
}

} // namespace game
