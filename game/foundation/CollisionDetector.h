// Passes on what enters, stays in and leaves the triggers of its object, to code and to events wired in the scene.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/Game.h"

namespace game {

class CollisionDetector final : public Component {
    DESCRIBED(CollisionDetector)

    // The one collider that stands for a whole truck.
    static bool IsMainCollider(const Collider& collider);

    void OnTriggerEnter(Collider& other) override;
    void OnTriggerStay(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

    bool LimitedToMainCollider = false;
    WiredEvent<> OnEntered, OnStays, OnExited;

    Event<Collider&> CollisionEnter, CollisionStay, CollisionExit;

private:
    bool Counts(const Collider& other) const { return !LimitedToMainCollider || IsMainCollider(other); }
};

} // namespace game
