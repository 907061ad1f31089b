/*
 * Puts the truck on, beside and above the road of the real valleys and checks that ground, walls,
 * cameras and parking places treat it well. All tests but the one for fog load a scene by name,
 * let some time pass so that it settles, and then look up objects by path or type, so renaming
 * "Land/Road" breaks several of them. Places are mostly given as a z, which WallAt turns into a
 * point on the wall beside the road. The truck is moved through its body, the console or the
 * game's own spawning, and is judged after the game has run on.
 */
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsQuery.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/lighting/Atmosphere.h"
#include "engine/scene/SplineContainer.h"
#include "game/session/GameProgressController.h"
#include "game/session/points/OnSceneGatePOI.h"
#include "game/session/points/OnScenePOI.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/camera/CameraLockingZone.h"
#include "game/truck/camera/CameraZoom.h"
#include "game/vehicle/Brakes.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/sound/ImpactAudioController.h"
#include "tests/support/Bubbles.h"
#include "tests/support/TestGame.h"

using namespace test;

namespace {

// The face of a wall or railing beside the road, at the height of a truck's door.
Vec3 WallAt(float z) {
    const Ref<SplineContainer> road = World::FindObject("Land/Road")->Get<SplineContainer>();
    // The road point nearest to z on the axis, raised by one so that the ray clears the road. On a
    // bend its own z can differ from the one asked for.
    const Vec3 onRoad = road->Point(road->NearestT({0, 0, z})) + k_Up;
    // value() takes a hit for granted, so a caller must choose a z that has an obstacle within 15
    // units to the right.
    return PhysicsQuery::Ray(onRoad, k_Right, 15, {LayerMask::Of(Layer::Obstacles)}).value().point;
}

} // namespace

TEST(Valleys, SolidGroundCarriesEveryMetreOfRoadAndCourse) {
    for (const char* scene : {"AmberValley", "ColdWater"}) {
        TestGame game(scene);
        game.Frames();
        for (const char* name : {"Land/Road", "Land/Course"}) {
            const Ref<SplineContainer> route = World::FindObject(name)->Get<SplineContainer>();
            for (float metres = 0; metres < route->Length(); ++metres) {
                // Point takes the spline's own parameter and not metres, so Advance converts the
                // distance from the start.
                const Vec3 point = route->Point(route->Advance(0, metres));
                // The ground may lie up to three units above or below the spline. The first hole
                // ends the whole test, so later routes and scenes stay unchecked until it is
                // closed.
                ASSERT_TRUE(
                    PhysicsQuery::Line(point + 3.0f * k_Up, point - 3.0f * k_Up, {LayerMask::Of(Layer::Ground)}))
                    << scene << " " << name << " at z " << point.z;
            }
        }
    }
}

TEST(Valleys, ATruckGlancesOffWhateverIsLongAndSmooth) {
    const std::map<std::string, std::vector<float>> places{{"AmberValley", {870, 960}}, {"ColdWater", {370, 800}}};
    for (const auto& [scene, middles] : places) { // a wall, the trestle's railing, a quay, a wall
        TestGame game(scene);
        game.Seconds(1);
        const Ref<RigidBody> truck = PlayerCar::ActiveInstance()->Get<RigidBody>();
        // Starts 0.9 apart make the truck meet different spots of the same obstacle, joints
        // included.
        for (const float middle : middles)
            for (float z = middle; z < middle + 9; z += 0.9f) {
                // Two hits one unit of z apart give the direction of the face, so a wall that
                // bends is followed too.
                const Vec3 wall = WallAt(z), along = Normalized(WallAt(z + 1) - wall);
                // Turned 14 degrees towards the wall. Of the speed of 20, about 19.4 runs along
                // the wall and 4.8 into it, and more than 13 along it must be left after half a
                // second.
                const Vec3 way = AngleAxis(14, k_Up) * along;
                // Going back five units at 14 degrees gives about 1.2 of room beside the wall, and
                // k_Right adds one more. The hit is one above the road, so taking off 0.8 starts
                // the truck 0.2 above it.
                truck->GetObject().SetPosition(wall - way * 5.0f - k_Right - 0.8f * k_Up);
                truck->GetObject().SetRotation(LookRotation(way));
                truck->SetVelocity(way * 20.0f);
                // The same truck is used for each start, so spin from the last knock must not
                // carry over.
                truck->SetAngularVelocity(Vec3(0));
                game.Seconds(0.5f);
                EXPECT_GT(Dot(truck->Velocity(), along), 13) << scene << " at z " << z;
            }
    }
}

