// What bosses and animals owe the truck in the real valleys.
#include "engine/console/Console.h"
#include "engine/physics/Collider.h"
#include "game/session/GameProgressController.h"
#include "game/session/QuorinSceneManager.h"
#include "game/session/points/OnScenePOI.h"
#include "game/truck/PlayerCar.h"
#include "game/world/creatures/SimpleSplineAnimal.h"
#include "game/world/enemies/BossSpawner.h"
#include "tests/support/Bubbles.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

// Asks for the active truck on each call, so it stays valid when the scene is restarted.
Vec3 TruckPosition() {
    return PlayerCar::ActiveInstance()->GetObject().Position();
}

// Collects the ids of active points that lie within 125 m of a spawner, whether that is active or
// not. Ids are returned instead of references because the caller restarts the scene between them.
std::vector<std::string> PointsNearSpawners() {
    const auto spawners = World::FindAll<BossSpawner>(Search::IncludeInactive);
    std::vector<std::string> ids;
    for (const Ref<OnScenePOI>& point : World::FindAll<OnScenePOI>())
        if (std::ranges::any_of(spawners, [&](const Ref<BossSpawner>& spawner) {
                return Distance(spawner->GetObject().Position(), point->SpawnPoint()->Position()) < 125;
            }))
            ids.push_back(point->ID());
    return ids;
}

} // namespace

// Reloads each checkpoint near a spawner and drives away from it both forwards and backwards. A
// run ends when a boss appears or after 80 m, so the check for 30 m can fail only where a boss
// came.
TEST(ValleyLife, NoBossComesWithinThirtyMetresOfAReloadedCheckpoint) {
    for (const auto& [valley, mission] : {std::pair{"AmberValley", 4}, {"ColdWater", 12}}) {
        TestGame game(valley);
        game.Frames(2);
        ReadBubblesOfTheRoad();
        Console::Run(Format("Mission {}", mission));
        game.Seconds(3);

        int met = 0;
        for (const std::string& point : PointsNearSpawners())
            for (const int kmh : {50, -50}) {
                SCOPED_TRACE(Format("{} at {} km/h", point, kmh));
                GameProgressController::SaveGame(valley, point);
                QuorinSceneManager::RestartScene();
                game.Frames(3);
                // The restart builds new spawners, so this has to be repeated for each run.
                // Multiplying turns 1 percent into a sure thing but leaves a 0 at 0.
                for (const Ref<BossSpawner>& spawner : World::FindAll<BossSpawner>(Search::IncludeInactive))
                    spawner->BossSpawnPercentage *= 100; // some only bring a boss forward
                const Vec3 start = TruckPosition();
                ASSERT_LT(Distance(start, OnScenePOI::Find(point)->SpawnPoint()->Position()), 3);
                // Turns the truck round where it stands, so start still holds as the origin of the
                // distance.
                if (kmh < 0)
                    Console::Run(Format("Place Road {} back", start.z));
                Console::Run(Format("follow Road {}", kmh));
                const auto driven = [&] { return Distance(TruckPosition(), start); };
                // At 50 km/h the 80 m take about 6 s, so 30 s run out only if the truck is stuck.
                ASSERT_TRUE(game.RunUntil([&] { return BossSpawner::HasActiveBoss() || driven() > 80; }, 30));
                EXPECT_GE(driven(), 30);
                met += BossSpawner::HasActiveBoss();
                Console::Run("follow");
            }
        // Without a single boss in the valley the distances above would prove nothing.
        EXPECT_GT(met, 0) << "nothing hunts in " << valley;
    }
}

// The truck starts at 762 or, facing back, at 940, and has to pass 860 or 835. At 25 km/h that is
// 98 m in some 14 s or 105 m in some 15 s, well within the limit of 30.
TEST(ValleyLife, DeerAreAcrossBeforeTheTruckComesAtAnySpeed) {
    for (const int kmh : {25, 45, 65, 110, -25, -45, -100}) {
        TestGame game("AmberValley");
        game.Frames(2);
        ReadBubblesOfTheRoad();
        for (const char* command : {"AddCash 2000", "Fit ENG_Hill", kmh > 0 ? "Place Road 762" : "Place Road 940 back"})
            Console::Run(command);
        Console::Run(Format("follow Road {}", kmh));

        const auto herd = World::FindAll<SimpleSplineAnimal>();
        // Distances are taken to the surface of the hull, as one to the truck's origin would leave
        // out its length and width.
        const Ref<Collider> hull = PlayerCar::ActiveInstance()->GetObject().FindChild("MAINCollider")->Get<Collider>();
        float nearest = k_Infinity;
        ASSERT_TRUE(game.RunUntil(
            [&] {
                for (const Ref<SimpleSplineAnimal>& deer : herd) {
                    const Vec3 place = deer->AnimalObject->Position();
                    // The condition is asked again as the game runs, so this keeps the smallest
                    // gap of any deer over the whole drive.
                    nearest = std::min(nearest, Distance(place, hull->ClosestPoint(place)));
                }
                return kmh > 0 ? TruckPosition().z > 860 : TruckPosition().z < 835;
            },
            30));
        EXPECT_GT(nearest, 1.5f) << kmh << " km/h";
    }
}

// They would press it into the ground, for good.
TEST(ValleyLife, DeerLeaveATruckInTheirWayWhereItStands) {
    TestGame game("AmberValley");
    game.Frames(2);
    ReadBubblesOfTheRoad();
    // Tries the middle of the road and 4 m to either side, as the deer may meet the truck anywhere
    // on their way.
    for (const char* place : {"-4", "0", "4"}) {
        Console::Run(Format("Place Road 849 {}", place));
        Console::Run("axis Handbrake 1");
        // Lets the truck settle on its springs first, or that movement would count as a push.
        game.Seconds(1);
        const Vec3 before = TruckPosition();
        for (const Ref<SimpleSplineAnimal>& deer : World::FindAll<SimpleSplineAnimal>())
            deer->StartleAnimalNow();
        game.Seconds(20); // there and back
        EXPECT_LT(Distance(TruckPosition(), before), 0.5f) << "at side " << place;
    }
}

} // namespace test
