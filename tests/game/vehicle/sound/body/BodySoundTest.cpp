/*
 * Sets the brakes, lights and steering of a truck by hand and checks which body sounds start, and
 * when they must stay silent. Each test builds its own track, so the state that a component
 * remembers lasts through the steps of one test only, and the order of those steps matters.
 */
#include "game/vehicle/Brakes.h"
#include "game/vehicle/effects/EffectManager.h"
#include "game/vehicle/sound/NPCInteractionComponent.h"
#include "tests/game/vehicle/sound/SoundTrack.h"

namespace test {
namespace {

TEST(BodySound, TheHandbrakeRatchetsOnceForEachPull) {
    SoundTrack track;
    HandbrakeComponent& handbrake = track.hub.handbrakeComponent;
    const struct {
        float pull;
        bool locked, sounds;
    } steps[] = {{0.5f, false, true}, {1, true, false},  {0.02f, false, false}, {1, false, false},
                 {0, true, false},    {0, false, false}, {0, true, true}};
    // The steps share one component that remembers the pull. Easing off to 0.02 does not count as
    // a release, so the fourth step is silent; a pull of 0 without the lock does, so the lock
    // alone sounds in the last.
    for (const auto& step : steps) {
        handbrake.Stop();
        track.vehicle->brakes->handbrakeValue = step.pull;
        handbrake.HandbrakeCheck(step.locked);
        EXPECT_EQ(handbrake.IsPlaying(), step.sounds) << &step - steps;
    }
}

TEST(BodySound, TheBrakesHissAtMostEveryFourSeconds) {
    SoundTrack track;
    track.Engine().FlyingStart();
    // A release that comes too early does not restart the wait: 3.0 s after the first hiss is
    // silent, and 1.1 s later, at 4.1 s, it hisses again.
    for (const auto& [wait, hisses] : {std::pair{4.1f, true}, {3.0f, false}, {1.1f, true}}) {
        track.Seconds(wait);
        track.vehicle->brakes->onBrakesDeactivate.Raise();
        EXPECT_EQ(track.hub.airBrakeComponent.IsPlaying(), hisses) << wait;
    }
}

TEST(BodySound, LightsClickWhenTheyAreSwitched) {
    SoundTrack track;
    LightsMananger& lights = track.vehicle->effectsManager->lightsManager;
    track.Seconds(0.2f);
    EXPECT_FALSE(track.hub.blinkerComponent.IsPlaying() || track.hub.headlightComponent.IsPlaying());
    lights.rightBlinkers.TurnOn();
    EXPECT_EQ(Playing(track.hub.blinkerComponent), "BlinkerOn");
    lights.rightBlinkers.TurnOff();
    EXPECT_EQ(Playing(track.hub.blinkerComponent), "BlinkerOff");
    lights.lowBeamLights.Toggle();
    EXPECT_TRUE(track.hub.headlightComponent.IsPlaying());
}

TEST(BodySound, OnlyAHardWeaveHasAnAftermath) {
    SoundTrack track;
    NPCInteractionComponent& watcher = *track.vehicle->npcInteraction;
    int aftermaths = 0;
    watcher.GForceAftermath.Subscribe([&] { ++aftermaths; });
    const auto weave = [&](float degrees, float speed) {
        track.body->SetVelocity(speed * k_Forward);
        for (const float angle : {degrees, 6.0f, 0.0f, 0.0f}) {
            track.WheelAt(0).SetSteerAngle(angle);
            watcher.VC_Update();
        }
        // Zeroing the count here lets each weave report only its own aftermaths.
        return std::exchange(aftermaths, 0);
    };
    EXPECT_EQ(weave(29, 10), 0);
    EXPECT_TRUE(track.hub.squeakComponent.IsPlaying());
    EXPECT_EQ(weave(40, 5), 0);
    EXPECT_EQ(weave(-30, 6), 1);
}

} // namespace
} // namespace test
