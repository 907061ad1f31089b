/*
 * Checks the engine, starter and gearbox sounds while the truck really runs. Some tests ask a
 * component for the name of its clip, over time through Sequence; others measure the pitch and
 * level of the sound that Hear returns. The engine is either given its speed directly or started
 * through the throttle, so that both the steady layers and the changes between clips are covered.
 */
#include "tests/game/vehicle/sound/SoundTrack.h"

namespace test {
namespace {

// The clips that a sound plays over some time, each run of one named once.
std::vector<std::string> Sequence(SoundTrack& track, const SoundComponent& sound, float seconds) {
    std::vector<std::string> names;
    track.RunUntil(
        [&] {
            // Silence is skipped and does not end a run, so a clip that stops and starts again
            // counts once, whereas A, B, A is kept as three names.
            if (const std::string name = Playing(sound); !name.empty() && (names.empty() || names.back() != name))
                names.push_back(name);
            // The condition never holds, so it serves as a probe that runs for the whole time.
            return false;
        },
        seconds);
    return names;
}

TEST(DrivetrainSound, TheEngineFiresAtItsTrueRateWithoutHolesBetweenItsLayers) {
    SoundTrack track;
    track.Gearbox().transmissionType = TransmissionShiftType::Manual;
    track.Engine().inertia = 1e6f; // it keeps whatever speed it is given
    track.Engine().FlyingStart();

    float lastLevel = 0;
    for (float rpm = 900; rpm <= 4700; rpm += 190) {
        track.Engine().outputAngularVelocity = rpm * k_RpmToRadiansPerSecond;
        // The layers get time to settle on the new speed before the sample is taken.
        track.Seconds(0.6f);
        const Heard heard = Hear(track, 0.4f);
        // Two firings a turn: 900 rpm is 15 turns a second and so 30 Hz. The strongest tone is
        // then sought from 24 to 36 Hz and must lie within 4% of 30.
        const float firing = rpm / 30;
        EXPECT_NEAR(heard.StrongestHertz(0.8f * firing, 1.2f * firing) / firing, 1, 0.04f) << rpm;
        // A hole between two layers would show as a sudden drop, so each step must keep more than
        // 55% of the level before it. The first step has nothing to compare with and only has to
        // pass 0.02.
        EXPECT_GT(heard.Level(), std::max(0.55f * lastLevel, 0.02f)) << rpm;
        lastLevel = heard.Level();
    }
}

TEST(DrivetrainSound, TheEngineWobblesAtItsLimiter) {
    SoundTrack track;
    track.Gearbox().transmissionType = TransmissionShiftType::Manual;
    track.Engine().FlyingStart();
    track.Controls().throttle = 1;
    track.Seconds(2);
    EXPECT_GT(track.hub.engineRunning5Component.maxEngineRandomnessTime, 0);
}

TEST(DrivetrainSound, TheStarterCranksUntilTheEngineCatches) {
    SoundTrack track;
    track.Engine().starterDelay = 1;
    track.Controls().throttle = 1;
    EXPECT_THAT(Sequence(track, track.hub.engineStartStopComponent, 1.6f),
                testing::ElementsAre("StarterStart", "StarterLoop", "EngineStart"));
    EXPECT_EQ(Playing(track.hub.engineAuxStartStopComponent), "");

    track.Controls().throttle = 0;
    track.Seconds(2);
    // The start clip must have ended by now, or it would come first in the next sequence.
    EXPECT_EQ(Playing(track.hub.engineStartStopComponent), "");
    track.Engine().StopEngine();
    EXPECT_THAT(Sequence(track, track.hub.engineStartStopComponent, 2), testing::ElementsAre("EngineStop"));
    EXPECT_FALSE(track.hub.engineFanComponent.IsPlaying());
    EXPECT_EQ(track.hub.engineRunning1Component.Volume(), 0);
}

TEST(DrivetrainSound, AnAttemptThatIsGivenUpRunsDown) {
    SoundTrack track;
    track.Engine().starterDelay = 1;
    track.Controls().throttle = 1;
    track.Seconds(0.2f);
    // Letting go after 0.2 s of a delay of 1 s ends the attempt before the engine catches. The
    // failure is heard on the auxiliary component, which stays silent in a start that succeeds.
    track.Controls().throttle = 0;
    EXPECT_THAT(Sequence(track, track.hub.engineAuxStartStopComponent, 0.6f), testing::Contains("StarterFail"));
    EXPECT_EQ(Playing(track.hub.engineStartStopComponent), "");
}

TEST(DrivetrainSound, TheEngineIsHeardAfterATeleport) {
    SoundTrack track;
    track.Engine().FlyingStart();
    track.Seconds(0.5f);
    track.truck->SetActive(false);
    EXPECT_EQ(Hear(track).Peak(), 0);
    // The engine is started while the truck is still inactive, so on activation the sounds have to
    // follow an engine that already runs.
    track.Engine().FlyingStart();
    track.truck->SetActive(true);
    track.Seconds(0.5f);
    EXPECT_EQ(Playing(track.hub.engineRunning1Component), "EngineIdle");
    EXPECT_EQ(Playing(track.hub.engineFanComponent), "EngineFan");
    EXPECT_GT(Hear(track).Level(), 0.02f);
}

TEST(DrivetrainSound, GearsClunkAndWhineAndReversingBeeps) {
    SoundTrack track;
    EXPECT_FALSE(track.hub.transmissionWhineComponent.IsPlaying());
    track.AccelerateTo(10);
    track.Controls().throttle = 1;
    // Comparing with the gear at this moment keeps the test free of which gear the truck reaches
    // while it accelerates.
    const int gear = track.Gearbox().Gear();
    ASSERT_TRUE(track.RunUntil([&] { return track.Gearbox().Gear() > gear; }));
    EXPECT_TRUE(track.hub.gearChangeComponent.IsPlaying());
    EXPECT_TRUE(track.hub.transmissionWhineComponent.IsPlaying());
    EXPECT_FALSE(track.hub.reverseBeepComponent.IsPlaying());

    track.Controls().throttle = 0;
    track.Controls().brakes = 1;
    // Holding the brake first stops the truck and then selects reverse, so the beep comes with a
    // gear below zero.
    EXPECT_TRUE(track.RunUntil([&] { return track.hub.reverseBeepComponent.IsPlaying(); }));
    EXPECT_LT(track.Gearbox().Gear(), 0);
}

} // namespace
} // namespace test
