/*
 * Fills the left and the right spline with paths found in a RoadGraph, which GatherSplines builds
 * anew from the world at each call. RepairTangents then works on the knots written there, and
 * AreaIsPassable measures against both splines, so it needs both containers set.
 */
#include "game/devtools/roads/AIRoadConnection.h"

#include "engine/scene/SplineContainer.h"
#include "engine/scene/World.h"
#include "game/devtools/roads/RoadGraph.h"

namespace game {

DESCRIBE(AIRoadConnection::SplineInContainer) {
    FIELD(Container);
    FIELD(SplineIndex);
}

DESCRIBE(AIRoadConnection) {
    BASE(Component);
    FIELD(LeftSpline);
    FIELD(RightSpline);
    FIELD(LeftEnds);
    FIELD(RightEnds);
    FIELD(MaxAngleForAutoPath);
    OPERATION(GatherSplines);
    OPERATION(RepairTangents);
    OPERATION(AreaIsPassable);
}

void AIRoadConnection::GatherSplines(bool snapEnds) const {
    std::vector<Ref<SplineContainer>> roads = World::FindAll<SplineContainer>();
    // Keeps containers that are tagged "EditorOnly" or have "RailwayRouteSpline" in their name.
    std::erase_if(roads, [](const Ref<SplineContainer>& road) {
        return road->GetObject().Tag() != "EditorOnly" && !Contains(road->Name(), "RailwayRouteSpline");
    });
    const RoadGraph graph(roads);
    for (const auto& [ends, spline] : {std::pair(LeftEnds, LeftSpline), {RightEnds, RightSpline}}) {
        // A side without two set ends is passed over, and the other is still written.
        if (ends.size() < 2 || !ends[0] || !ends[1])
            continue;
        // Without snapEnds the span is empty and the ends stay where they are.
        for (const Ref<Object>& end : std::span(ends).first(snapEnds ? 2 : 0))
            end->SetPosition(graph.NearestPoint(end->Position()));
        graph.WritePath(ends[0]->Position(), ends[1]->Position(), *spline.Container, spline.SplineIndex,
                        MaxAngleForAutoPath);
    }
}

void AIRoadConnection::RepairTangents() const {
    constexpr float k_Crowded = 0.5f; // metres
    for (const auto& [container, index] : {LeftSpline, RightSpline}) {
        if (!container || index >= container->Count())
            continue;
        std::vector<Vec3> knots(container->Local(index).Knots().begin(), container->Local(index).Knots().end());
        // Going backwards, an erased knot doesn't shift those still to be visited, and the first
        // and last knots stay. Knots at 0, 1, 1.3, 1.6 and 3 metres lose just 1.3: after that, 1
        // is 0.6 from its new neighbour.
        for (int i = int(knots.size()) - 2; i > 0; --i)
            if (Distance(knots[i], knots[i + 1]) < k_Crowded)
                knots.erase(knots.begin() + i);
        container->SetKnots(knots, index);
    }
}

bool AIRoadConnection::AreaIsPassable(const Vec3& worldPos) const {
    constexpr float k_Reach = 10; // metres along the splines
    constexpr Vec3 k_Level(1, 0, 1);
    const auto nearestOn = [&](const SplineInContainer& it) {
        return it.Container->Point(it.Container->NearestT(worldPos, it.SplineIndex), it.SplineIndex);
    };
    const Vec3 across = (nearestOn(RightSpline) - nearestOn(LeftSpline)) * k_Level;
    const Vec3 offset = (worldPos - nearestOn(LeftSpline)) * k_Level;
    // Splits the offset from the left spline into a part across the road and a rest along it,
    // heights left out. With nearest points (0, 0, 0) and (8, 0, 0), the place (3, 0, 4) lies 3
    // across and 4 along and passes; (9, 0, 0) lies beyond the right spline and fails.
    const float along = Dot(offset, Normalized(across));
    return along >= 0 && along <= Length(across) && Distance(offset, Normalized(across) * along) < k_Reach;
}

} // namespace game
