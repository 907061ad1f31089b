#include "game/cargo/dropped/TruckReach.h"

#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsQuery.h"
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

bool IsReachedFrom(const Vec3& ground, const Vec3& thing) {
    const Vec3 way = thing - ground;
    return std::hypot(way.x, way.z) < k_Reach && way.y > -k_ReachDown && way.y < k_ReachUp;
}

// Also under a bridge, whose deck is ground as well.
bool HasRoomForTruck(const Vec3& ground) {
    constexpr float k_Width = 2, k_Clearance = 0.4f;
    std::array<Ref<Collider>, 1> buffer;
    return PhysicsQuery::OverlapSphere(ground + k_Up * (k_Clearance + k_Width / 2), k_Width / 2, buffer,
                                       {.layers = LayerMask::Of(Layer::Ground, Layer::Obstacles)})
        .empty();
}

bool IsDeep(const Vec3& ground) {
    constexpr float k_Above = 20;
    const auto hit = PhysicsQuery::Ray(ground + k_Up * k_Above, -k_Up, k_Above - k_Deepest,
                                       {.layers = LayerMask::Of(Layer::WaterReflections), .hitTriggers = true});
    const Ref<WaterSurfaceController> surface = hit ? hit->collider->Get<WaterSurfaceController>() : nullptr;
    return surface && surface->SurfaceType == WaterSurfaceType::Water; // mud is shallow
}

bool IsBehindWall(const Vec3& ground, const Vec3& road) {
    return bool(PhysicsQuery::Line(road + k_Up, ground + k_Up, {.layers = LayerMask::Of(Layer::Obstacles)}));
}

std::optional<Vec3> GroundBelow(const Vec3& place, float depth) {
    const auto hit = PhysicsQuery::Ray(place + k_Up * k_Steepest, -k_Up, k_Steepest + depth,
                                       {.layers = LayerMask::Of(Layer::Ground)});
    return hit ? std::optional(hit->point) : std::nullopt;
}

} // namespace

std::optional<Vec3> TruckReach::BankNearest(const Vec3& thing, const Vec3& road, const Vec3& truck,
                                            const std::function<bool(const Vec3&)>& isFree) {
    constexpr float k_DeepestMud = 2, k_BesideRoad = 5; // m
    const bool isSunk = IsDeep(thing);
    const Vec3 start = GroundBelow(road, k_DeepestMud).value_or(road);
    std::pair<float, Vec3> nearest{Distance(start, thing), start};
    const Vec3 stand = GroundBelow(truck, k_DeepestMud).value_or(truck);       // it may lie on its roof, or fly
    std::multimap<float, Vec3> ends{nearest, {Distance(stand, thing), stand}}; // of all ways, by what is left to go
    std::set<std::pair<int, int>> seen;
    while (!ends.empty() && seen.size() < k_MostPaces) {
        const auto [left, place] = *ends.begin();
        ends.erase(ends.begin());
        if (!isSunk && IsReachedFrom(place, thing))
            return std::nullopt;
        if (left < nearest.first && Distance(place, start) < k_BesideRoad && !IsBehindWall(place, start) &&
            isFree(place))
            nearest = {left, place};
        for (const Vec3& pace : {k_Right, -k_Right, k_Forward, -k_Forward}) {
            const Vec3 next = place + pace * k_Pace;
            if (!seen.emplace(std::lround(next.x - road.x), std::lround(next.z - road.z)).second)
                continue;
            const std::optional<Vec3> ground = GroundBelow(next, k_Steepest);
            if (ground && !IsDeep(*ground) && HasRoomForTruck(*ground))
                ends.emplace(Distance(*ground, thing), *ground);
        }
    }
    return nearest.second;
}

} // namespace game
