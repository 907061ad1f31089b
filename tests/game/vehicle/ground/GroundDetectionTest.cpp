/*
 * Checks how each wheel's ground is found and what it then does to grip, rolling resistance and
 * the drag on the body. Most tests force surface indices on the wheels, wait for the detection to
 * catch up and read the results from GroundDetection, the wheels or the rigid body. Others clear
 * the forced index so that the floor's tag, a terrain or the fallback decides, or put a liquid
 * around the wheels.
 */
#include "game/vehicle/ground/GroundDetection.h"

#include "engine/physics/Terrain.h"
#include "game/vehicle/ground/CarAffectors.h"
#include "game/vehicle/ground/GroundDetectionPreset.h"
#include "game/vehicle/ground/SurfacePreset.h"
#include "game/vehicle/ground/WheelPhysicsModifier.h"
#include "game/vehicle/wheel/FrictionPreset.h"
#include "tests/support/TestTrack.h"

namespace test {

class GroundDetectionTest : public testing::Test {
protected:
    // Indices into the surfaceMaps of the preset. Forcing -1 leaves the choice to the detection.
    static constexpr int k_Road = 0, k_Gravel = 1, k_Grass = 2, k_Mud = 3;

    void Force(std::array<int, 4> indices) {
        for (int wheel = 0; wheel < 4; ++wheel)
            track.WheelAt(wheel).SetForcedTerrainIndex(indices[wheel]);
        track.Seconds(0.3f);
    }
    static std::string NameOf(Ref<SurfacePreset> surface) { return surface ? surface->name : "-"; }
    // Lists the four slots in order with "-" for an empty one, so a surface in the wrong slot
    // shows up as well as a missing one.
    std::string Slots() const {
        std::string names;
        for (int slot = 0; slot < 4; ++slot)
            names += NameOf(detection.GetUniqueSurface(slot)) + " ";
        return names;
    }

