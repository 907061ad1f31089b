/*
 * Sweeps a sphere through the fixtures near its path and reports the closest one hit. It takes the
 * candidates from the own body's neighbours where these suffice, and from the broad phase
 * otherwise.
 */
#include "engine/physics/GroundProbe.h"

#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/SceneLink.h"

namespace engine {

using namespace physics;

bool GroundProbe::Sweep(const Vec3& origin, const Vec3& direction, float radius, float distance, LayerMask layers,
                        const RigidBody* ownBody, CastHit& hit) {
    const BroadPhase& broad = SceneLink::Get().Synced().Broad();
    const Body* own = ownBody ? &ownBody->Simulated() : nullptr;
    SphereSweep sweep{origin, direction, radius, distance};
    const Bounds extent = sweep.Extent();

    const Fixture* nearest = nullptr;
    // The sweep is shared by all calls and carries the best hit so far, so the fixture stored last
    // belongs to the distance read at the end.
    const auto probe = [&](const Fixture& fixture) {
        if (!fixture.isTrigger && layers.Has(fixture.layer) && (!own || fixture.body != own) &&
            fixture.Placed().Meet(sweep))
            nearest = &fixture;
    };
    // The body already knows what is near it, which spares the walk through the trees.
    if (own && own->proxy.leaf && own->proxy.room.Contains(extent)) {
        // The neighbours are enough only if the body's room contains the whole extent; a longer
        // sweep could reach fixtures that are not among them.
        for (const Proxy* neighbour : own->neighbours)
            BroadPhase::ForEachFixtureOf(*neighbour, BroadPhase::Overlapping(extent), probe);
    } else {
        broad.ForEachFixture(BroadPhase::Overlapping(extent), probe);
    }

    if (nearest)
        hit = {nearest->collider, sweep.Point(), sweep.normal, sweep.distance};
    return nearest != nullptr;
}

} // namespace engine