TEST(Valleys, ATruckGetsDownFromTheTopOfAWall) {
    for (const float z : {370.0f, 800.0f, 1410.0f}) {
        TestGame game("ColdWater");
        game.Seconds(1);
        const Ref<RigidBody> truck = PlayerCar::ActiveInstance()->Get<RigidBody>();
        // WallAt gives the near face. Going 0.35 further in puts the ray below over the top of the
        // wall and not past its edge.
        const Vec3 wall = WallAt(z), middle = wall + 0.35f * k_Right;
        // Starts five units up and is five long, so it ends at the height where the face was hit
        // and finds the top above that.
        const auto top = PhysicsQuery::Ray(middle + 5.0f * k_Up, -k_Up, 5, {LayerMask::Of(Layer::Obstacles)});
        truck->GetObject().SetPosition(top.value().point + 0.2f * k_Up);
        truck->GetObject().SetRotation(LookRotation(WallAt(z + 1) - wall));
        truck->SetVelocity(Vec3(0));
        // Being grounded isn't enough, as the truck could stand on the wall itself. The wall is to
        // the right of the road, so a smaller x means the road's side of it.
        const auto isDown = [&] {
            return PlayerCar::ActiveVehicle()->IsFullyGrounded() && truck->Position().x < wall.x;
        };
        EXPECT_TRUE(game.RunUntil(isDown, 12)) << z;
    }
}

TEST(Valleys, AKnockSoundsOfWhatWasHit) {
    TestGame game("ColdWater");
    game.Frames();
    for (const auto& [place, clips] : std::map<std::string, std::string>{
             {"Contractor_Bo", "WoodImpacts"}, {"Lighthouse", "StoneImpacts"}, {"Scrapyard_wreck", "MetalImpacts"}}) {
        const Object& thing = *World::FindObject("Land/Places/" + place);
        // Both ends are raised by one to keep the line off the ground. It starts at the place's
        // "Road" child, so it meets the side that faces the road first.
        const Vec3 middle = thing.Position() + k_Up, road = thing.FindChild("Road")->Position() + k_Up;
        const auto hit = PhysicsQuery::Line(road, middle, {LayerMask::Of(Layer::Obstacles)});
        // Must stop the test here, because the next line reads the hit.
        ASSERT_TRUE(hit) << place;
        EXPECT_EQ(hit->collider->Get<ImpactAudioController>()->ImpactGeneralClips->Name(), clips) << place;
    }
}

TEST(Valleys, TheFogFollowsWhereTheCameraLooks) {
    TestGame game;
    game.LoadScene(R"([{"name": "Eye", "components": {"Camera": {}, "Atmosphere": {}, "MoodTrack": {"focusDistance": 50,
                       "moods": [{"z": 100, "fogEnd": 200}, {"z": 200, "fogEnd": 300}]}}}])");
    // The mood is taken 50 ahead of the camera. From -500 that is -450, before the first mood, so
    // 200; from 100 it is 150, halfway between the moods, so 250; from 900 it is past the last, so
    // 300.
    for (const auto [z, fogEnd] : {std::pair{-500.0f, 200.0f}, {100, 250}, {900, 300}}) {
        World::FindObject("Eye")->SetPosition({0, 0, z});
        game.Frames();
        EXPECT_FLOAT_EQ(World::FindFirst<Atmosphere>()->fogEnd, fogEnd);
    }
}

