#include "game/foundation/CollisionDetector.h"

#include "engine/physics/Collider.h"

namespace game {

DESCRIBE(CollisionDetector) {
    BASE(Component);
    FIELD(LimitedToMainCollider);
    FIELD(OnEntered);
    FIELD(OnStays);
    FIELD(OnExited);
}

bool CollisionDetector::IsMainCollider(const Collider& collider) {
    return collider.Name() == "MAINCollider";
}

void CollisionDetector::OnTriggerEnter(Collider& other) {
    if (!Counts(other))
        return;
    CollisionEnter.Raise(other);
    OnEntered.Raise();
}

void CollisionDetector::OnTriggerStay(Collider& other) {
    if (!Counts(other))
        return;
    OnStays.Raise();
    CollisionStay.Raise(other);
}

void CollisionDetector::OnTriggerExit(Collider& other) {
    if (!Counts(other))
        return;
    CollisionExit.Raise(other);
    OnExited.Raise();
}

} // namespace game
