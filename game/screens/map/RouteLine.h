// A stretch of a route as points in the world, in the order in which it is driven.
#pragma once

#include "game/Game.h"

namespace engine {
class SplineContainer;
}

namespace game {

class RouteLine {
public:
    static constexpr float SampleResolution = 1; // m
    static constexpr float MinCutPieceMeters = 2.5f;
    static constexpr float MaxDistanceFromRouteMeters = 30;

    // Where a route is to end.
    struct Anchor {
        Vec3 position;
        bool isGoal = false; // otherwise the gate to the next scene
    };
    struct Foot {
        size_t segment = 0;
        Vec3 point{};
        float distanceSquared = std::numeric_limits<float>::max();
    };

    // Of a template's first spline, as if it stood at the world's origin.
    static RouteLine SampleSpline(const SplineContainer& container);
    // Joins the fragments, each turned so that the whole leads to the anchor, or without one away from the truck.
    static RouteLine BuildPolyline(std::vector<RouteLine> fragments, const std::optional<Anchor>& anchor,
                                   const Vec3& truck);

    Foot NearestOnPolyline(const Vec3& position) const;
    Vec3 AdvanceAlong(const Foot& from, float metres) const; // at most to the end
    float DistanceToNearerEnd(const Vec3& position) const;

    std::vector<Vec3> Points;

private:
    // Keeps the piece from one of its ends to the goal: that end which the previous fragment, or the truck, comes to.
    bool TryCutAtGoal(const Vec3& goal, const RouteLine* previous, const Vec3& truck);
    // On a tie both leave it as it is.
    void BeginNear(const Vec3& position);
    void EndNear(const Vec3& position);
    float Length() const;
};

} // namespace game
