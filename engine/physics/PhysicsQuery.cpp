/*
 * Finds the colliders that a moving or resting shape meets. A cast becomes a SphereSweep; the
 * broad phase of the main world picks the fixtures whose bounds lie on its way, the filter drops
 * some, and an exact test decides the rest. Where just the nearest hit counts, each hit shortens
 * the sweep. Rays and lines are spheres of radius 0, while boxes, capsules and whole bodies go
 * through Cast.
 */
#include "engine/physics/PhysicsQuery.h"

#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/SceneLink.h"
#include "engine/physics/shapes/BoxShape.h"
#include "engine/physics/shapes/RoundShape.h"

namespace engine {

using namespace physics;

namespace {

constexpr float k_LongestCast = 1e5f; // m; keeps an endless one finite

bool Passes(const Fixture& fixture, const QueryFilter& filter) {
    return filter.layers.Has(fixture.layer) && (filter.hitTriggers || !fixture.isTrigger) &&
           !(fixture.body && fixture.body->rigidBody == filter.leaveOutBody) &&
           std::ranges::none_of(filter.leaveOut, [&](const Ref<Collider>& it) { return it == fixture.collider; });
}

// Visits the fixtures whose bounds the sweep, as long as it then is, passes through.
template <class Visit>
void ForEachAlong(const SphereSweep& sweep, const QueryFilter& filter, Visit&& visit) {
    // A zero direction or length meets nothing, and put this way the test turns away a NaN
    // distance too.
    if (sweep.direction == Vec3(0) || !(sweep.distance > 0))
        return;
    // Reads sweep.distance anew for each box, so a visitor that shortens the sweep also narrows
    // the rest of the search: after a hit at 3 m of 10, a box first reached at 5 m is passed over.
    const auto isOnTheWay = [&](const Bounds& box) {
        float enter = 0, leave = sweep.distance;
        return sweep.Clip(box, enter, leave);
    };
    SceneLink::Get().Synced().Broad().ForEachFixture(isOnTheWay, [&](const Fixture& fixture) {
        if (Passes(fixture, filter))
            visit(fixture);
    });
}

SphereSweep SweepOf(const Vec3& origin, float radius, const Vec3& direction, float distance) {
    // An infinite distance becomes 100000 m; a NaN one stays NaN and is stopped in ForEachAlong.
    return {origin, Normalized(direction), radius, std::min(distance, k_LongestCast)};
}

PhysicsQuery::Hit Cast(const PlacedShape& shape, const Vec3& direction, float distance, const QueryFilter& filter) {
    PhysicsQuery::Hit hit;
    const Bounds& extent = shape.shape.Extent();
    // A sphere about the shape's origin that holds it in any rotation, for the broad phase alone.
    // Bounds from (-1, -2, -1) to (1, 1, 2) give (1, 2, 2), so a radius of 3.
    SphereSweep around = SweepOf(shape.pose.position, Length(glm::max(-extent.min, extent.max)), direction, distance);
    ForEachAlong(around, filter, [&](const Fixture& fixture) {
        if (const auto met = shape.Cast(around.direction, around.distance, fixture.Placed())) {
            hit = {fixture.collider, met->point, met->normal, met->distance};
            around.distance = met->distance;
        }
    });
    return hit;
}

} // namespace

PhysicsQuery::Hit PhysicsQuery::Ray(const Vec3& origin, const Vec3& direction, float distance,
                                    const QueryFilter& filter) {
    return Sphere(origin, 0, direction, distance, filter);
}

PhysicsQuery::Hit PhysicsQuery::Line(const Vec3& from, const Vec3& to, const QueryFilter& filter) {
    return Ray(from, to - from, Distance(from, to), filter);
}

std::span<CastHit> PhysicsQuery::RayAll(const Vec3& origin, const Vec3& direction, float distance,
                                        std::span<CastHit> buffer, const QueryFilter& filter) {
    size_t count = 0;
    const SphereSweep whole = SweepOf(origin, 0, direction, distance);
    ForEachAlong(whole, filter, [&](const Fixture& fixture) {
        // A copy for each fixture, because Meet writes its hit into the sweep, and a shortened one
        // would hide colliders farther along.
        SphereSweep sweep = whole;
        if (!fixture.Placed().Meet(sweep))
            return;
        // Keeps the filled part sorted. In a full buffer with hits at 2, 4 and 6 m, one at 5
        // pushes the 6 off the end, while one at 7 is dropped. An empty buffer takes none.
        const auto place = std::ranges::upper_bound(buffer.first(count), sweep.distance, {}, &CastHit::distance);
        if (place == buffer.end())
            return;
        count = std::min(count + 1, buffer.size());
        std::shift_right(place, buffer.first(count).end(), 1);
        *place = {fixture.collider, sweep.Point(), sweep.normal, sweep.distance};
    });
    return buffer.first(count);
}

PhysicsQuery::Hit PhysicsQuery::Sphere(const Vec3& center, float radius, const Vec3& direction, float distance,
                                       const QueryFilter& filter) {
    Hit hit;
    SphereSweep sweep = SweepOf(center, radius, direction, distance);
    ForEachAlong(sweep, filter, [&](const Fixture& fixture) {
        const PlacedShape placed = fixture.Placed();
        // Only convex shapes are tested for touching the sphere at its start; others go straight
        // to Meet. As Meet shortens the sweep, the last hit stored is the nearest.
        if (!(placed.shape.Convex() && placed.Touches(center, radius)) && placed.Meet(sweep))
            hit = {fixture.collider, sweep.Point(), sweep.normal, sweep.distance};
    });
    return hit;
}

PhysicsQuery::Hit PhysicsQuery::Box(const Vec3& center, const Vec3& halfSize, const Quat& rotation,
                                    const Vec3& direction, float distance, const QueryFilter& filter) {
    const BoxShape box(halfSize);
    return Cast({box, {center, rotation}}, direction, distance, filter);
}

PhysicsQuery::Hit PhysicsQuery::Capsule(const Vec3& one, const Vec3& other, float radius, const Vec3& direction,
                                        float distance, const QueryFilter& filter) {
    // Centres this close give no axis to turn a capsule to.
    if (Near(one, other))
        return Sphere(one, radius, direction, distance, filter);
    // Centres at heights 1 and 3 give a half length of 1 and a middle at height 2.
    const RoundShape capsule(radius, Distance(one, other) / 2);
    return Cast({capsule, {(one + other) / 2.0f, FromToRotation(k_Up, other - one)}}, direction, distance, filter);
}

PhysicsQuery::Hit PhysicsQuery::Sweep(const RigidBody& body, const Vec3& direction, float distance,
                                      QueryFilter filter) {
    filter.leaveOutBody = &body;
    Hit nearest;
    // The nearest hit so far limits the next cast: if the first collider hits at 4 m of 10, the
    // second is moved 4 m at most.
    for (const Fixture* own : body.Simulated().fixtures)
        if (own->isEnabled && !own->isTrigger && own->shape->Convex())
            if (const Hit hit = Cast(own->Placed(), direction, nearest ? nearest->distance : distance, filter))
                nearest = hit;
    return nearest;
}

std::span<Ref<Collider>> PhysicsQuery::OverlapSphere(const Vec3& center, float radius, std::span<Ref<Collider>> buffer,
                                                     const QueryFilter& filter) {
    size_t count = 0;
    const Bounds extent = Bounds::At(center).Grown(radius);
    SceneLink::Get().Synced().Broad().ForEachFixture(BroadPhase::Overlapping(extent), [&](const Fixture& fixture) {
        if (count < buffer.size() && Passes(fixture, filter) && fixture.Placed().Touches(center, radius))
            buffer[count++] = fixture.collider;
    });
    return buffer.first(count);
}

bool PhysicsQuery::Overlap(const Collider& one, const Collider& other) {
    const auto first = one.Placed(), second = other.Placed();
    return first && second && first->Touches(*second);
}

std::optional<Penetration> PhysicsQuery::PenetrationOf(const Collider& one, const Collider& other) {
    const auto first = one.Placed(), second = other.Placed();
    const auto deepest = first && second ? first->Penetration(*second) : std::nullopt;
    // A distance of -0.2 becomes a depth of 0.2.
    return deepest ? std::optional(Penetration{deepest->normal, -deepest->distance}) : std::nullopt;
}

} // namespace engine
