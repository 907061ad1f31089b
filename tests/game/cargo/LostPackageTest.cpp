/*
 * Checks where packages come to rest once they have left the truck, and that a truck can get to
 * them. Lose lets the game itself notice that a package left the bed, then moves it to the place
 * under test. Some seconds later it should lie frozen, left where it fell or laid elsewhere if
 * that place won't do. The same is asked of packages that are rebuilt from their records, as after
 * loading a save, so body and record have to agree.
 */
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsQuery.h"
#include "engine/scene/World.h"
#include "tests/game/cargo/CargoChecks.h"

namespace test {
namespace {

// The one that is listed first; at() throws if nothing has been dropped.
Ref<DroppedPackageController> Lost() {
    return DroppedPackagesController::GetCargo().at(0);
}

// From the truck on the road there to that far beside it.
Ref<PackageIdentifier> Lose(TestGame& game, float z, float side) {
    Console::Run(Format("Place Road {}", z));
    game.Seconds(0.5f);
    TestLoad::Pack("PKG_Coal", 1);
    game.Seconds(0.2f);
    // Holds the package itself, as it leaves the list of the bed a moment later.
    const Ref<PackageIdentifier> package = OnBed().at(0);
    package->Rigidbody()->SetVelocity(k_Up * 9.0f);
    // A speed of 9 m/s carries it about 4 m up, clear of the bed. Moving it before the trunk has
    // let go of it would skip the fall that this test is about.
    EXPECT_TRUE(game.RunUntil([&] { return !package->InsideTrunk(); }, 2));
    package->GetObject().SetPosition(TruckBody().Position() + TruckBody().Rotation() * Vec3(side, 2, 0));
    return package;
}

// A truck between it and the road has its prompt.
testing::AssertionResult IsOfferedFromTheRoadside(TestGame& game) {
    const Vec3 place = Lost()->GetObject().Position();
    Console::Run(Format("Place Road {}", place.z));
    // The first placing, abreast of the package, serves to measure how far to the side it lies.
    // The second puts the truck halfway: for a package 6 m off the road, 3 m.
    const float side = (Inverse(TruckBody().Rotation()) * (place - TruckBody().Position())).x;
    Console::Run(Format("Place Road {} {}", place.z, side / 2));
    if (game.RunUntil([] { return Lost()->IsPickable(); }, 5))
        return testing::AssertionSuccess();
    return testing::AssertionFailure() << "it lies " << side << " m beside the road, at " << ToText(place);
}

TEST(LostPackage, LiesWhereATruckGetsWhateverItFellInto) {
    TestGame game("ColdWater");
    ReadAllBubbles();
    game.Frames(2);
    // The lake, also behind a wall, and the shore behind another.
    for (const auto& [z, side] : {std::pair{440.0f, 24.0f}, {284, 22}, {60, 17}}) {
        SCOPED_TRACE(z);
        const Ref<PackageIdentifier> package = Lose(game, z, side);
        game.Seconds(2.5f);
        // Taken while it still lies where it sank; in the second that follows it may be laid
        // within reach.
        const PositionWithRotation sunk = package->WorldPose();
        game.Seconds(1);
        EXPECT_TRUE(IsOfferedFromTheRoadside(game));

        // A save from before it was laid there.
        const PackageData identity = package->PackageDataId();
        // The order matters: the record gets the sunken place back first, then controller and body
        // go. The respawn thus has nothing but the record to build from, and must find a good
        // place by itself.
        GeneralCargoController::UpdateDroppedPackage(identity, sunk.Position, sunk.Rotation);
        DroppedPackagesController::RemovePackage(identity);
        package->DestroyPackage();
        DroppedPackagesController::RespawnMissingDroppedPackages();
        game.Frames(2);
        EXPECT_TRUE(IsOfferedFromTheRoadside(game));
        // The record must follow the body to its new place, or the next save would hold the old
        // one.
        EXPECT_LT(Distance(GeneralCargoController::GetAllDroppedPackages().at(0)->RealPosition,
                           Lost()->GetObject().Position()),
                  0.01f);
    }
}

TEST(LostPackage, StaysWhereItFellIfATruckGetsThere) {
    TestGame game("AmberValley");
    ReadAllBubbles();
    game.Frames(2);
    // Behind the garage, in the ford, and in the mud.
    for (const auto& [z, side] : {std::pair{281.0f, -19.0f}, {372, 3}, {1043, 2}}) {
        const Ref<PackageIdentifier> package = Lose(game, z, side);
        game.Seconds(2.5f);
        // By now it has come to rest. Two more seconds give the game time to move it, which it
        // must not do here.
        const Vec3 place = package->WorldPose().Position;
        game.Seconds(2);
        EXPECT_TRUE(Lost()->IsFrozen());
        EXPECT_LT(Distance(package->WorldPose().Position, place), 0.3f) << z;
    }
}

TEST(LostPackage, ComesDownFromTheTruckAndFromTheAir) {
    TestGame game("AmberValley");
    ReadAllBubbles();
    game.Frames(2);
    const Object& truck = TruckBody().GetObject();
    for (const char* place : {"Place Road 300", "Place Road 960 2.6"}) { // by the trestle's right railing
        // Lost beside the truck's middle first, so that it counts as dropped before it is put on
        // the roof at the place under test.
        const Ref<PackageIdentifier> package = Lose(game, 300, 0);
        Console::Run(place);
        package->GetObject().SetPosition(truck.PointToWorld({0.1f, 2.1f, 0.3f})); // the cab's roof
        game.Seconds(4);
        const Vec3 beside = truck.PointToLocal(package->GetObject().Position());
        // More than 1.3 m from the truck's middle is past its side, and a height near 0 in its
        // frame is the ground it stands on.
        EXPECT_GT(std::abs(beside.x), 1.3f) << place;
        EXPECT_NEAR(beside.y, 0, 0.2f) << place;
    }

    // Saved while two of them fell, the upper one first.
    TestLoad::Pack("PKG_Coal", 2);
    // The exchange hands out 0.5 for the first record and 0 for the second.
    for (float height = 0.5f; const auto& record : GeneralCargoController::GetPackagesOnTruck())
        GeneralCargoController::DropPackage(*record, truck.PointToWorld({-3, std::exchange(height, 0), 0}), {});
    // The round trip through text rebuilds the bodies from records whose places are in the air.
    GeneralCargoController::RestoreCargoFromJson(GeneralCargoController::SnapshotCargoToJson());
    std::vector<float> heights;
    for (const Ref<DroppedPackageController>& fallen : DroppedPackagesController::GetCargo())
        heights.push_back(truck.PointToLocal(fallen->GetObject().Position()).y);
    ASSERT_EQ(heights.size(), 2);
    EXPECT_NEAR(heights[0], 0, 0.3f);
    // Half a metre is the height of one sack, so they lie stacked, neither sunk into each other
    // nor hanging.
    EXPECT_NEAR(heights[1], heights[0] + 0.5f, 0.05f);
}

// A sack on another, and where they lie once frozen.
std::vector<Vec3> LoseHeapAt(TestGame& game, const Vec3& place) {
    TestLoad::Pack("PKG_Coal", 2);
    game.Frames(2);
    // Walks a copy, because the packages leave the bed while it runs. The second sack starts at
    // 0.51 m, a hair above the 0.5 m of the first, so they don't overlap at the start.
    for (float height = 0; const Ref<PackageIdentifier>& package : std::vector(OnBed())) {
        package->GetObject().SetPose(place + k_Up * std::exchange(height, 0.51f), Quat(1, 0, 0, 0));
        package->Rigidbody()->SetVelocity({});
    }
    // Long enough for both to come to rest and freeze.
    game.Seconds(4);
    std::vector<Vec3> places;
    for (const Ref<DroppedPackageController>& lost : DroppedPackagesController::GetCargo())
        places.push_back(lost->GetObject().Position());
    return places;
}

TEST(LostPackage, AHeapStaysOnTheGroundAndComesDownFromWhatDrivesAwayOrBreaks) {
    TestGame game("AmberValley");
    ReadAllBubbles();
    game.Frames(2);
    Console::Run("Place Road 300");
    game.Seconds(0.5f);
    const Object& truck = TruckBody().GetObject();
    const std::vector<Vec3> heap = LoseHeapAt(game, truck.PointToWorld({-3, 0.1f, 0}));
    ASSERT_EQ(heap.size(), 2);
    // A heap on firm ground is left as it is, still one sack high.
    EXPECT_NEAR(Distance(heap[0], heap[1]), 0.5f, 0.02f);

    const Ref<Object> crate = World::FindObject("Land/Places/Crate_yard_1");
    ASSERT_TRUE(crate);
    // The two tops are the roof of the cab and the lid of a crate, both of which may be gone
    // later.
    for (const Vec3& top : {truck.PointToWorld({0.1f, 2.1f, 0.3f}), crate->PointToWorld({0, 1, 0})})
        for (const Vec3& place : LoseHeapAt(game, top)) {
            EXPECT_GT(std::hypot(place.x - top.x, place.z - top.z), 1);
            // The ray starts 0.1 m above the sack's place and sees the ground layer alone, so
            // ground must lie within 0.2 m below it. A sack resting on the other one, 0.5 m up,
            // would fail.
            EXPECT_TRUE(PhysicsQuery::Ray(place + k_Up * 0.1f, -k_Up, 0.3f, {.layers = LayerMask::Of(Layer::Ground)}))
                << ToText(place);
        }
}

TEST(LostPackage, NothingSinksIntoTheRestOfASpiltLoad) {
    TestGame game("AmberValley");
    ReadAllBubbles();
    game.Frames(2);
    Console::Run("Place Road 240");
    game.Seconds(0.5f);
    TestLoad::Pack(k_FullBed);
    game.Seconds(0.2f);
    // Throwing empties the bed's own list, so the loop needs a copy. The short wait lets each
    // package clear the bed before the next one follows.
    for (const Ref<PackageIdentifier>& package : std::vector(OnBed())) {
        ThrowOff(*package);
        game.Seconds(0.15f);
    }
    game.Seconds(4);
    const auto& lying = DroppedPackagesController::GetCargo();
    ASSERT_GT(lying.size(), 7); // some break
    // Compares each package with the rest, and skips itself, which would overlap fully. Touching
    // is fine, so a depth below 0.1 m passes.
    for (const auto& one : lying)
        for (const auto& other : lying)
            if (const auto overlap = PhysicsQuery::PenetrationOf(*one->Get<Collider>(), *other->Get<Collider>());
                overlap && one != other)
                EXPECT_LT(overlap->depth, 0.1f) << one->PackageId() << " in " << other->PackageId();
}

TEST(LostPackage, WaitsForNothingThatFallsOffFarAway) {
    TestGame game("AmberValley");
    ReadAllBubbles();
    game.Frames(2);
    TestLoad::Pack("PKG_Coal", 2);
    for (const char* place : {"Place Road 300", "Place Road 340"}) {
        Console::Run(place);
        game.Seconds(0.5f);
        // The first package is gone from the bed by the second round, so index 0 is then the other
        // one, thrown off 40 m further on.
        ThrowOff(*OnBed().at(0));
        game.Seconds(2);
    }
    const auto& lying = DroppedPackagesController::GetCargo();
    ASSERT_EQ(lying.size(), 2);
    EXPECT_TRUE(lying[0]->IsFrozen());
    // Shows that the second was still loose when the first had frozen; with both at rest, the
    // check above would say nothing about waiting.
    EXPECT_FALSE(lying[1]->IsFrozen());
}

TEST(LostPackage, AFullBedInTheRiverComesToTheBankApartAndClearOfTheTruck) {
    TestGame game("AmberValley");
    ReadAllBubbles();
    game.Frames(2);
    Console::Run("Place Road 362"); // at the ford
    game.Seconds(0.5f);
    TestLoad::Pack(k_FullBed);
    for (const auto& record : GeneralCargoController::GetPackagesOnTruck())
        GeneralCargoController::DropPackage(*record, {9.5f, -0.6f, 375}, {});
    // All ten records name the same point in the water. No time passes after this, so the places
    // below are those that the restoring chose, not ones they drifted to.
    GeneralCargoController::RestoreCargoFromJson(GeneralCargoController::SnapshotCargoToJson());

    std::vector<Vec3> others;
    for (const Ref<DroppedPackageController>& package : DroppedPackagesController::GetCargo()) {
        const Vec3 place = package->GetObject().Position();
        const Vec3 fromTruck = TruckBody().GetObject().PointToLocal(place);
        // Being clear along one axis is enough: beside the truck or beyond its ends.
        EXPECT_TRUE(std::abs(fromTruck.x) > 1.3f || std::abs(fromTruck.z) > 2.6f) << ToText(fromTruck);
        EXPECT_GT(place.y, 1.7f) << "wet";
        for (const Vec3& other : others)
            EXPECT_GT(Distance(place, other), 0.8f);
        others.push_back(place);
    }
    // Without this the checks in the loop would pass for packages that were never laid down.
    EXPECT_EQ(others.size(), k_FullBed.size());
}

} // namespace
} // namespace test
