/*
 * Checks the sounds of a truck in water and mud by calling the liquid components directly, with no
 * liquid in the scene. PlayMovement and StopMovement count wheels in and out, while SetDepth
 * chooses the loop that plays as long as a wheel is in. Splashes and swirls depend on the truck's
 * motion as well, so those tests also set its speed or steering.
 */
#include "tests/game/vehicle/sound/SoundTrack.h"

namespace test {
namespace {

using enum WaterSurfaceType;

TEST(LiquidSound, TheLoopFollowsLiquidAndDepthAndEndsWithTheLastWheel) {
    SoundTrack track;
    LiquidSplashesComponent& liquid = track.hub.liquidSplashesComponent;
    const auto loopAt = [&](float depth) {
        liquid.SetDepth(depth);
        track.Frames();
        return Playing(liquid);
    };
    EXPECT_EQ(loopAt(0.5f), "");
    loopAt(-0.5f);
    // Five calls here and one for mud below make six, but four stops must end the loop, so the
    // count may not rise above four.
    for (int wheel = 0; wheel < 5; ++wheel)
        liquid.PlayMovement(Water);
    EXPECT_EQ(loopAt(-0.3f), "WadeShallow");
    // The deep range includes its lower bound: 0.3 is deep and 0.29 is still medium.
    EXPECT_EQ(loopAt(0.3f), "WadeDeep");
    EXPECT_EQ(loopAt(0.29f), "WadeMedium");
    liquid.PlayMovement(Mud);
    EXPECT_EQ(loopAt(-0.2f), "WadeMudShallow");

    liquid.SetDepth(-0.4f);
    for (int wheel = 0; wheel < 4; ++wheel) {
        // Checked before each stop, so the level must hold while even one wheel is left in.
        EXPECT_EQ(liquid.depthLevel, LiquidSplashesComponent::k_Shallow);
        liquid.StopMovement();
    }
    track.Seconds(0.4f);
    EXPECT_EQ(Playing(liquid), "");
    EXPECT_EQ(liquid.depthLevel, LiquidSplashesComponent::k_Dry);
}

TEST(LiquidSound, EachWheelCountsOnceUntilAForcedExitClearsEverything) {
    SoundTrack track;
    LiquidSplashesComponent& liquid = track.hub.liquidSplashesComponent;
    liquid.PlayMovement(Water);
    liquid.AverageWheelsLevel(&track.WheelAt(0).GetObject(), 0.1f);
    liquid.AverageWheelsLevel(&track.WheelAt(1).GetObject(), 0.4f);
    // The new level of a wheel replaces its old one: (0.6 + 0.4) / 2 = 0.5. Counting the first
    // wheel twice would give about 0.37.
    EXPECT_FLOAT_EQ(liquid.AverageWheelsLevel(&track.WheelAt(0).GetObject(), 0.6f), 0.5f);
    track.hub.snorkelComponent.PlaySnorkel();
    track.hub.SetUnderwaterFilters(300, 100);

    liquid.ForceExit();
    track.Seconds(0.4f);
    EXPECT_FALSE(liquid.IsPlaying() || track.hub.snorkelComponent.IsPlaying());
    EXPECT_EQ(track.hub.mixer->Parameter("underwaterUpperFilterFrequency"), 18230);
    EXPECT_EQ(track.hub.mixer->Parameter("underwaterLowerFilterFrequency"), 18230);
    // The result is 0.2 only if the levels of the first two wheels are forgotten; with them it
    // would be 0.4.
    EXPECT_FLOAT_EQ(liquid.AverageWheelsLevel(&track.WheelAt(2).GetObject(), 0.2f), 0.2f);
}

TEST(LiquidSound, SpeedAndDepthChooseTheSplash) {
    SoundTrack track;
    AuxLiquidSplashesComponent& splashes = track.hub.auxLiquidSplashesComponent;
    const struct {
        WaterSurfaceType type;
        float speed, depth;
        const char* clip;
    } cases[] = {{Water, 3.9f, 1, nullptr},
                 {Water, 7.9f, 1, "SplashSmall"},
                 {Water, 8, 0.7f, "SplashBig"},
                 {Water, 8, 1, "SplashGiant"},
                 {Mud, 9, 1, "MudSplashBig"}};
    for (const auto& it : cases) {
        track.body->SetVelocity(it.speed * k_Forward);
        splashes.PlaySplash(it.type, it.depth);
        // The speed matters only at the moment of the splash. The truck is stopped again so that
        // it stays put while the clip is timed.
        track.body->SetVelocity({});
        // One-shots are told apart by their lengths.
        const float start = Clock::RealTime();
        track.RunUntil([&] { return !splashes.IsPlaying(); });
        EXPECT_NEAR(Clock::RealTime() - start, it.clip ? Clip(it.clip)->Length() : 0, 0.05f) << it.speed;
    }
}

TEST(LiquidSound, WeavingSwirlsInWaterButNotInMud) {
    for (const WaterSurfaceType type : {Water, Mud}) {
        SoundTrack track;
        track.AccelerateTo(25);
        track.hub.liquidSplashesComponent.PlayMovement(type);
        track.Controls().steering = 1;
        track.Seconds(0.5f);
        EXPECT_EQ(Playing(track.hub.liquidTurnComponent), type == Water ? "SwirlSlight" : "");
        track.Controls().steering = 0;
        track.Seconds(1.2f);
        EXPECT_FALSE(track.hub.liquidTurnComponent.IsPlaying());
    }
}

} // namespace
} // namespace test
