// Pieces of road, joined where their ends meet, and the way along them from one place to another.
#pragma once

#include "game/Game.h"
#include "game/devtools/roads/PointsGraph.h"

namespace engine {
class SplineContainer;
} // namespace engine

namespace game {

class MapSpline;

class RoadGraph {
public:
    explicit RoadGraph(std::span<const Ref<SplineContainer>> splineContainers);

    Vec3 NearestPoint(const Vec3& point) const; // on any road; the point itself if there is none
    // Replaces that spline by the way, and logs what came of it. Within one piece there is none.
    void WritePath(const Vec3& startPoint, const Vec3& endPoint, SplineContainer& target, int index,
                   float maxAngle) const;

    // On the ground's plane: cuts small loops out of a line, and corners that turn by more degrees.
    static void FixLocalIntersections(std::vector<Vec3>& knots);
    static void FixSharpAngles(std::vector<Vec3>& knots, float maxAngle);

private:
    struct Piece {
        Ref<MapSpline> road;
        std::vector<Vec3> knots;
        int start = 0, end = 0; // vertices
    };

    void JoinEnds();
    const Piece* NearestPiece(const Vec3& point) const;
    std::vector<Vec3> KnotsBetween(int from, int to) const;
    std::vector<Vec3> FindPath(const Vec3& startPoint, const Vec3& endPoint) const;

    std::vector<Piece> m_Pieces;
    PointsGraph m_Graph;
};

} // namespace game
