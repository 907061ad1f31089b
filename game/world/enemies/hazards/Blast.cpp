/*
 * Finds the body's point nearest to the blast and applies a force there that falls off linearly
 * with distance.
 */
#include "game/world/enemies/hazards/Blast.h"

#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"

namespace game {

void Blast::Push(RigidBody& body) const {
    // The centre of mass is used when no solid collider of this body offers a nearer point.
    Vec3 nearest = body.WorldCenterOfMass();
    for (const Ref<Collider>& collider : body.GetObject().FindAllInChildren<Collider>())
        if (collider->IsEnabled() && !collider->IsTrigger() && collider->Body() == &body)
            if (const Vec3 point = collider->ClosestPoint(center); Distance(point, center) < Distance(nearest, center))
                nearest = point;
    // At 3.5 m of a 7 m radius the share is 0.5; from the radius outwards it is zero or less, and
    // nothing is applied.
    const float share = 1 - Distance(nearest, center) / radius;
    // Lift tilts the push without making it stronger: a point 0.75 m away on the level, with a
    // lift of 0.75, is pushed up at 45 degrees.
    if (share > 0)
        body.AddForceAtPoint(Normalized(nearest - center + k_Up * lift) * (force * share), nearest);
}

} // namespace game