    TestTrack track;
    GroundDetection& detection = *track.vehicle->groundDetection;
};

TEST_F(GroundDetectionTest, ASurfaceGivesGripResistanceAndDrag) {
    // Read before any surface is forced, as the base that mud's multiplier is applied to.
    const float resistance = track.WheelAt(0).RollingResistanceTorque();
    Force({k_Mud, k_Mud, k_Mud, k_Road});
    const SurfacePreset& mud = *detection.GetSurface(0);
    EXPECT_EQ(NameOf(detection.DominantSurfacePreset()), "Mud");
    EXPECT_EQ(track.WheelAt(0).GetFrictionPreset(), mud.frictionPreset);
    EXPECT_NE(track.WheelAt(3).GetFrictionPreset(), mud.frictionPreset);
    EXPECT_FLOAT_EQ(track.WheelAt(0).RollingResistanceTorque(), resistance * mud.rollingResistanceMaxMultiplier);
    // Three wheels stand in mud and each adds its drag. The angular damping is three times the
    // linear one, hence 9; the wheel on the road adds nothing.
    EXPECT_FLOAT_EQ(track.body->LinearDamping(), 3 * mud.DragPerWheel);
    EXPECT_FLOAT_EQ(track.body->AngularDamping(), 9 * mud.DragPerWheel);

    // In the air a wheel has the fallback, but keeps its grip.
    track.truck->SetPosition({0, 30, 0});
    track.Seconds(0.3f);
    EXPECT_EQ(Slots(), "Unknown - - - ");
    EXPECT_FALSE(detection.DominantSurfacePreset());
    EXPECT_EQ(track.WheelAt(0).GetFrictionPreset(), mud.frictionPreset);
    EXPECT_EQ(track.body->LinearDamping(), 0);
}

TEST_F(GroundDetectionTest, ASurfaceKeepsItsSlotWhileAnyWheelIsOnIt) {
    Force({k_Road, k_Mud, k_Mud, k_Grass});
    // Wheels 1 and 2 share the slot of Mud, so wheel 2 brings no surface of its own.
    EXPECT_EQ(Slots(), "Road Mud Grass - ");
    EXPECT_FALSE(detection.IsUniqueSurface(2));
    Force({k_Grass, -1, k_Gravel, k_Grass});
    // Grass keeps slot 2 even though wheel 0 has now joined it, and Gravel takes slot 0, which
    // Road has left. Surfaces do not move up to close a gap.
    EXPECT_EQ(Slots(), "Gravel - Grass - ");
}

TEST_F(GroundDetectionTest, WithoutAForcedIndexTagsGoBeforeTheTerrain) {
    auto& maps = detection.groundDetectionPreset->surfaceMaps;
    maps[k_Gravel].tags = {"Loose"};
    maps[k_Grass].terrainTextureIndices = {1};
    maps[k_Mud].terrainTextureIndices = {2};
    Object& floor = *track.ground;
    // Half the terrain's size of 4, so that its four cells meet under the truck and each wheel
    // gets its own.
    floor.SetPosition(floor.Position() - Vec3(2, 0, 2));
    floor.Add<Terrain>([](Terrain& terrain) {
        terrain.size = {4, 4};
        terrain.columns = terrain.rows = 2;
        terrain.layers = 3;
        // Three weights per cell. Rear left has none, hence -1; rear right ties at 0.5 and the
        // lower layer 1 wins; front left has most of layer 2; front right has layer 1 alone.
        terrain.weights = {0, 0, 0, 0, 0.5f, 0.5f, 0.2f, 0.3f, 0.5f, 0, 1, 0};
    });

    // 99 lies outside the maps and counts as not forced, so wheel 1 takes Grass from the terrain.
    Force({-1, 99, -1, -1});
    for (const auto& [wheel, index] : {std::pair(0, k_Mud), {1, k_Grass}, {2, -1}, {3, k_Grass}})
        EXPECT_EQ(track.vehicle->powertrain->wheels[wheel]->surfaceMapIndex, index) << wheel;
    floor.SetTag("Loose");
    // The tag now outranks the terrain under three wheels, while a forced index outranks the tag
    // on the fourth.
    Force({-1, -1, -1, k_Road});
    EXPECT_EQ(NameOf(detection.DominantSurfacePreset()), "Gravel");
    EXPECT_EQ(NameOf(detection.GetSurface(3)), "Road");
}

TEST_F(GroundDetectionTest, ALiquidSticksByDepth) {
    // Starts at -1, so that the 0 below proves the event was raised.
    float reported = -1;
    CarAffectors::AverageStuckValueChanged.Subscribe([&](float value) { reported = value; });
    track.Seconds(1);
    EXPECT_EQ(reported, 0);

    const auto area = Object::Create("Liquid")->Add<WheelPhysicsModifier>();
    area->GetObject().SetPosition(track.WheelAt(0).GetObject().Position() + 0.5f * k_Up);
    area->MaxSlippage = 2;
    WheelPhysicsModifier::AreaLiquidSettings = area;
    WheelPhysicsModifier::AreaLiquidLevel = area->GetObject().Position().y;
    track.Seconds(0.3f);
    EXPECT_NEAR(reported, 0.5f, 0.01f);
    EXPECT_NEAR(track.body->LinearDamping(), 4, 0.1f);

    area->MaxDepth = 1000;
    // Measured against a MaxDepth of 1000 the same half metre must count as exactly 0, not as a
    // small remainder.
    track.Seconds(0.3f);
    EXPECT_EQ(reported, 0);
}

TEST_F(GroundDetectionTest, AMissingFallbackIsReportedOnce) {
    detection.groundDetectionPreset->fallbackSurfacePreset = nullptr;
    // Four wheels look for the missing fallback over many frames, yet it is reported once and the
    // slots stay empty.
    Force({-1, -1, -1, -1});
    EXPECT_EQ(track.log.Take("Fallback surface map of ground detection preset DefaultGroundDetectionPreset not"), 1);
    EXPECT_EQ(Slots(), "- - - - ");
}

} // namespace test
