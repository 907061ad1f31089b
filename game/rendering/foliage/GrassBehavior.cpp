/*
 * Turns contacts into a phase and a target rotation, which OnFrame works towards until the bush
 * rests and disables itself. Contact leans it away; the last collider's exit, or 0.2 seconds
 * without contact, starts the swing back. The trigger callbacks only set state.
 */
#include "game/rendering/foliage/GrassBehavior.h"

#include "engine/core/Lists.h"
#include "engine/physics/Collider.h"

namespace game {

DESCRIBE(GrassBehavior) {
    BASE(Component);
    FIELD(FallSpeed);
    FIELD(BendBackSpeed);
    FIELD(OvershootTimes);
    FIELD(BendBackOvershoot);
    FIELD(RotationLimit);
    STATE(m_BendPhase);
}

namespace {

constexpr float k_ContactLasts = 0.2f; // seconds
constexpr float k_Clearance = 0.01f;   // metres by which what has left must move on

bool Bends(const Collider& collider) {
    return collider.Name() == "MAINCollider" || collider.Name() == "ENEMYCollider";
}

} // namespace

void GrassBehavior::OnFirstFrame() {
    m_OriginalRotation = m_TargetRotation = GetObject().LocalRotation();
    m_ActiveColliders.reserve(2);
    m_Started = true;
    // WakeUp enables nothing before this point, so an earlier contact takes effect here.
    SetEnabled(m_BendPhase != Idle);
}

void GrassBehavior::WakeUp() {
    if (m_Started)
        SetEnabled(true);
}

void GrassBehavior::OnTriggerStay(Collider& other) {
    if (!Bends(other))
        return;
    const Vec3 towards = Normalized(other.WorldBounds().Center() - GetObject().Position());
    // With the collider due +x and a limit of 30, this turns by +30 about z, which tips the top
    // towards -x. It starts from the rest rotation, so repeated calls don't add up.
    m_TargetRotation = FromEuler(-towards.z * RotationLimit.z, 0, towards.x * RotationLimit.x) * m_OriginalRotation;
    AddOnce(m_ActiveColliders, &other);
    m_LastExitCollider = nullptr;
    m_TimeToBendback = k_ContactLasts;
    m_BendPhase = Bending;
    WakeUp();
}

void GrassBehavior::OnTriggerExit(Collider& other) {
    if (!Bends(other))
        return;
    m_LastExitCollider = &other;
    std::erase(m_ActiveColliders, m_LastExitCollider);
    m_DistanceToColliderOnExit = DistanceTo(other);
    if (!m_ActiveColliders.empty())
        return;
    m_TimeToBendback = -1;
    m_TargetRotation = Overshot();
    m_BendPhase = BentToOvershoot;
    WakeUp();
}

void GrassBehavior::OnFrame() {
    if (m_BendPhase == Idle)
        return SetEnabled(false);
    // If the collider left at 2 m, the bush holds until its centre is 2.01 m away, so one that
    // lingers at the edge sets off no swing.
    if (m_BendPhase >= BentToOvershoot && m_LastExitCollider &&
        DistanceTo(*m_LastExitCollider) < m_DistanceToColliderOnExit + k_Clearance)
        return;
    if (m_TimeToBendback > 0 && (m_TimeToBendback -= Clock::FrameTime()) <= 0) {
        m_ActiveColliders.clear();
        m_TimeToBendback = -1;
        m_BendPhase = BentToOvershoot;
        m_TargetRotation = m_OriginalRotation;
    }
    if (m_BendPhase == Bending)
        return RotateTowardsTarget(FallSpeed);
    if (Near(GetObject().LocalRotation(), m_TargetRotation))
        BeginNextSwing();
    RotateTowardsTarget(BendBackSpeed);
}

void GrassBehavior::BeginNextSwing() {
    // With OvershootTimes 3 the end is phase 5: phases 2 to 4 swing past rest, 5 goes to it, and
    // arriving there makes the bush Idle.
    if (m_BendPhase < OvershootToIdle()) {
        m_TargetRotation = ++m_BendPhase == OvershootToIdle() ? m_OriginalRotation : Overshot();
        return;
    }
    m_TargetRotation = m_OriginalRotation;
    GetObject().SetLocalRotation(m_OriginalRotation);
    m_LastExitCollider = nullptr;
    m_BendPhase = Idle;
}

Quat GrassBehavior::Overshot() const {
    // A factor above 1 goes past rest: from 20 degrees, 1.4 ends 8 beyond it, the next swing 3.2
    // on the first side, then 1.28.
    return glm::normalize(glm::slerp(GetObject().LocalRotation(), m_OriginalRotation, BendBackOvershoot));
}

void GrassBehavior::RotateTowardsTarget(float speed) {
    const Quat now = GetObject().LocalRotation();
    const float step = speed * Clock::FrameTime();
    // Zero when near, so the division below only sees an angle larger than the step.
    const float angle = Near(now, m_TargetRotation) ? 0 : Angle(now, m_TargetRotation);
    GetObject().SetLocalRotation(angle <= step ? m_TargetRotation : Slerp(now, m_TargetRotation, step / angle));
}

float GrassBehavior::DistanceTo(const Collider& collider) const {
    return Distance(collider.WorldBounds().Center(), GetObject().Position());
}

} // namespace game
