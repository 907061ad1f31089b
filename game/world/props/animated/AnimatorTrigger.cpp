/*
 * The trigger callbacks keep a list of the colliders inside, and OnFrame raises the blend value
 * while there are any and lowers it otherwise. At 1, GiveWay shows the replacement object,
 * schedules RemoveRigidbodies for it and switches this component and its trigger off.
 */
#include "game/world/props/animated/AnimatorTrigger.h"

#include "engine/animation/Animator.h"
#include "engine/core/Lists.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "game/truck/PlayerCar.h"

namespace game {

DESCRIBE(AnimatorTrigger) {
    BASE(Component);
    FIELD(AnimatorToControl);
    FIELD(VariableName);
    FIELD(BlendSpeed);
    FIELD(BlendRetraction);
    FIELD(EnableWhenReachingOne);
    FIELD(RemoveRigidsDelay);
    FIELD(BlendStartValue);
    FIELD(DangerousSpeedMs);
    FIELD(DangerousImpact);
    STATE(m_BlendValue);
    OPERATION(RemoveRigidbodies);
}

void AnimatorTrigger::OnTriggerStay(Collider& other) {
    AddOnce(m_ActiveCollisions, &other);
}

void AnimatorTrigger::OnTriggerExit(Collider& other) {
    std::erase(m_ActiveCollisions, Ref<Collider>(&other));
}

void AnimatorTrigger::OnFrame() {
    // A collider destroyed while inside would otherwise count as a load for good.
    std::erase_if(m_ActiveCollisions, [](Ref<Collider> it) { return !it; });
    const float speed = m_ActiveCollisions.empty() ? -BlendRetraction : SpeedUnderLoad();
    m_BlendValue = Clamp01(m_BlendValue + speed * Clock::FrameTime());
    if (AnimatorToControl)
        AnimatorToControl->SetFloat(VariableName, m_BlendValue);
    if (m_BlendValue >= 1)
        GiveWay();
}

float AnimatorTrigger::SpeedUnderLoad() const {
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    // The lower bound keeps a dangerous speed of 0 from dividing by zero. The speed is that of the
    // active truck, whatever is causing the load.
    const float excess = truck ? Length(truck->CarRigidbody->Velocity()) / std::max(DangerousSpeedMs, 0.0001f) : 0;
    // DangerousImpact is both factor and exponent: at twice the dangerous speed, an impact of 3
    // adds 3 * 2^3 = 24 a second. Up to the dangerous speed nothing is added.
    return BlendSpeed + (excess > 1 ? DangerousImpact * std::pow(excess, DangerousImpact) : 0);
}

void AnimatorTrigger::GiveWay() {
    if (EnableWhenReachingOne) {
        EnableWhenReachingOne->SetActive(true);
        CallLater(RemoveRigidsDelay, {this, &AnimatorTrigger::RemoveRigidbodies});
    }
    // Stops OnFrame, which would otherwise give way again on each frame.
    SetEnabled(false);
    if (const Ref<Collider> trigger = Get<Collider>())
        trigger->SetEnabled(false);
}

void AnimatorTrigger::RemoveRigidbodies() {
    // Tested again because the object may have gone during the delay.
    if (!EnableWhenReachingOne)
        return;
    for (const Ref<RigidBody>& body : EnableWhenReachingOne->FindAllInChildren<RigidBody>())
        body->Destroy();
    for (const Ref<Collider>& collider : EnableWhenReachingOne->FindAllInChildren<Collider>())
        collider->SetEnabled(false);
}

} // namespace game
