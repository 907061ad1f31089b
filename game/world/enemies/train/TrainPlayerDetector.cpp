/*
 * Decides, for as long as the truck stays in the trigger, whether the train may attack and in
 * which way. The cheap tests come first, then the physics queries for sight and safe zones. Both
 * queries share one mask, in which solid colliders and triggers play different parts.
 */
#include "game/world/enemies/train/TrainPlayerDetector.h"

#include "engine/physics/MeshCollider.h"
#include "engine/physics/PhysicsQuery.h"
#include "engine/physics/RigidBody.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"
#include "game/world/enemies/train/AITrainController.h"

namespace game {

DESCRIBE(TrainPlayerDetector) {
    BASE(Component);
    FIELD(m_ParentTrain);
    FIELD(m_OnRailCollider);
    FIELD(m_RaycastOrigin);
    FIELD(m_HiddenFromAIMask);
}

void TrainPlayerDetector::OnTriggerStay(Collider& other) {
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    // The truck's own triggers reach far beyond it.
    if (!m_ParentTrain || !m_ParentTrain->CanStartAttack() || !truck || other.IsTrigger() || !other.Body() ||
        truck->CarRigidbody != other.Body())
        return;
    // The main collider stands for the whole truck, whichever part touched the trigger.
    const Collider* main = truck->Setup() ? truck->Setup()->MainCarCollider.Get() : nullptr;
    const Collider& hull = main ? *main : other;
    if (!IsInSight(*truck) || IsInSafeZone(hull))
        return;
    if (m_OnRailCollider && PhysicsQuery::Overlap(*m_OnRailCollider, hull))
        m_ParentTrain->TriggerOnRailsAttack();
    else
        m_ParentTrain->TriggerFlightAttack();
}

bool TrainPlayerDetector::IsInSight(const PlayerCar& truck) const {
    const Vec3 eye = m_RaycastOrigin ? m_RaycastOrigin->WorldBounds().Center() : GetObject().Position();
    // Triggers block the view too, so a hiding place needs no solid walls.
    return !PhysicsQuery::Line(eye, truck.CarRigidbody->WorldCenterOfMass(),
                               {.layers = m_HiddenFromAIMask, .hitTriggers = true});
}

bool TrainPlayerDetector::IsInSafeZone(const Collider& truck) const {
    const Bounds bounds = truck.WorldBounds();
    std::array<Ref<Collider>, 30> buffer;
    // Half the diagonal encloses the whole box: a size of 2, 2, 1 gives a radius of 1.5. The
    // sphere only gathers candidates, at most 30.
    const auto near = PhysicsQuery::OverlapSphere(bounds.Center(), Length(bounds.Size()) / 2, buffer,
                                                  {.layers = m_HiddenFromAIMask, .hitTriggers = true});
    // Solid colliders in the mask block sight but are no safe zone.
    return std::ranges::any_of(
        near, [&](const Ref<Collider>& zone) { return zone->IsTrigger() && PhysicsQuery::Overlap(*zone, truck); });
}

} // namespace game
