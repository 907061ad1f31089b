/*
 * Treats packages as physical bodies on a truck in a test yard and checks their mass, damage,
 * falls, rebuilding and saving. A test packs a load through TestLoad, lets Frames or Seconds run
 * the simulation, then compares the bodies from OnBed with the records from GetPackagesOnTruck and
 * with the dropped cargo. CargoLies takes the number on the bed first and the number on the ground
 * second. Expectations hold only after enough simulated time, so the waits are part of each case.
 */
#include "engine/physics/Collider.h"
#include "game/cargo/CargoCounter.h"
#include "game/cargo/dropped/ScrapSpawner.h"
#include "game/session/CommonObjectReferences.h"
#include "game/session/GameProgressController.h"
#include "game/session/StoryMode.h"
#include "game/truck/skills/sticky/StickyCargoSkill.h"
#include "tests/game/cargo/CargoChecks.h"
#include "tests/game/truck/skills/SkillYard.h"

namespace test {
namespace {

struct PackageBodies : testing::Test, SkillYard {
    PackageBodies() : SkillYard(R"(, {"template": "cargo/Systems"})") { ReadAllBubbles(); }
};

TEST_F(PackageBodies, AHeavyLoadIsLightenedAndWeighsItsOwnAgainWhenSomeHasGone) {
    // The ten gearboxes show the same rule at work: at their own 70 each they would make 700, but
    // they are given 60 each, 600 together. Seven make 490, which is light enough for each to have
    // its 70 back.
    EXPECT_EQ(CargoController::GetEffectiveCargoMass(2000), 650);
    TestLoad::Pack("PKG_Gearbox", 10);
    EXPECT_FLOAT_EQ(OnBed()[0]->Rigidbody()->Mass(), 60);
    // OnBed() is asked anew in each round, so back() is the last package still there and three
    // different ones are destroyed.
    for (int i = 0; i < 3; ++i)
        OnBed().back()->ApplyDamage(100);
    Frames();
    EXPECT_FLOAT_EQ(OnBed()[0]->Rigidbody()->Mass(), 70);
    EXPECT_TRUE(CargoLies(7, 0));
}

TEST_F(PackageBodies, AKnockHurtsOnlyIfItBeatsTheLastByTheResistance) {
    Fit({"SUS_Armchair"}); // which neither protects nor harms
    TestLoad::Pack(Names{"PKG_Ada", "PKG_Crate"});
    Seconds(1);
    // Both packages get the same knock, but only the hit points of the first, PKG_Ada, are
    // returned. The crate is looked at once, after the third round.
    const auto knockBoth = [&](float gForce) {
        for (const auto& package : OnBed())
            Knock(*package, gForce);
        Frames(2);
        return OnBed()[0]->CurrentHP();
    };
    // 405 takes 12 points. 440 straight afterwards is only 35 more than the last knock and takes
    // nothing. After a second's rest the earlier knock no longer counts, and the same 440 takes
    // 13.
    EXPECT_EQ(knockBoth(405), 88);
    EXPECT_EQ(knockBoth(440), 88);
    Seconds(1);
    EXPECT_EQ(knockBoth(440), 75);
    // The record must follow the body, since it is the record that is saved.
    EXPECT_EQ(GeneralCargoController::GetPackagesOnTruck()[0]->Health, 75);
    EXPECT_EQ(OnBed()[1]->CurrentHP(), 100);

    // In story mode even a knock of 9000 stops at one hit point, so the package is not lost.
    StoryMode::Set(true);
    EXPECT_EQ(knockBoth(9000), 1);
}

TEST_F(PackageBodies, ARebuildAtSpeedKeepsPlacesAndHitPointsAndThePictureKeepsUp) {
    TestLoad::Pack(Names{"PKG_Eggs", "PKG_Chair"});
    controls.throttle = 1;
    Seconds(8);
    // Without this guard the test could pass on a truck that hardly moves, where a picture that
    // lags behind would not show.
    ASSERT_GT(Body().Velocity().z, 12);
    // Measured in the car's own space, so that the distance the truck covers between two readings
    // drops out.
    const auto shown = [&] { return car->GetObject().PointToLocal(OnBed()[0]->GetObject().Position()); };
    for (int frame = 0; frame < 7; ++frame) { // at every phase between two steps
        const Vec3 before = shown();
        // Saving comes first, so that the rebuild puts the packages where they are now and not
        // where they were packed.
        CargoController::PlayerCargo()->SaveCurrentCargoPositions();
        CargoController::PlayerCargo()->LoadCargo();
        Frames(7);
        EXPECT_LT(Distance(shown(), before), 0.02f);
    }
    EXPECT_EQ(OnBed()[0]->CurrentHP(), 100);
    EXPECT_TRUE(CargoLies(2, 0));
}

TEST_F(PackageBodies, WhatStoodOnAPackageThatHasGoneIsSetDownUnhurt) {
    TestLoad::Pack(Names{"Scrap_1x1x1", "PKG_Eggs", "PKG_Vase"});
    const PackageList load = GeneralCargoController::GetPackagesOnTruck();
    // The records are stacked by hand, with the eggs 0.5 and the vase 1.0 above the scrap, so that
    // taking the scrap away leaves both in the air.
    load[1]->RealPosition = load[0]->RealPosition + k_Up * 0.5f;
    load[2]->RealPosition = load[0]->RealPosition + k_Up * 1.0f;
    GeneralCargoController::TryUnpackSelectedPackages(PackageList{load[0]});
    Seconds(2);
    ASSERT_TRUE(CargoLies(2, 0));
    for (const auto& package : OnBed())
        EXPECT_EQ(package->CurrentHP(), 100) << package->ID();
    // The two are still about one package height apart, so the vase has come down with the eggs
    // and stands on them.
    EXPECT_NEAR(OnBed()[1]->WorldPose().Position.y - OnBed()[0]->WorldPose().Position.y, 0.49f, 0.02f);
}

TEST_F(PackageBodies, OneThatHasJustFallenOffIsSavedWhereItIsNotWhereItLeft) {
    TestLoad::Pack("PKG_Coal", 1);
    Seconds(0.3f);
    // Kept before the throw, because OnBed() no longer lists the package once it has come off.
    const Ref<PackageIdentifier> package = OnBed()[0];
    ThrowOff(*package);
    Seconds(1.5f);
    GeneralCargoController::SaveCargo();
    // The saved place is compared with the pose of the body at the moment of saving, which by then
    // is away from the bed.
    EXPECT_LT(Distance(GameProgressController::LoadCargo()->Content.at(0)->RealPosition, package->WorldPose().Position),
              0.01f);
}

TEST_F(PackageBodies, OneThatFallsOffComesToLieWhereItIsSaved) {
    TestLoad::Pack(Names{"PKG_Chair", "PKG_Coal"});
    int losses = 0;
    // Counts the events, so that a package lying on the ground for seconds is still reported as
    // one loss.
    CargoCounter::Locate()->PackageDropped.Subscribe([&] { ++losses; });
    Seconds(0.3f);
    const Ref<PackageIdentifier> chair = OnBed()[0];
    ThrowOff(*chair);
    Seconds(5);
    EXPECT_EQ(losses, 1);
    ASSERT_TRUE(CargoLies(1, 1));
    // Once it has come to rest the package gives up its rigid body and its colliders turn into
    // triggers, so nothing bumps into it any more.
    EXPECT_FALSE(chair->Rigidbody());
    for (const auto& collider : chair->GetObject().GetAll<Collider>())
        EXPECT_TRUE(collider->IsTrigger());

    const Vec3 place = chair->GetObject().Position();
    // Rebuilding the load on the bed must leave what lies on the ground alone: the same object has
    // to live on, not a new one in its place.
    CargoController::PlayerCargo()->LoadCargo();
    EXPECT_TRUE(chair && !chair->IsDestroyed());
    GeneralCargoController::SaveCargo();
    Reload();
    ASSERT_TRUE(CargoLies(1, 1));
    EXPECT_LT(Distance(DroppedPackagesController::GetCargo()[0]->GetObject().Position(), place), 0.01f);

    TestLoad::Pack(Names{}); // as restarting a job does
    Frames();
    EXPECT_TRUE(CargoLies(0, 0));
}

TEST_F(PackageBodies, TheStickyBedFetchesBackWhatHasJustFallenAndNothingOlder) {
    FitSkill("SKL_Sticky");
    TestLoad::Pack(Names{"PKG_Eggs", "PKG_Coal"});
    Seconds(0.5f);
    // The coal falls two seconds before the eggs. That gap is what makes it too old to be fetched
    // back.
    ThrowOff(*OnBed()[1]);
    Seconds(2);
    ThrowOff(*OnBed()[0]);
    ASSERT_TRUE(RunUntil([] { return OnBed().empty(); }));
    // Dropped cargo is listed in the order it fell, so index 1 is the eggs. Their health is read
    // just before the tap, because fetching must neither mend nor hurt them.
    const int health = DroppedPackagesController::GetCargo()[1]->CurrentHealth();
    Tap();
    Seconds(8);
    ASSERT_TRUE(CargoLies(1, 1));
    EXPECT_EQ(OnBed()[0]->ID(), "PKG_Eggs");
    EXPECT_EQ(OnBed()[0]->CurrentHP(), health);
    EXPECT_TRUE(OnBed()[0]->Overlaps(CargoController::PlayerCargo()->FindTrunkVolume()));
}

TEST_F(PackageBodies, WhatASmallerBedCannotHoldIsPutDownBehindTheTruckOnce) {
    Fit({"BED_Big"});
    TestLoad::Pack("PKG_Coal", 14);
    // The first four records keep their places and the other ten are moved to x = 9, far outside
    // any place on the small bed.
    for (const auto& record : GeneralCargoController::GetPackagesOnTruck() | std::views::drop(4))
        record->RealPosition.x = 9;
    GeneralCargoController::SaveCargo();
    Fit({"BED_Small"});
    Reload();
    ASSERT_TRUE(CargoLies(4, 10));
    EXPECT_EQ(log.Take("spawned outside the trunk volume"), 10);
    const auto spot = [](int index) {
        return DroppedPackagesController::GetCargo()[size_t(index)]->GetObject().Position();
    };
    // The spots are steps of 0.6 apart: the fifth lies one step to the side of the first, the
    // tenth two steps to the other side and two along z.
    EXPECT_NEAR(spot(0).z, -4.25f, 0.01f);
    EXPECT_LT(Distance(spot(4) - spot(0), Vec3(0.6f, 0, 0)), 0.01f);
    EXPECT_LT(Distance(spot(9) - spot(0), Vec3(-1.2f, 0, 1.2f)), 0.01f);
}

TEST_F(PackageBodies, WhatCanBeReadOfADamagedRecordRides) {
    TestLoad::Pack(Names{"PKG_Crate", "PKG_Eggs", "PKG_Coal"});
    OnBed()[1]->ApplyDamage(30);
    const std::string whole = GeneralCargoController::SnapshotCargoToJson();
    // Finds the key after the eggs' id and swaps what stands between it and the next comma or
    // brace. It works on a copy, so each case starts from the whole text.
    const auto replaced = [&](std::string_view after, std::string_view text) { // the eggs' number there
        const size_t start = whole.find(after, whole.find("PKG_Eggs")) + after.size();
        return std::string(whole).replace(start, whole.find_first_of(",}", start) - start, text);
    };
    // Each case pairs a damaged text with the number of packages that must still ride. The coal is
    // the last record: cut off within its RealPosition it still rides, but cut off before its
    // Health it is left out, as is a kind the game does not know.
    const struct {
        std::string text;
        size_t riding;
    } cases[] = {
        {whole.substr(0, whole.size() - 1), 3},
        {whole.substr(0, whole.rfind("RealPosition") + 18), 3},
        {whole.substr(0, whole.rfind("RealPosition")) + "\":[" + ReplaceAll(std::string(300'000, ' '), " ", "0,"), 3},
        {whole.substr(0, whole.rfind("Health")), 2},
        {replaced(R"("RealPosition":{"x":)", "NaN"), 3},
        {replaced(R"("RealPosition":{"x":)", R"("left")"), 3},
        {replaced(R"("RealRotation":{"x":)", "1e30"), 3},
        {replaced(R"("BaseLocation":{"x":)", "2147483647"), 3},
        {std::string(whole).replace(whole.find("PKG_Coal"), 8, "PKG_Moon"), 2},
    };
    for (const auto& [text, riding] : cases) {
        SCOPED_TRACE(text);
        log.Take("");
        GameProgressController::SaveCargo(text);
        Reload();
        Seconds(1);
        EXPECT_GT(log.Take("[CARGO]"), 0);
        ASSERT_EQ(OnBed().size(), riding);
        // The eggs had 100 - 30 = 70 points, and must keep them whichever part of the text is
        // damaged.
        EXPECT_EQ(OnBed()[1]->CurrentHP(), 70);
        for (const auto& package : OnBed())
            EXPECT_TRUE(package->Overlaps(CargoController::PlayerCargo()->FindTrunkVolume()));
        log.TakeErrors();
    }
}

TEST_F(PackageBodies, AHiddenScrapPileShowsOnlyToTheDetectorAndThenForGood) {
    const auto pile = Spawn(R"({"template": "cargo/ScrapPile", "position": [5, 0, 0],
        "components": {"ScrapSpawner": {"m_RequireDetectorToReveal": true}}})")
                          ->Get<ScrapSpawner>();
    Seconds(0.2f);
    EXPECT_FALSE(pile->IsRevealed());
    // The second skill replaces the detector, and the pile must stay revealed without it.
    for (const char* skill : {"SKL_Finder", "SKL_Ram"}) {
        FitSkill(skill);
        Seconds(0.2f);
        EXPECT_TRUE(pile->IsRevealed()) << skill;
    }
}

// This one builds its own game instead of using the fixture, because the scene needs a
// GameplaySetup with the flag switched on.
TEST(PackageLoss, EndsTheRunOnceWhereTheGameIsSetUpSo) {
    TestGame game;
    game.LoadScene(R"([{"template": "SceneSystems", "children": [
            {"name": "GameplaySetup", "components": {"GameplaySetup": {"m_KillPlayerAfterPackageLost": true}}}]},
        {"template": "Truck"}, {"components": {"BoxCollider": {"center": [0, -1, 0], "size": [99, 2, 99]}}},
        {"components": {"CommonObjectReferences": {}}}])");
    game.Frames(2);
    TestLoad::Pack("PKG_Coal", 2);
    game.Seconds(0.3f);
    for (const auto& package : OnBed())
        ThrowOff(*package);
    // Both packages are off by now, yet only one restart is announced. The kill is not pending at
    // that moment but follows within another 0.6 seconds.
    game.Seconds(0.55f);
    EXPECT_EQ(game.log.Take("Package lost. Restarting"), 1);
    EXPECT_FALSE(CommonObjectReferences::IsKillPending());
    EXPECT_TRUE(game.RunUntil(&CommonObjectReferences::IsKillPending, 0.6f));
    EXPECT_TRUE(GeneralCargoController::GetAllDroppedPackages().empty());
}

} // namespace
} // namespace test