TEST(Valleys, NeitherAPassNorAnEnemyTurnsTheViewFar) {
    // The heading from the camera's offset to the point it tracks, in degrees: 0 looks along z,
    // and 45 looks equally along x and z. Height plays no part.
    const auto yaw = [](const FollowParameters& framing) {
        const Vec3 look = framing.TrackedObjectOffset - framing.FollowOffset;
        return std::atan2(look.x, look.z) * k_RadiansToDegrees;
    };
    for (const char* scene : {"AmberValley", "ColdWater"}) {
        TestGame game(scene);
        game.Frames();
        const CameraZoom& camera = *CameraZoom::ActiveInstance();
        int chases = 0;
        for (const Ref<CameraLockingZone>& zone : World::FindAll<CameraLockingZone>()) {
            // Only zones with a framing for an enemy are compared, and then their plain framings
            // are checked as well.
            if (!zone->ForwardParamsWithEnemy.IsSet())
                continue;
            ++chases;
            for (const FollowParameters* framing : {&zone->ForwardParams, &zone->ForwardParamsWithEnemy})
                EXPECT_NEAR(yaw(*framing), yaw(camera.ForwardFollow), 25) << scene << " " << zone->Name();
            for (const FollowParameters* framing : {&zone->BackwardParams, &zone->BackwardParamsWithEnemy})
                EXPECT_NEAR(yaw(*framing), yaw(camera.BackwardFollow), 25) << scene << " " << zone->Name();
        }
        // Without this the test would pass in a valley where no zone was compared.
        EXPECT_GT(chases, 0) << scene;
    }
}

TEST(Valleys, ATruckBetweenTheRoadAndTheRiverGetsBackUp) {
    // Each pair fills in the two numbers of the Place command below.
    const std::pair<const char*, std::vector<std::pair<float, float>>> valleys[] = {
        {"AmberValley", {{125, 10}, {442, 9}, {538, 9}}}, {"ColdWater", {{130, 9}, {540, 8}}}};
    for (const auto& [scene, places] : valleys) {
        TestGame game(scene);
        game.Frames(2);
        ReadAllBubbles();
        const Ref<SplineContainer> road = World::FindObject("Land/Road")->Get<SplineContainer>();
        const Object& truck = PlayerCar::ActiveInstance()->GetObject();
        // The distance is taken in all three dimensions, so a truck well above or below the road
        // doesn't count as on it.
        const auto isOnRoad = [&] {
            return Distance(road->Point(road->NearestT(truck.Position())), truck.Position()) < 2.5f;
        };
        for (const auto [z, side] : places) {
            Console::Run(Format("Place Road {} {}", z, side));
            game.Seconds(1);
            // If the truck were still on the road, the wait below would succeed at once and prove
            // nothing.
            EXPECT_FALSE(isOnRoad());
            Console::Run("follow Road 25");
            EXPECT_TRUE(game.RunUntil(isOnRoad, 15)) << scene << " " << z << " " << side;
        }
    }
}

TEST(Valleys, TheTruckStandsWhereverItIsPutDown) {
    for (const char* scene : {"AmberValley", "ColdWater", "DeadLetters"}) {
        TestGame game(scene);
        game.Frames(2);
        ReadAllBubbles();
        // Keyed by ID, so a gate replaces a point that has the same ID.
        std::map<std::string, Ref<Object>> places;
        for (const Ref<OnScenePOI>& point : World::FindAll<OnScenePOI>())
            places[point->ID()] = point->SpawnPoint();
        for (const Ref<OnSceneGatePOI>& gate : World::FindAll<OnSceneGatePOI>())
            places[gate->ID()] = gate->SpawnPoint();
        const Object& truck = PlayerCar::ActiveInstance()->GetObject();
        for (const auto& [id, place] : places) {
            GameProgressController::SpawnPlayerInPoint(*place);
            game.Seconds(1);
            // Taken after a second, so that dropping onto the wheels isn't counted as rolling
            // away.
            const Vec3 start = truck.Position();
            game.Seconds(20);
            EXPECT_LT(Distance(truck.Position(), start), 0.1f) << scene << " " << id;

            // At a stop the road is level, so it doesn't need the handbrake for that.
            if (id.starts_with("Checkpoint") || id == "Ford")
                continue;
            PlayerCar::ActiveVehicle()->brakes->brakeWhileIdle = false;
            game.Seconds(20);
            // Still measured from the first start, so 0.3 has to cover both stretches of 20
            // seconds.
            EXPECT_LT(Distance(truck.Position(), start), 0.3f) << scene << " " << id;
            // The next place uses the same truck and expects it to hold with this brake on.
            PlayerCar::ActiveVehicle()->brakes->brakeWhileIdle = true;
        }
        EXPECT_FALSE(places.empty());
    }
}
