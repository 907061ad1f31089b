/*
 * Checks that a hold ties the packages on the truck's bed with joints and unties them when it
 * ends. The fixture packs eight packages and lets them settle; the tests then start holds through
 * a fitted skill, on behalf of another skill, by direct calls or by a save zone. A hold is seen by
 * counting joints. A package's place is measured in the truck's own frame, so that driving doesn't
 * count as slipping.
 */
#include "engine/physics/Joint.h"
#include "game/cargo/CargoController.h"
#include "game/cargo/PackageIdentifier.h"
#include "game/devtools/commands/TestLoad.h"
#include "game/truck/skills/sticky/StickyCargoSkill.h"
#include "tests/game/truck/skills/SkillYard.h"

namespace test {
namespace {

class StickyCargo : public testing::Test, public SkillYard {
protected:
    StickyCargo() {
        TestLoad::Pack("PKG_Coal", 8);
        Seconds(0.3f);
    }
    // Counts packages that carry a Joint, whoever added it, so one with a joint of its own counts
    // even when no hold runs.
    int Tied() const {
        return int(std::ranges::count_if(cargo.CurrentPackages,
                                         [](auto package) { return bool(package->template Get<Joint>()); }));
    }
    Vec3 OnTruck(const PackageIdentifier& package) const {
        return Inverse(Body().Rotation()) * (package.Rigidbody()->Position() - Body().Position());
    }

    CargoController& cargo = *CargoController::PlayerCargo();
    StickyCargoSkill& sticky = Skill<StickyCargoSkill>();
};

TEST_F(StickyCargo, KeepsAStackThroughABoostThoughItIsNotFitted) {
    const PackageIdentifier& top = *cargo.CurrentPackages.back();
    const Vec3 place = OnTruck(top);
    FitSkill("SKL_Boost");
    Tap();
    Seconds(1.5f);
    EXPECT_GT(Body().Velocity().z, 3);
    EXPECT_EQ(Tied(), 8);
    EXPECT_FALSE(Sounds().stickyCargoComponent.IsPlaying());
    Seconds(1);
    EXPECT_EQ(Tied(), 0);
    EXPECT_LT(Distance(OnTruck(top), place), 0.15f);
    EXPECT_TRUE(top.Rigidbody()->Interpolates());
}

TEST_F(StickyCargo, LetsGoWithTheLastHoldAndLeavesOthersJointsAlone) {
    cargo.CurrentPackages[0]->GetObject().Add<Joint>();
    FitSkill("SKL_Sticky");
    Tap();
    sticky.AddStickyCargoForExternalSkill(2);
    Seconds(4.5f);
    EXPECT_EQ(Tied(), 8);
    EXPECT_TRUE(Sounds().stickyCargoComponent.IsPlaying());

    Seconds(1.5f);
    // The joint left over is the one the test put on the first package; the end of a hold must not
    // remove joints it did not make.
    EXPECT_EQ(Tied(), 1);
    EXPECT_FALSE(StickyCargoSkill::IsHoldingCargo());
    EXPECT_FALSE(Sounds().stickyCargoComponent.IsPlaying());
}

TEST_F(StickyCargo, TiesACargoThatIsRebuiltDuringAHoldAndForgetsTheHoldWithItsScene) {
    sticky.EndHiddenStickyCargo(); // one too many is harmless
    sticky.StartHiddenStickyCargo();
    TestLoad::Pack("PKG_Coal", 3);
    EXPECT_EQ(Tied(), 3);
    Reload();
    EXPECT_FALSE(StickyCargoSkill::IsHoldingCargo());
}

TEST_F(StickyCargo, FliesAFallenPackageOntoTheMovingBedAndLandsItIfTheHoldEndsEarly) {
    const Vec3 end(0.25f, 1.63f, -1.18f);
    for (const float hold : {3.0f, 0.4f}) {
        TestLoad::Pack("PKG_Coal", 9);
        const Ref<PackageIdentifier> fallen = cargo.CurrentPackages.back();
        Body().SetVelocity(k_Forward * 5.0f);
        sticky.StartHiddenStickyCargo();
        sticky.ReturnFromOutside(fallen, {{.Position = {4, 0, -6}}, {.Position = {2, 3, -3}}, {.Position = end}});
        Seconds(0.2f);
        EXPECT_FALSE(fallen->Rigidbody()->DetectsCollisions());
        EXPECT_GT(Distance(OnTruck(*fallen), end), 1);

        Seconds(hold - 0.2f);
        // The 3 second pass outlasts the flight and finds the package tied. The 0.4 second pass
        // stops before that, so the end of the hold itself has to put the package in its place and
        // turn its collisions back on.
        EXPECT_EQ(bool(fallen->Get<Joint>()), hold > 1);
        sticky.EndHiddenStickyCargo();
        EXPECT_LT(Distance(OnTruck(*fallen), end), 0.2f);
        EXPECT_TRUE(fallen->Rigidbody()->DetectsCollisions());
        EXPECT_FALSE(fallen->IsReturningToTrunk);
    }
}

TEST_F(StickyCargo, IsHeldInASaveZoneUntilTheTruckIsTeleportedOut) {
    Spawn(R"({"template": "land/SaveZone", "scale": [10, 1, 10]})");
    Seconds(1.2f);
    EXPECT_EQ(Tied(), 8);
    // The teleport skips the way out, so the hold has to end without the truck driving over the
    // zone's edge.
    car->TeleportTo({40, 0.07f, 0}, Quat(1, 0, 0, 0));
    Seconds(0.1f);
    EXPECT_EQ(Tied(), 0);
    EXPECT_FALSE(StickyCargoSkill::IsHoldingCargo());
}

} // namespace
} // namespace test
