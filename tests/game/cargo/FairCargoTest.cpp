// How a load fares on the valleys' roads. CARGO_RUNS=20 makes that many runs of each trip, and prints the figures.
#include "engine/console/Console.h"
#include "engine/core/Random.h"
#include "game/truck/skills/sticky/StickyCargoSkill.h"
#include "tests/game/cargo/CargoChecks.h"
#include "tests/support/TestYard.h"

namespace test {
namespace {

// The order counts: the crash test reads the crate at index 0 and the eggs at index 1.
const Names k_FirstJob{"PKG_Crate", "PKG_Eggs"};

// Tests fill the first fields by position, so a new field belongs at the end. An infinite
// stickyAtZ means that the skill is not used.
struct Trip {
    std::string valley;
    float fromZ, toZ, kmh;
    Names load = k_FullBed;
    std::string part = {};
    float stickyAtZ = k_Infinity;
    bool isNewcomer = false; // swerves as one does by keys, and brakes hard every 80 m
};

// Sums over the runs of one trip. A run that gets stuck leaves Drive early and is not counted.
struct Tally {
    int runs = 0, runsWithLoss = 0, runsWithDamage = 0;
    int lost = 0, damageOnBed = 0; // packages; hit points
};

// Runs(0) is above zero just when the variable asks for runs, so it also tells whether to print
// figures.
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
    ReadAllBubbles();
    game.Frames(2);
    // Everything drawn below follows from the seed. Trips that differ in their part alone thus get
    // the same order of load for the same seed, which makes their losses comparable.
    PhysicsRandom::Seed(uint64_t(seed));
    Names load = trip.load;
    // Swaps each place, from the last down, with one at or before it. Range must leave out its
    // upper bound here, or the first swap would reach past the end.
    for (int i = int(load.size()) - 1; i > 0; --i)
        std::swap(load[size_t(i)], load[size_t(PhysicsRandom::Range(0, i + 1))]);
    if (!trip.part.empty())
        for (const std::string& command : Names{"AddCash 1000", "AddCurrencyScrap 50", "Fit " + trip.part})
            Console::Run(command);
    Console::Run(Format("Place Road {}", trip.fromZ + PhysicsRandom::Range(0.0f, 5.0f)));
    game.Seconds(1);
    TestLoad::Pack(load);
    // Kept as text, because a newcomer gives the same command again, at the same speed, after each
    // stop.
    const std::string start =
        Format("{} Road {}", trip.isNewcomer ? "followkeys" : "follow", trip.kmh + PhysicsRandom::Range(-1.5f, 1.5f));
    Console::Run(start);
    float nextStop = trip.isNewcomer ? trip.fromZ + 80 : k_Infinity;
    bool isStopping = false;

    // A copy, since the truck's list shrinks on the way. Its entries can turn null when a package
    // is destroyed, hence the check below.
    const auto packages = OnBed();
    std::vector<int> healthOnBed(packages.size());
    bool hasStuck = false;
    ASSERT_TRUE(game.RunUntil(
        [&] {
            // Remembers the health last seen on the bed, so what a package suffers on the ground
            // doesn't count as damage done by the drive.
            for (size_t i = 0; i < packages.size(); ++i)
                if (packages[i] && packages[i]->InsideTrunk())
                    healthOnBed[i] = packages[i]->CurrentHP();
            // The exchange marks the press as done, so it happens once, in the first check past
            // that point.
            if (TruckZ() > trip.stickyAtZ && !std::exchange(hasStuck, true))
                Console::Run("press PrimarySkill");
            // A stop takes many frames: past the mark the wanted speed becomes 0, and below 0.6
            // m/s the start command is given again. The next mark is moved at once, so one mark
            // can't set off two stops.
            if (TruckZ() > nextStop) {
                nextStop += 80;
                isStopping = true;
                Console::Run("followkeys");
                Console::Run("follow Road 0");
            } else if (isStopping && Length(TruckBody().Velocity()) < 0.6f) {
                isStopping = false;
                Console::Run(start);
            } else if (trip.isNewcomer && !isStopping && Length(TruckBody().Velocity()) < 1) {
                Console::Run("press Horn 0.5"); // at sheep in the road
            }
            return TruckZ() > trip.toZ;
        },
        400))
        << "stuck at " << TruckZ();

