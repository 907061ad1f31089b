/*
 * Builds road graphs from splines and checks the paths found through them, from short straight
 * pieces up to the roads of whole scenes. A path is written into a spline, so its length tells
 * whether the right way was found, and 0 means that there was none. The remaining tests cover the
 * clean-up of knots, the preview that raises marker events and the connection that marks the area
 * between two roads as passable.
 */
#include "game/devtools/roads/RoadGraph.h"
#include "engine/scene/SplineContainer.h"
#include "game/devtools/roads/AIRoadConnection.h"
#include "game/devtools/roads/FastToolkitInvoker.h"
#include "game/devtools/roads/RoadPreview.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

// A straight piece along z.
std::string Piece(float from, float to, float x = 0, bool isBidirectional = true) {
    // Doubled braces stand for single ones in the result. The middle knot lies halfway, and a
    // piece whose end is smaller than its start runs towards negative z, which matters once it is
    // one-way.
    return Format(R"({{"tag": "EditorOnly", "components": {{"MapSpline": {{"Bidirectional": {3}}},
        "SplineContainer": {{"splines": [{{"knots": [[{2}, 0, {0}], [{2}, 0, {4}], [{2}, 0, {1}]]}}]}}}}}})",
                  from, to, x, isBidirectional, (from + to) / 2);
}

TEST(RoadGraph, JoinsEndsThatAreNearAndKeepsToOneWayRoads) {
    // The first piece runs from 0 to 20. Gaps of 2 and 3 are bridged, so 10 to 32 gives 22, but a
    // gap of 5 is not. Pieces may also meet start to start, as with 0 to -20. The last one is
    // one-way from 40 down to 20, so going from 10 up to 30 finds no way.
    const struct {
        std::string second;
        float from, to, length;
    } cases[] = {{Piece(22, 42), 10, 32, 22}, {Piece(23, 43), 33, 10, 23},  {Piece(25, 45), 10, 35, 0},
                 {Piece(20, 40), 2, 18, 0},   {Piece(0, -20), 10, -10, 20}, {Piece(40, 20, 0, false), 10, 30, 0}};
    for (const auto& [second, from, to, length] : cases) {
        TestGame game;
        game.LoadScene(Format("[{}, {}]", Piece(0, 20), second));
        const RoadGraph graph(World::FindAll<SplineContainer>());
        const Ref<SplineContainer> way = Object::Create("Way")->Add<SplineContainer>();
        graph.WritePath({0, 0, from}, {0, 0, to}, *way, 0, 360);
        EXPECT_NEAR(way->Length(), length, 0.1f) << second;
    }
}

TEST(RoadGraph, CutsLoopsAndSharpCornersOut) {
    std::vector<Vec3> knots{{0, 0, 0}, {0, 0, 4}, {2, 0, 4}, {2, 0, 2}, {-2, 0, 2}, {3, 0, 2.5f}, {-2, 0, 9}};
    std::vector<Vec3> loop(knots.begin(), knots.begin() + 5);
    RoadGraph::FixLocalIntersections(loop);
    // The stretch from (2, 0, 2) to (-2, 0, 2) crosses the first one at (0, 0, 2). That crossing
    // replaces the three knots of the loop between.
    EXPECT_EQ(loop, (std::vector<Vec3>{{0, 0, 0}, {0, 0, 2}, {-2, 0, 2}}));
    RoadGraph::FixSharpAngles(knots, 110);
    // At this knot the line comes in along x and goes almost straight back, a corner of about 6
    // degrees and far below the 110 allowed.
    EXPECT_EQ(std::ranges::count(knots, Vec3(-2, 0, 2)), 0);
}

TEST(RoadGraph, FindsTheWayAlongBothValleysInBothDirections) {
    for (const char* scene : {"AmberValley", "ColdWater"}) {
        TestGame game(scene);
        const SplineContainer& road = *World::FindObject("Land/Road")->Get<SplineContainer>();
        // Start and end as fractions of the road's length; pairs with the larger one first go
        // backwards.
        for (const auto [from, to] : {std::pair(0.05f, 0.98f), {0.98f, 0.05f}, {0.3f, 0.5f}, {0.88f, 0.6f}}) {
            World::FindFirst<RoadPreview>()->RefreshGeneratedSpline(road.Point(from), road.Point(to));
            // The path should be as long as the stretch of road between both points. A detour or a
            // shortcut would break the 3 percent allowed.
            const float along = std::abs(to - from) * road.Length();
            EXPECT_NEAR(World::FindObject("Land/Map")->Get<SplineContainer>()->Length(), along, 0.03f * along)
                << scene << from;
        }
    }
}

TEST(RoadPreview, RaisesTheEventOfTheLastMarkerReached) {
    TestGame game("AmberValley");
    std::vector<int> raised;
    for (const int z : {100, 300, 420}) {
        const Ref<Object> marker = Object::Create("Marker");
        marker->SetPosition({0, 4, z});
        // The position is captured by value because it changes with the loop; the list is shared
        // by all markers.
        marker->Add<FastToolkitInvoker>()->OnClosestFromGroup.Subscribe([&raised, z] { raised.push_back(z); });
    }
    World::FindFirst<RoadPreview>()->LenChanged(440);
    // The marker at 100 has been passed but isn't the last one, and 420 isn't reached yet.
    EXPECT_THAT(raised, testing::ElementsAre(300));
}

TEST(AIRoadConnection, WhatLiesBetweenItsSplinesIsPassable) {
    TestGame game;
    // Two parallel roads at x 0 and x 8, both made of two pieces that meet at z 20, with a pair of
    // end markers on either road. The connection keeps both of its splines in its own container,
    // as numbers 0 and 1.
    game.LoadScene(Format("[{}, {}, {}, {}, ", Piece(0, 20), Piece(20, 40), Piece(0, 20, 8), Piece(20, 40, 8)) + R"(
        {"name": "A", "position": [-1, 0, 2]}, {"name": "B", "position": [0, 0, 38]},
        {"name": "C", "position": [8, 0, 2]}, {"name": "D", "position": [8, 0, 38]},
        {"components": {"SplineContainer": {}, "AIRoadConnection": {"LeftEnds": ["A", "B"], "RightEnds": ["C", "D"],
            "LeftSpline": {"Container": "."}, "RightSpline": {"Container": ".", "SplineIndex": 1}}}}])");
    const Ref<AIRoadConnection> connection = World::FindFirst<AIRoadConnection>();
    // The splines have to be gathered before their tangents can be repaired.
    connection->GatherSplines(true);
    connection->RepairTangents();
    // A was placed a little beside the road at x -1 and has been pulled onto it.
    EXPECT_NEAR(World::FindObject("A")->Position().x, 0, 1e-3f);
    // Height doesn't count, so 5 above the ground is still inside. The next two points miss
    // sideways, 9 being past the road at 8, and lengthwise, 50 being past the ends at 38.
    EXPECT_TRUE(connection->AreaIsPassable({3, 5, 25}));
    EXPECT_FALSE(connection->AreaIsPassable({9, 0, 25}));
    EXPECT_FALSE(connection->AreaIsPassable({3, 0, 50}));
}

} // namespace
} // namespace test
