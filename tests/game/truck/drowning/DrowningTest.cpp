/*
 * Spawns water at a chosen height around a parked or driving truck and checks when the truck is
 * killed, and how the sound filters and the wheels' liquid settings follow. Flood supplies the
 * water, DrownsWithin lets simulated time pass until a kill is pending, and Height reads how far
 * the drowning has got. The tests then move the water or the truck and look for leftovers, above
 * all in WheelPhysicsModifier::AreaLiquidSettings, which is static and so shared by all liquids.
 */
#include "engine/sound/SoundMixer.h"
#include "game/session/CommonObjectReferences.h"
#include "game/truck/drowning/DrowningController.h"
#include "game/vehicle/ground/WheelPhysicsModifier.h"
#include "tests/game/truck/skills/SkillYard.h"

namespace test {
namespace {

// The ordinary intake is 1.07 m above the ground, the snorkel's 2.07.
class Drowning : public testing::Test, public SkillYard {
protected:
    Drowning() : SkillYard(R"(, {"components": {"CommonObjectReferences": {}}})") {}

    // The depth is the y position of the water. Braces that belong to the JSON are doubled because
    // Format takes a single pair as a placeholder.
    Ref<Object> Flood(float depth) {
        return Spawn(
            Format(R"({{"template": "ground/Water", "position": [0, {}, 0], "scale": [200, 1, 200]}})", depth));
    }
    // The vertical scale of this child grows as drowning goes on: the tests read 0.05 at rest and
    // about 0.2 after three seconds of standing in deep water.
    static float Height(const Object& water) { return water.FindChild("Drowning/Volume")->LocalScale().y; }
    bool DrownsWithin(float seconds) { return RunUntil(&CommonObjectReferences::IsKillPending, seconds); }
};

TEST_F(Drowning, ComesToATruckThatStandsInDeepWaterButNotToOneThatDrives) {
    const Ref<Object> water = Flood(0.8f);
    controls.throttle = 1;
    EXPECT_FALSE(DrownsWithin(10));
    EXPECT_FLOAT_EQ(Height(*water), 0.05f);
    // The ordinary intake at 1.07 less the water at 0.8 leaves 0.27; the tolerance allows for the
    // moving suspension.
    EXPECT_NEAR(car->IntakeDistanceToWater(), 0.27f, 0.08f);

    controls.throttle = 0;
    car->SetFreezeState(true);
    // No kill in the first 3 s but one in the next 3.5 s puts the limit between 3 and 6.5 s after
    // the stop.
    EXPECT_FALSE(DrownsWithin(3));
    EXPECT_NEAR(Height(*water), 0.2f, 0.01f);
    EXPECT_TRUE(DrownsWithin(3.5f));
}

TEST_F(Drowning, IsHeldOffByTheWinch) {
    Spawn(R"({"template": "land/WinchTarget", "position": [0, 0, 15]})");
    FitSkill("SKL_Winch");
    car->SetFreezeState(true);
    controls.primarySkill = true;
    // The water starts below the ground so that the winch can take hold first; it then rises to
    // 1.3, above the intake at 1.07.
    const Ref<Object> water = Flood(-2);
    Seconds(0.2f);
    water->SetPosition({0, 1.3f, 0});
    EXPECT_FALSE(DrownsWithin(3));
    EXPECT_FLOAT_EQ(Height(*water), 0.05f);
}

TEST_F(Drowning, MufflesASnorkellingTruckAndResetsWhenItIsOut) {
    const auto upperCutoff = [&] { return *Sounds().upperMixerGroup.Parameter("underwaterUpperFilterFrequency"); };
    FitSkill("SKL_Snorkel");
    const Ref<Object> water = Flood(1.3f);
    // The snorkel's 2.07 clears the surface at 1.3, so nine seconds do no harm here, though the
    // ordinary intake would be under water.
    EXPECT_FALSE(DrownsWithin(9));
    EXPECT_NEAR(car->IntakeNormalizedWaterIndicator(), 0.6f, 0.02f);
    EXPECT_TRUE(Sounds().snorkelComponent.IsPlaying());
    EXPECT_NEAR(upperCutoff(), 3100, 300);

    car->TeleportTo({150, 0.07f, 0}, Quat(1, 0, 0, 0));
    Seconds(1.5f);
    EXPECT_FLOAT_EQ(Height(*water), 0.05f);
    EXPECT_FALSE(WheelPhysicsModifier::AreaLiquidSettings);
    EXPECT_EQ(car->IntakeDistanceToWater(), 20);
    EXPECT_EQ(car->IntakeNormalizedWaterIndicator(), 0);
    EXPECT_FALSE(Sounds().snorkelComponent.IsPlaying());
    EXPECT_EQ(upperCutoff(), SoundManager::k_DryCutoff);
}

TEST_F(Drowning, KeepsTheCutoffANumberForAWheelThatIsShallowerThanTheRest) {
    const Ref<Object> water = Flood(0.95f);
    Seconds(1);
    // The handler is called directly with 0.2 for one wheel while the truck stands in 0.95 of
    // water. A NaN cutoff would fail the equality below, since NaN equals nothing.
    water->FindInChildren<DrowningController>()->OnWheelBelowSurface(*car->GetObject().FindChild("RearLeft"), 0.2f);
    EXPECT_EQ(Sounds().upperMixerGroup.Parameter("underwaterUpperFilterFrequency"), SoundManager::k_DryCutoff);
}

TEST_F(Drowning, TheLiquidThatWasLeftDoesNotResetTheNextOne) {
    const Ref<Object> first = Flood(0.4f);
    Seconds(0.2f);
    first->SetPosition({500, 0.4f, 0});
    const Ref<Object> second = Flood(0.4f);
    Seconds(0.1f);
    // By now the shared pointer belongs to the second water. Switching the first one off may clear
    // only its own registration, or the truck would lose the liquid it stands in.
    first->FindInChildren<DrowningController>()->SetEnabled(false);
    EXPECT_EQ(WheelPhysicsModifier::AreaLiquidSettings, second->FindInChildren<WheelPhysicsModifier>());
}

} // namespace
} // namespace test