    // Counts by records, so a package that was destroyed on the way is lost as well.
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
    // Seeds start at 1 for each trip, which pairs the runs of one trip with those of another.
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

TEST(FairCargo, ANewcomerWhoSwervesAndBrakesHardLosesNothingEither) {
    // Starting from 30, the brakes go on at 110, 190, 270, 350 and 430. Damage is left unchecked
    // here.
    const Tally tally = Try({.valley = "AmberValley", .fromZ = 30, .toZ = 480, .kmh = 50, .isNewcomer = true}, 2);
    EXPECT_EQ(tally.lost, 0);
}

TEST(FairCargo, FlatOutATallLoadFallsUnlessSomethingIsDoneAboutIt) {
    Trip trip{"AmberValley", 400, 830, 90}; // over the crest
    const Tally bare = Try(trip, 3);
    // With the usual three runs, 3 / 2 is 1, so at least two of them must lose something.
    // Otherwise there would be little for the parts below to improve.
    EXPECT_GT(bare.runsWithLoss, bare.runs / 2);
    for (const char* part : {"SUS_Soft", "BED_Rails", "SKL_Sticky"}) {
        trip.part = part;
        // The skill is pressed 60 m before the end, at 770, and not at the start of the trip.
        trip.stickyAtZ = trip.part == "SKL_Sticky" ? trip.toZ - 60 : k_Infinity;
        EXPECT_LT(Try(trip, 3).lost, bare.lost) << part;
    }
}

TEST(FairCargo, AParkedLoadLiesStill) {
    TestYard yard;
    TestLoad::Pack(k_FullBed);
    // Places are taken in the truck's own frame, so its rocking on the springs doesn't pass for
    // creeping.
    const auto onTruck = [](const Ref<PackageIdentifier>& package) {
        return Inverse(TruckBody().Rotation()) * (package->Rigidbody()->Position() - TruckBody().Position());
    };
    std::vector<Vec3> packed, settled;
    std::ranges::transform(OnBed(), std::back_inserter(packed), onTruck);
    // Settling and creeping are judged apart: 3 s to come to rest, with up to 3 cm allowed, then a
    // long wait in which 2 cm is too much.
    yard.Seconds(3);
    std::ranges::transform(OnBed(), std::back_inserter(settled), onTruck);
    yard.Seconds(Runs(0) > 0 ? 600 : 20);

    // Stops here if a package is missing, as the loop matches bed and remembered places by index.
    ASSERT_TRUE(CargoLies(10, 0));
    float crept = 0;
    for (size_t i = 0; i < OnBed().size(); ++i) {
        crept = std::max(crept, Distance(onTruck(OnBed()[i]), settled[i]));
        EXPECT_LT(Distance(settled[i], packed[i]), 0.03f);
        EXPECT_LT(Length(OnBed()[i]->Rigidbody()->Velocity()), 0.01f);
        EXPECT_EQ(OnBed()[i]->CurrentHP(), 100);
    }
    EXPECT_LT(crept, 0.02f);
    if (Runs(0) > 0)
        std::printf("Parked for ten minutes, a package crept %.1f mm at most\n", crept * 1000);
}

TEST(FairCargo, ACrashOrAHardLandingHurtsWhatIsFragileAndGoodPartsSoftenIt) {
    const auto damage = [](bool isCrash, const std::string& part) {
        // The wall is 2 m thick around z 12, so its near face is at 11. At 50 km/h, or 13.9 m/s,
        // that is reached well within the 3 s below.
        TestYard yard(R"(, {"position": [0, 0, 12], "components": {"BoxCollider": {"size": [20, 8, 2]}}})");
        if (!part.empty())
            yard.Fit({part});
        yard.Seconds(0.5f);
        if (!isCrash)
            yard.car->TeleportTo({0, 2, 0}, Quat(1, 0, 0, 0));
        TruckBody().SetVelocity(isCrash ? Vec3(0, 0, 50 / k_KmhPerMetrePerSecond) : Vec3(0));
        TestLoad::Pack(k_FirstJob);
        // Fitting this part is not enough, its effect has to be started; the other parts work once
        // fitted.
        if (part == "SKL_Sticky")
            World::FindFirst<StickyCargoSkill>()->AddStickyCargoForExternalSkill(5);
        yard.Seconds(3);
        EXPECT_TRUE(CargoLies(2, 0));
        EXPECT_EQ(OnBed()[0]->CurrentHP(), 100);
        if (Runs(0) > 0)
            std::printf("%s %s: the eggs keep %d\n", isCrash ? "Crash" : "Fall", part.c_str(), OnBed()[1]->CurrentHP());
        return 100 - OnBed()[1]->CurrentHP();
    };
    for (const bool isCrash : {true, false}) {
        const int bare = damage(isCrash, "");
        // At least 2 points leave room for a part to do better and still not be perfect; the upper
        // bound keeps one mishap from ruining the eggs.
        EXPECT_GE(bare, 2);
        EXPECT_LT(bare, 30);
        for (const char* part : {"SUS_Soft", "BED_Rails", "SKL_Sticky"})
            EXPECT_LT(damage(isCrash, part), bare) << part << (isCrash ? ", crash" : ", fall");
    }
}

TEST(FairCargo, ATruckThatLeansSomewhereGetsUpWithItsLoadAndIsNotThrown) {
    // On a steep bank with a wall at its foot.
    TestYard yard(R"(, {"rotation": [0, 0, 42], "components": {"BoxCollider": {"size": [12, 2, 14]}}},
        {"position": [-2.8, 0, 0], "components": {"BoxCollider": {"size": [1, 12, 14]}}})");
    const Quat lean = FromEuler(0, 0, 42);
    // The bank is 2 m thick, so its surface lies 1 m from its middle along the leaning up axis. At
    // 1.1 m the truck starts just above it, at the same angle of 42 degrees.
    yard.car->GetObject().SetPose(lean * Vec3(0, 1.1f, 0), lean);
    TestLoad::Pack("PKG_Magnet", 1);
    yard.Seconds(1);
    const auto tilt = [] { return Angle(TruckBody().Rotation() * k_Up, k_Up); };
    // If the truck had righted itself or slid flat by now, the rest would prove nothing.
    ASSERT_GT(tilt(), 35);

    float spin = 0;
    // The highest spin of all frames counts, so a short violent flip is caught even if the truck
    // ends upright.
    for (int frame = 0; frame < 300; ++frame, yard.Frames())
        spin = std::max(spin, Length(TruckBody().AngularVelocity()));
    EXPECT_LT(tilt(), 30);
    EXPECT_LT(spin, 2);
    EXPECT_TRUE(CargoLies(1, 0));
}

} // namespace
} // namespace test
