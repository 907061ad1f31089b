// Nothing of a skill or a liquid stays behind when a teleport, a refit, a new scene or a new start cuts it short.
#include "engine/physics/Joint.h"
#include "engine/render/SplineTube.h"
#include "game/cargo/CargoController.h"
#include "game/devtools/commands/TestLoad.h"
#include "game/truck/CarTeleporter.h"
#include "game/truck/skills/SnorkelSkill.h"
#include "game/truck/skills/boss/RatioBossSkill.h"
#include "game/truck/skills/boss/SlowerBossSkill.h"
#include "game/truck/skills/sticky/StickyCargoSkill.h"
#include "game/truck/skills/winch/WinchController.h"
#include "game/vehicle/ground/WheelPhysicsModifier.h"
#include "game/world/scenery/DestructableEnviro.h"
#include "tests/game/truck/skills/SkillYard.h"

namespace test {
namespace {

// The first place is the middle of the water that the fixture sets up; the second is far from both
// that water and the winch target.
constexpr Vec3 k_Pool{100, 0, 0}, k_Elsewhere{-60, 0, 80};

class InterruptedSkills : public testing::Test, protected SkillYard {
protected:
    InterruptedSkills()
        : SkillYard(R"(, {"template": "land/WinchTarget", "position": [0, 0, 16]},
              {"template": "ground/Water", "position": [100, 1.3, 0], "scale": [20, 1, 20]})") {}

    // The button is still pressed on return, so a test that wants the skill to end by itself has
    // to release it.
    void Hold(const std::string& skill, float seconds) {
        FitSkill(skill);
        controls.primarySkill = true;
        Seconds(seconds);
    }
    void Teleport(const Vec3& place) { CarTeleporter::TeleportToWithOffset(*car, place, FromEuler(0, 0, 0), false); }
};

TEST_F(InterruptedSkills, ATeleportUnhooksTheWinch) {
    Hold("SKL_Winch", 1);
    ASSERT_TRUE(Skill<WinchController>().IsPulling());

    Teleport(k_Elsewhere);
    EXPECT_FALSE(Skill<WinchController>().IsPulling());
    // Looks at each frame by itself, because a cable or a pull that comes back for a single frame
    // would be missed by one check at the end. The button is still held all the while.
    for (int frame = 0; frame < 20; ++frame) {
        Frames();
        ASSERT_FALSE(World::FindFirst<SplineTube>()->mesh);
        ASSERT_NEAR(Body().AngularVelocity().y, 0, 0.01f);
    }
    EXPECT_FALSE(Sounds().winchComponent.isActive);
    EXPECT_FALSE(StickyCargoSkill::IsHoldingCargo());
}

TEST_F(InterruptedSkills, ANewSceneAfterDeepWaterBeginsUnmuffled) {
    const auto cutoff = [&] { return *Sounds().lowerMixerGroup.Parameter("underwaterLowerFilterFrequency"); };
    FitSkill("SKL_Snorkel");
    Teleport(k_Pool);
    Seconds(1);
    // Makes sure that the water has really muffled the sound; without this the check after the
    // reload would pass for nothing.
    ASSERT_LT(cutoff(), 5000);
    Reload();
    // The mixer keeps its parameters beyond the scene unless they are reset, so the new scene must
    // put the cutoff back itself.
    EXPECT_GE(cutoff(), SoundManager::k_DryCutoff);
    EXPECT_FALSE(WheelPhysicsModifier::AreaLiquidSettings);
}

TEST_F(InterruptedSkills, UnfittingTheBigHornEndsItsPress) {
    Hold("SKL_BigHorn", 0.5f);
    ASSERT_TRUE(car->IsModdedHornPressActive);
    // The skill is taken away while its button is still down, so no release will reach it. It has
    // to end the press and silence the horn when it is unfitted.
    Fit({"SKL_Ram"});
    Seconds(1);
    EXPECT_FALSE(car->IsModdedHornPressActive);
    EXPECT_FALSE(car->BigHornChargedPressActive());
    EXPECT_FALSE(Sounds().hornComponent.IsPlaying());
}

// A teleport or refit neither cuts a timed effect short nor makes it last for ever: it runs to its
// normal end even though its skill is no longer fitted.
TEST_F(InterruptedSkills, TimedEffectsRunOutThroughATeleportAndARefit) {
    TestLoad::Pack("PKG_Coal", 4);
    for (const char* skill : {"SKL_Sticky", "SKL_Gecko"}) {
        SCOPED_TRACE(skill);
        Hold(skill, 1.5f);
        controls.primarySkill = false;
        // One joint holds each of the four packages, so the count shows that the effect has taken
        // hold before it is disturbed.
        ASSERT_EQ(World::FindAll<Joint>().size(), 4u);
        Teleport(k_Elsewhere);
        Fit({"SKL_Ram"});
        Seconds(1);
        EXPECT_TRUE(StickyCargoSkill::IsHoldingCargo());

        // The effect still holds 2.5 s after the press and must be over by 6 s. The packages stay
        // loaded then; only their joints go.
        Seconds(3.5f);
        EXPECT_FALSE(StickyCargoSkill::IsHoldingCargo());
        EXPECT_TRUE(World::FindAll<Joint>().empty());
        EXPECT_EQ(CargoController::PlayerCargo()->CurrentPackages.size(), 4u);
        EXPECT_EQ(car->StickyTiresFactor(), 0);
        EXPECT_FALSE(Sounds().stickyCargoComponent.IsPlaying());
        EXPECT_FALSE(Sounds().stickyTiresComponent.IsPlaying());
    }
}

// These skills set static values, which outlive the truck and its scene. A new start has to return
// them to neutral, or a new game would begin with the effects of the last loadout.
TEST_F(InterruptedSkills, ANewStartForgetsWhatPassiveSkillsSet) {
    for (const char* skill : {"SKL_Ram", "SKL_PayLater", "SKL_Moved", "SKL_Snorkel"}) {
        SCOPED_TRACE(skill);
        // Each round starts from a fresh load, so that a value left by the skill before can't be
        // taken for this one's.
        Reload();
        Fit({skill});
        Restart();
        EXPECT_FALSE(DestructableEnviro::IsUsingRam);
        EXPECT_EQ(SlowerBossSkill::EnemySpeedMultiplier, 1);
        EXPECT_EQ(RatioBossSkill::BossSpawnChanceMultiplier, 1);
        EXPECT_FALSE(SnorkelSkill::SnorkelIsActive);
    }
}

} // namespace
} // namespace test
