/*
 * Passes physics trigger callbacks through filters and raises wired events for those that succeed.
 * Entry and stay share one path, Accept, which sets a flag once something has been let through;
 * the exit has its own, shorter test and needs that flag. The flags belong to the trigger and not
 * to a visitor, so all visitors share them.
 */
#include "game/world/scripting/GeneralVolumeTrigger.h"

#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "game/foundation/CollisionDetector.h"

namespace game {

namespace {

bool IsKinematic(const Collider& collider) {
    return collider.Body() && collider.Body()->IsKinematic();
}

} // namespace

DESCRIBE(GeneralVolumeTrigger) {
    BASE(Component);
    FIELD(TriggerEnter);
    FIELD(TriggerStay);
    FIELD(TriggerExit);
    FIELD(InvokeStayOnEnter);
    FIELD(InvokeOnceOnly);
    FIELD(ResetAfterExit);
    FIELD(RequireSimilarAngle);
    FIELD(MaxAngle);
    FIELD(RequireVelocityLimit);
    FIELD(MinMaxVelocity);
    FIELD(LimitedToMainCollider);
    FIELD(IgnoreKinematicBodies);
    OPERATION(EnterFakeTrigger);
}

void GeneralVolumeTrigger::EnterFakeTrigger() {
    TriggerEnter.Raise();
    TriggerStay.Raise();
}

bool GeneralVolumeTrigger::Counts(const Collider& other) const {
    return !LimitedToMainCollider || CollisionDetector::IsMainCollider(other);
}

// Speed and angle are judged afresh at every entry and stay, so a truck refused on entry for being
// too fast can still raise TriggerStay once it has slowed down.
bool GeneralVolumeTrigger::ShouldDiscardByConditions(const Collider& other) const {
    const RigidBody* body = other.Body();
    // A collider may sit on a part turned differently from the whole, so the body's object gives
    // the heading where there is one.
    const Object& visitor = body ? body->GetObject() : other.GetObject();
    if (RequireSimilarAngle && Angle(GetObject().Forward(), visitor.Forward()) > MaxAngle)
        return true;
    if (RequireVelocityLimit && body) {
        // The default window of 0 to 2 becomes 0 to 7.2 m/s, compared as squares: 0 to 51.84. What
        // has no body skips this test.
        const Vec2 window = MinMaxVelocity * k_KmhPerMetrePerSecond;
        const float squaredSpeed = LengthSquared(body->Velocity());
        if (squaredSpeed < Square(window.x) || squaredSpeed > Square(window.y))
            return true;
    }
    return IgnoreKinematicBodies && IsKinematic(other);
}

void GeneralVolumeTrigger::OnTriggerEnter(Collider& other) {
    if (!Counts(other))
        return;
    // Noted before Accept can refuse the visitor, so that a body which was kinematic on entry and
    // is released inside raises no exit.
    m_LastEnterWasKinematic = IgnoreKinematicBodies && IsKinematic(other);
    // With InvokeStayOnEnter the entry raises TriggerStay in place of TriggerEnter, not both.
    Accept(other, InvokeStayOnEnter ? TriggerStay : TriggerEnter);
}

void GeneralVolumeTrigger::Accept(const Collider& other, const WiredEvent<>& event) {
    if (!Counts(other) || (InvokeOnceOnly && m_EnterOrStayWasInvoked) || ShouldDiscardByConditions(other))
        return;
    // Set before the event, so a handler that leads back here finds a once-only trigger already
    // spent.
    m_EnterOrStayWasInvoked = true;
    event.Raise();
}

void GeneralVolumeTrigger::OnTriggerExit(Collider& other) {
    if (!Counts(other) || IsKinematic(other) || m_LastEnterWasKinematic || !m_EnterOrStayWasInvoked ||
        (InvokeOnceOnly && m_ExitWasInvoked))
        return;
    m_ExitWasInvoked = true;
    TriggerExit.Raise();
    // Rearms a once-only trigger after a full visit: the next entry and exit count again.
    if (InvokeOnceOnly && ResetAfterExit)
        m_EnterOrStayWasInvoked = m_ExitWasInvoked = false;
}

} // namespace game
