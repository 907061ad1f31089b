/*
 * Shows a landmark's prompt according to whether it is on screen, whether the truck is near,
 * inside the trigger and slow enough. Collision events report the truck's entry, exit and speed,
 * while the frame update works out visibility and distance. Each of them calls OnUIChanged when it
 * has news, and that method alone creates and updates the prompt.
 */
#include "game/session/points/MonumentInfo.h"

#include "game/foundation/CollisionDetector.h"
#include "game/session/points/OnSceneGatePOI.h"
#include "game/truck/PlayerCar.h"
#include "game/ui/prompts/PromptConditions.h"
#include "game/ui/prompts/UIGameplayInteractions.h"

namespace game {

DESCRIBE(MonumentInfo) {
    BASE(Component);
    FIELD(m_CustomNotificationPoint);
    FIELD(m_MonumentKey);
    FIELD(m_SceneGate);
    FIELD(m_MaxDistanceInWorld);
    FIELD(m_ShowMarker);
    STATE(IsCarColliding);
}

// The gate's zone name wins; the landmark's own key serves if there is no gate or its target is
// unknown.
std::string MonumentInfo::MonumentTextKey() const {
    const std::string zone = m_SceneGate ? m_SceneGate->TargetZoneName() : "";
    return zone.empty() ? m_MonumentKey : zone;
}

void MonumentInfo::OnFirstFrame() {
    CollisionDetector& detector = *Get<CollisionDetector>();
    detector.CollisionEnter.Subscribe(this, [this](Collider& other) { OnCarPassed(other, true); });
    detector.CollisionExit.Subscribe(this, [this](Collider& other) { OnCarPassed(other, false); });
    detector.CollisionStay.Subscribe(this, &MonumentInfo::OnStay);
}

void MonumentInfo::OnCarPassed(const Collider& collider, bool isInside) {
    if (!CollisionDetector::IsMainCollider(collider))
        return;
    IsCarColliding = isInside;
    OnUIChanged();
}

void MonumentInfo::OnStay(Collider&) {
    const bool isSlow = PromptConditions::IsTruckSlowEnough();
    // The new value is stored and compared with the old in one go, so the prompt is updated on a
    // change and not on each physics step.
    if (std::exchange(SpeedIsLowEnough, isSlow) != isSlow)
        OnUIChanged();
}

void MonumentInfo::OnFrame() {
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    if (!truck)
        return;
    const Vec3 position = GetObject().Position();
    const auto before = std::tuple(m_IsUIVisible, m_IsUINear, IsCarColliding);
    m_IsUIVisible = PromptConditions::IsOnScreen(position);
    // Both sides are squared, which spares a square root: with a limit of 15 m, the squared
    // distance may be up to 225.
    m_IsUINear = LengthSquared(truck->GetObject().Position() - position) <= m_MaxDistanceInWorld * m_MaxDistanceInWorld;
    IsCarColliding &= m_IsUINear; // a truck that was put elsewhere never left the trigger
    if (before != std::tuple(m_IsUIVisible, m_IsUINear, IsCarColliding))
        OnUIChanged();
}

void MonumentInfo::OnUIChanged() {
    Ref<UIGameplayInteractions>& prompt = m_UIInteractionsPopupInstance;
    // The prompt is created when the landmark first comes on screen. Afterwards it is kept and
    // told to hide or show.
    if (!prompt && m_IsUIVisible)
        prompt = UIGameplayInteractions::Create(m_CustomNotificationPoint ? *m_CustomNotificationPoint : GetObject());
    const bool isShown = m_IsUIVisible && m_IsUINear;
    if (prompt)
        prompt->UpdateVisualsData(isShown, IsCarColliding, SpeedIsLowEnough, isShown ? MonumentTextKey() : "",
                                  m_ShowMarker);
}

} // namespace game
