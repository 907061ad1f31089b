// How a load fares on the valleys' roads. CARGO_RUNS=20 makes that many runs of each trip, and prints the figures.
#include "engine/console/Console.h"
#include "engine/core/Random.h"
#include "engine/physics/RigidBody.h"
#include "game/cargo/CargoController.h"
#include "game/cargo/GeneralCargoController.h"
#include "game/cargo/PackageIdentifier.h"
#include "game/devtools/TestLoad.h"
#include "game/truck/PlayerCar.h"
#include "game/ui/tutorials/TutorialManager.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

using Names = std::vector<std::string>;

// Twelve cells, two layers high.
const Names k_FullBed{"PKG_Crate", "PKG_Ada",  "PKG_Sand", "PKG_Gearbox", "PKG_Books",
                      "PKG_Coal",  "PKG_Eggs", "PKG_Vase", "PKG_Glass",   "PKG_Cup"};
const Names k_FirstJob{"PKG_Crate", "PKG_Eggs"};

struct Trip {
    std::string valley;
    float fromZ, toZ, kmh;
    Names load = k_FullBed;
    std::string part = {};
    float stickyAtZ = k_Infinity;
};

struct Tally {
    int runs = 0, runsWithLoss = 0, runsWithDamage = 0;
    int lost = 0, damageOnBed = 0; // packages; hit points
};

int Runs(int usually) {
    const char* asked = std::getenv("CARGO_RUNS");
    return asked ? std::atoi(asked) : usually;
}

float TruckZ() {
    return PlayerCar::ActiveInstance()->GetObject().Position().z;
}

// Each run has the load in another order, and starts a little elsewhere and a little faster or slower.
void Drive(const Trip& trip, int seed, Tally& tally) {
    TestGame game(trip.valley);
    game.Frames(2);
    PhysicsRandom::Seed(uint64_t(seed));
    Names load = trip.load;
    for (int i = int(load.size()) - 1; i > 0; --i)
        std::swap(load[size_t(i)], load[size_t(PhysicsRandom::Range(0, i + 1))]);
    if (!trip.part.empty())
        for (const std::string& command : Names{"AddCash 1000", "AddScrap 50", "Fit " + trip.part})
            Console::Run(command);
    Console::Run(Format("Place Road {}", trip.fromZ + PhysicsRandom::Range(0.0f, 5.0f)));
    game.Seconds(1);
    TestLoad::Pack(load);
    Console::Run(Format("follow Road {}", trip.kmh + PhysicsRandom::Range(-1.5f, 1.5f)));

    const auto packages = CargoController::PlayerCargo()->CurrentPackages;
    std::vector<int> healthOnBed(packages.size());
    bool hasStuck = false;
    ASSERT_TRUE(game.RunUntil(
        [&] {
            for (size_t i = 0; i < packages.size(); ++i)
                if (packages[i] && packages[i]->InsideTrunk())
                    healthOnBed[i] = packages[i]->CurrentHP();
            if (TruckZ() > trip.stickyAtZ && !std::exchange(hasStuck, true))
                Console::Run("press PrimarySkill");
            return TruckZ() > trip.toZ;
        },
        400))
        << "stuck at " << TruckZ();

    const int lost = int(load.size() - GeneralCargoController::GetPackagesOnTruck().size());
    int damage = 0;
    for (const int health : healthOnBed)
        damage += 100 - health;
    ++tally.runs;
    tally.lost += lost;
    tally.damageOnBed += damage;
    tally.runsWithLoss += lost > 0;
    tally.runsWithDamage += damage > 0;
}

Tally Try(const Trip& trip, int usualRuns) {
    Tally tally;
    for (int seed = 1; seed <= Runs(usualRuns); ++seed)
        Drive(trip, seed, tally);
    if (Runs(0) > 0)
        std::puts(Format("{} {} to {} at {} km/h, {} packages {}: of {} runs {} lost any ({} in all), {} damaged any "
                         "on the bed ({} hit points)",
                         trip.valley, trip.fromZ, trip.toZ, trip.kmh, trip.load.size(), trip.part, tally.runs,
                         tally.runsWithLoss, tally.lost, tally.runsWithDamage, tally.damageOnBed)
                      .c_str());
    return tally;
}

TEST(FairCargo, ACarefulDriverLosesAndDamagesNothingOfAFullBed) {
    for (const char* valley : {"AmberValley", "ColdWater"}) {
        const Tally tally = Try({valley, 15, 1470, 35}, 1);
        EXPECT_EQ(tally.lost, 0) << valley;
        EXPECT_EQ(tally.damageOnBed, 0) << valley;
    }
}

TEST(FairCargo, FlatOutATallLoadFallsUnlessSomethingIsDoneAboutIt) {
    const Trip trips[] = {{"ColdWater", 480, 620, 90}, {"AmberValley", 400, 830, 90, k_FirstJob}}; // strips; crest
    for (Trip trip : trips) {
        const Tally bare = Try(trip, 3);
        EXPECT_GT(bare.runsWithLoss * 2, bare.runs) << trip.valley;
        for (const char* part : {"SUS_Soft", "BED_Rails", "SKL_Sticky"}) {
            trip.part = part;
            trip.stickyAtZ = trip.part == "SKL_Sticky" ? trip.toZ - 60 : k_Infinity;
            if (trip.valley == "ColdWater" || Runs(0) > 0) {
                EXPECT_LT(Try(trip, 3).lost, bare.lost) << trip.valley << " " << part;
            }
        }
    }
}

} // namespace
} // namespace test
