/*
 * Checks two kinds of bending: a box that carries what lies in it along with a handle, and a
 * bridge deck that sinks under a load. Deformed works out on the CPU where a point ends up, from
 * the values left in the renderer's property block, so most checks need no picture. Deformer
 * builds a small scene for the first kind, and Trestle loads a level and finds the deck for the
 * second.
 */
#include "engine/console/Console.h"
#include "engine/platform/Screen.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Rendering.h"
#include "game/rendering/deformer/DynamicDeformer.h"
#include "game/rendering/deformer/SaggingDeck.h"
#include "game/truck/PlayerCar.h"
#include "game/world/splines/LookVectorSteering.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

// Needs a renderer that already carries all three properties, as each is dereferenced at once.
Vec3 Deformed(const MeshRenderer& renderer, const Vec3& point) {
    const PropertyBlock& block = renderer.Properties();
    return DynamicDeformer::DeformWorldVertex(point, *block.Find<Mat4>("_DeformMatrix"),
                                              *block.Find<Mat4>("_DeformBoxAxes"),
                                              *block.Find<Vec4>("_DeformBoxExtents"));
}

// The cube lies in the box, out of the camera's view.
struct Deformer : testing::Test, TestGame {
    Deformer() {
        LoadScene(R"([
            {"position": [0, 10, -9], "components": {"Camera": {"orthographic": true, "orthographicSize": 2, "background": "ff00ff"}}},
            {"name": "Cube", "components": {"MeshRenderer": {"mesh": "cube", "materials": ["Materials/Deformed"]}}},
            {"name": "Box", "scale": 2, "children": [{"name": "Handle"}], "components": {
                "BoxCollider": {"size": [2, 2, 2], "center": [9, 9, 9]},
                "DynamicDeformer": {"SourceCollider": ".", "DeformerTarget": "./Handle", "RootMeshTransform": "Cube"}}}])");
        deformer = World::FindFirst<DynamicDeformer>();
        cube = World::FindFirst<MeshRenderer>();
        deformer->RefreshAffectedRenderers();
        // The handle starts at the origin, so this is a shift of 9.75. The camera sees heights 8
        // to 12, which brings the cube into view.
        deformer->DeformerTarget->SetPosition({0, 9.75f, 0});
        Frames();
    }

    Ref<DynamicDeformer> deformer;
    Ref<MeshRenderer> cube;
};

TEST_F(Deformer, MovesWhatIsInTheBoxWithTheHandleAndFadesOutside) {
    // A size of 2 at scale 2 reaches 2 units from the middle. So 1.9 moves fully, 3.0 by half,
    // which is 4.875, and 4.5 not at all. The collider's far-off centre plays no part.
    for (const auto& [x, share] : {std::pair{1.9f, 1.0f}, {3.0f, 0.5f}, {4.5f, 0.0f}})
        EXPECT_NEAR(Deformed(*cube, {x, 0, 0}).y, 9.75f * share, 1e-4) << x;

    deformer->DeformerTarget->Destroy();
    Frames(2);
    EXPECT_EQ(Deformed(*cube, {}), Vec3(0));
    // The bounds must come down too, not only the vertices.
    EXPECT_LT(cube->WorldBounds().max.y, 2);
}

TEST_F(Deformer, WhatItMovesIntoViewIsDrawnThere) {
    Screen::SetSize(64, 36);
    // The middle pixel of 64 by 36, compared with the camera's magenta background.
    const auto isEmpty = [] { return Rendering::TakeSnapshot().At(32, 18) == Snapshot::Pixel{255, 0, 255, 255}; };
    EXPECT_FALSE(isEmpty());
    deformer->ClearAffectedRenderers();
    EXPECT_TRUE(isEmpty());
}

struct Trestle : testing::Test, TestGame {
    Trestle() : TestGame("AmberValley") {
        Seconds(1);
        deck = World::FindFirst<SaggingDeck>();
    }

    void PlaceTruck(int z) {
        Console::Run(Format("Place Road {}", z));
        Seconds(0.5f);
    }

    // Of the planks as they are drawn, above the floor.
    float HeightAt(float along) const {
        const Object& bridge = deck->GetObject();
        // The deck's own arch is added first and the deformation applied to that, so a result of 0
        // means pressed flat onto the floor.
        const Vec3 arched = bridge.PointToWorld({0, deck->RiseAt(along), along});
        return Deformed(*deck->Get<MeshRenderer>(), arched).y - bridge.Position().y;
    }

    Ref<SaggingDeck> deck;
};

TEST_F(Trestle, ComesDownToTheWheelsWhereverTheTruckIs) {
    for (const int z : {946, 949, 955, 962, 972, 978}) {
        PlaceTruck(z);
        // In the deck's own space, so that the axles lie 1.4 before and behind along its length.
        const float truck = deck->GetObject().PointToLocal(PlayerCar::ActiveInstance()->GetObject().Position()).z;
        for (const float axle : {-1.4f, 1.4f})
            EXPECT_NEAR(HeightAt(truck + axle), 0, 0.07f) << z;
        // Looks 9 units towards the farther end: with the truck at 3 that is -6, where the deck
        // must still be raised.
        EXPECT_GT(HeightAt(truck > 0 ? truck - 9 : truck + 9), 0.4f) << z;
    }
}

TEST_F(Trestle, SettlesOntoItsFloorWhileAPackageOrTheEscortIsOnIt) {
    PlaceTruck(972);
    const Ref<Object> package = Spawn(R"({"layer": "DroppedPackage", "components": {"BoxCollider": {}}})");
    package->SetPosition(deck->GetObject().PointToWorld({0, 0.5f, -5}));
    Seconds(0.3f);
    EXPECT_NEAR(HeightAt(-5), 0, 1e-3);
    package->Destroy();
    // Rising again is given more time than the 0.3 seconds for settling.
    Seconds(1.2f);
    EXPECT_GT(HeightAt(-5), 0.5f);

    const Ref<LookVectorSteering> escort = World::FindFirst<LookVectorSteering>(Search::IncludeInactive);
    // Keeps its steering from moving it off the spot where it is put below.
    escort->SetEnabled(false);
    escort->GetObject().SetParent(nullptr); // away from the last job, which it waits for
    escort->GetObject().SetActive(true);
    escort->GetObject().SetPosition(deck->GetObject().PointToWorld({0, 0.2f, 0}));
    Seconds(1);
    EXPECT_NEAR(HeightAt(0), 0, 1e-3);
}

} // namespace
} // namespace test
