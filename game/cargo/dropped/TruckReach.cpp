/*
 * Decides by physics queries whether a truck can get to a thing, and finds clear ground where it
 * could be put instead. Includes searches from the road and from the truck in paces of a metre,
 * always going on from the place nearest to the thing. Beside and Roadside try fixed spots and
 * accept the first that ClearGround approves. The small helpers answer one question each about
 * walls, room, liquid or ground, and keep no state between calls.
 */
#include "game/cargo/dropped/TruckReach.h"

#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsQuery.h"
#include "engine/scene/SplineContainer.h"
#include "game/water/WaterSurfaceController.h"

#include <map>
#include <set>

namespace game {

namespace {

constexpr float k_Pace = 1;         // m
constexpr size_t k_MostPaces = 600; // enough to go round a house
constexpr float k_Steepest = 0.6f;  // m up or down in a pace
constexpr float k_Deepest = 0.5f;   // m of water in which a truck can stand for a while
// How far the truck's PackagePicker reaches to any side, down and up.
constexpr float k_Reach = 4.5f, k_ReachDown = 2.5f, k_ReachUp = 3.5f;

bool IsWallBetween(const Vec3& ground, const Vec3& other) {
    // Both ends are raised by a metre, so that low obstacles at ground level don't count as walls.
    return bool(PhysicsQuery::Line(ground + k_Up, other + k_Up, {.layers = LayerMask::Of(Layer::Obstacles)}));
}

bool IsReachedFrom(const Vec3& ground, const Vec3& thing) {
    // The height is taken from the ground to the thing, so a thing may lie up to 2.5 m below the
    // truck's ground or 3.5 m above it. The wall query comes last, as it is needed only when the
    // distances fit.
    const Vec3 way = thing - ground;
    return std::hypot(way.x, way.z) < k_Reach && way.y > -k_ReachDown && way.y < k_ReachUp &&
           !IsWallBetween(ground, thing);
}

// Also under a bridge, whose deck is ground as well.
bool HasRoomForTruck(const Vec3& ground) {
    // The sphere spans 0.4 m to 2.4 m above the ground, so low bumps don't block the way. One slot
    // in the buffer is enough, since a single hit settles the answer.
    constexpr float k_Width = 2, k_Clearance = 0.4f;
    std::array<Ref<Collider>, 1> buffer;
    return PhysicsQuery::OverlapSphere(ground + k_Up * (k_Clearance + k_Width / 2), k_Width / 2, buffer,
                                       {.layers = LayerMask::Of(Layer::Ground, Layer::Obstacles)})
        .empty();
}

Ref<WaterSurfaceController> LiquidAbove(const Vec3& ground, float depth) {
    constexpr float k_Above = 20;
    // The ray comes down from 20 m and stops at the given depth above the ground, so it hits only
    // a surface at least that high. For a depth of 0.5 m it is 19.5 m long.
    const auto hit = PhysicsQuery::Ray(ground + k_Up * k_Above, -k_Up, k_Above - depth,
                                       {.layers = LayerMask::Of(Layer::WaterReflections), .hitTriggers = true});
    return hit ? hit->collider->Get<WaterSurfaceController>() : nullptr;
}

bool IsDeep(const Vec3& ground) {
    const Ref<WaterSurfaceController> surface = LiquidAbove(ground, k_Deepest);
    return surface && surface->SurfaceType == WaterSurfaceType::Water; // mud is shallow
}

std::optional<Vec3> GroundBelow(const Vec3& place, float depth) {
    // Starting 0.6 m above the place also finds ground that rises a little. With a depth of 0.6 m
    // this covers one pace up or down.
    const auto hit = PhysicsQuery::Ray(place + k_Up * k_Steepest, -k_Up, k_Steepest + depth,
                                       {.layers = LayerMask::Of(Layer::Ground)});
    return hit ? std::optional(hit->point) : std::nullopt;
}

bool IsFree(const Vec3& ground) {
    constexpr float k_Radius = 0.6f, k_Clearance = 0.2f;
    std::array<Ref<Collider>, 1> buffer;
    const Vec3 center = ground + k_Up * (k_Clearance + k_Radius);
    const LayerMask packages = LayerMask::Of(Layer::Packages, Layer::DroppedPackage); // frozen ones are triggers
    // Two queries are needed: the first finds solid things, the second adds packages that are
    // triggers.
    return PhysicsQuery::OverlapSphere(center, k_Radius, buffer).empty() &&
           PhysicsQuery::OverlapSphere(center, k_Radius, buffer, {.layers = packages, .hitTriggers = true}).empty();
}

// Dry, free, and not behind a wall.
std::optional<Vec3> ClearGround(const Vec3& place, const Vec3& from) {
    constexpr float k_Slope = 1.5f, k_Wet = 0.1f; // m
    // GroundBelow adds its own 0.6 m, so the ray runs from 2.1 m above the place to 1.5 m below
    // it.
    const std::optional<Vec3> ground = GroundBelow(place + k_Up * k_Slope, 2 * k_Slope);
    const bool isClear = ground && !LiquidAbove(*ground, k_Wet) && IsFree(*ground) && !IsWallBetween(from, *ground);
    return isClear ? ground : std::nullopt;
}

} // namespace

bool TruckReach::Includes(const Vec3& thing, const SplineContainer& road, const Vec3& truck) {
    if (IsDeep(thing))
        return false;
    constexpr float k_DeepestMud = 2;
    std::multimap<float, Vec3> ends; // of all ways, by what is left to go
    for (const Vec3& start : {road.Point(road.NearestT(thing)), truck}) {
        const Vec3 ground = GroundBelow(start, k_DeepestMud).value_or(start); // the truck may lie on its roof, or fly
        ends.emplace(Distance(ground, thing), ground);
    }
    // Cells are counted from the thing, so the ways from the road and from the truck share them
    // and neither repeats the other's work. A place 3.4 m right of the thing and 2.6 m behind it
    // is cell (3, -3).
    std::set<std::pair<int, int>> seen;
    while (!ends.empty() && seen.size() < k_MostPaces) {
        const Vec3 place = ends.extract(ends.begin()).mapped();
        if (IsReachedFrom(place, thing))
            return true;
        for (const Vec3& pace : {k_Right, -k_Right, k_Forward, -k_Forward}) {
            const Vec3 next = place + pace * k_Pace;
            // A cell is marked before its ground is examined, so it is examined once at most, and
            // rejected cells use up the limit too. That bounds the search when no way exists.
            if (!seen.emplace(std::lround(next.x - thing.x), std::lround(next.z - thing.z)).second)
                continue;
            const std::optional<Vec3> ground = GroundBelow(next, k_Steepest);
            if (ground && !IsDeep(*ground) && HasRoomForTruck(*ground))
                ends.emplace(Distance(*ground, thing), *ground);
        }
    }
    return false;
}

std::optional<Vec3> TruckReach::Beside(const Vec3& thing) {
    constexpr float k_Aside = 2.5f, k_Highest = 4; // m
    if (const std::optional<Vec3> below = GroundBelow(thing, k_Highest))
        for (const Vec3& way : {k_Right, -k_Right, k_Forward, -k_Forward})
            if (const std::optional<Vec3> ground = ClearGround(*below + way * k_Aside, *below))
                return ground;
    return std::nullopt;
}

Vec3 TruckReach::Roadside(const Vec3& thing, const SplineContainer& road) {
    constexpr float k_FromMiddle = 3, k_Apart = 1, k_Furthest = 50; // m
    const float nearest = road.NearestT(thing);
    // Runs through 0, 1, -1, 2, -2 and so on up to 49 m either way, so the first clear verge is
    // about the nearest along the road.
    for (float along = 0; along < k_Furthest; along = along > 0 ? -along : k_Apart - along) {
        const float t = road.Advance(nearest, along);
        const Vec3 middle = road.Point(t);
        const Vec3 right = Normalized(Cross(k_Up, road.Tangent(t)));
        // The verge on the thing's own side of the road is tried first.
        const float side = Dot(thing - middle, right) < 0 ? -k_FromMiddle : k_FromMiddle;
        for (const Vec3& verge : {middle + right * side, middle - right * side})
            if (const std::optional<Vec3> ground = ClearGround(verge, middle))
                return *ground;
    }
    // With no clear verge the road itself has to do, so callers always get a place.
    return road.Point(nearest);
}

} // namespace game
