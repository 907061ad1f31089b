/*
 * Checks the sound manager of a vehicle and the components it holds: which of them get a source,
 * what is reported when something is lacking, how fades end, and how sounds placed in the world
 * are muffled and removed. Settings go in as JSON for the manager, and the tests then call the
 * components through track.hub or drive the truck. Fades and filters run over time, so frames have
 * to pass between a call and its check.
 */
#include "engine/scene/Validation.h"
#include "engine/sound/SoundLowPass.h"
#include "game/vehicle/sound/LowPassImpactFilterController.h"
#include "tests/game/vehicle/sound/SoundTrack.h"

namespace test {
namespace {

using testing::HasSubstr;

TEST(SoundHub, OnlySoundsThatAreMeantAndHaveClipsGetASource) {
    SoundTrack track(R"("surfaceNoisePerWheel": false, "keysComponent": {"active": false},
        "winchComponent": {"clips": []}, "chargeComponent": {"clips": ["Sound/Horn"]})");
    SoundManager& hub = track.hub;
    EXPECT_EQ(hub.Components().size(), 61u);
    for (const SoundComponent* silent : std::initializer_list<SoundComponent*>{
             &hub.keysComponent, &hub.winchComponent, &hub.chargeComponent, &hub.wheelSkidComponent2,
             &hub.wheelTireNoiseComponent2, &hub.auxWheelTireNoiseComponent4})
        EXPECT_FALSE(silent->source) << silent->Type()->Name();
    // Sources are grouped under named objects and routed to a mixer group, so both names are
    // checked on one component that does get a source.
    EXPECT_EQ(hub.exhaustPopComponent.source->Name(), "ExhaustAudioSources");
    EXPECT_EQ(hub.exhaustPopComponent.source->bus.name, "Engine");
    EXPECT_TRUE(hub.wheelTireNoiseComponent1.source);

    // A component without a source has to ignore the call and not mark itself as active.
    hub.winchComponent.PlayWinch();
    EXPECT_FALSE(hub.winchComponent.isActive);
}

TEST(SoundHub, ItIsHarmlessBeforeTheVehicleHasStarted) {
    TestGame game;
    // No frame has passed since the spawn, so the calls below reach components that haven't been
    // set up yet.
    SoundManager& hub = *game.Spawn(R"({"template": "vehicle/Pickup"})")->Get<VehicleController>()->soundManager;
    hub.hornComponent.PlayHorn();
    hub.nitroComponent.PlayNitro();
    hub.squeakComponent.PlayCarBodySqueakSound();
    hub.handbrakeComponent.HandbrakeCheck(true);
    hub.auxLiquidSplashesComponent.PlaySplash(WaterSurfaceType::Water, 1);
    hub.liquidSplashesComponent.PlayMovement(WaterSurfaceType::Mud);
    // The wheel is counted even though no sound can play yet, so that the matching exit finds a
    // consistent count.
    EXPECT_EQ(hub.liquidSplashesComponent.wetWheels, 1);
    hub.liquidSplashesComponent.ForceExit();
}

TEST(SoundHub, WhatItLacksIsNamedOnceAndTheRestSounds) {
    SoundTrack track(R"("auxMixerGroup": {"name": "Nowhere"}, "engineStartStopComponent": {"clips": ["Sound/Horn"]},
        "liquidSplashesComponent": {"mudMovementClips": []})");
    // Going off and on again gives every complaint a chance to appear twice; the counts below
    // demand one each.
    track.truck->SetActive(false);
    track.truck->SetActive(true);
    EXPECT_EQ(track.log.Take("Trying to setup an AudioSource with null mixer group on"), 1);
    EXPECT_EQ(track.log.Take("SoundSnorkelComponent: no audio source was created"), 1);
    track.AccelerateTo(20);
    // Missing pieces must not silence the others: the driving truck is still audible.
    EXPECT_GT(Hear(track).Level(), 0.01f);

    Validation validation;
    track.vehicle->Validate(validation);
    EXPECT_THAT(track.log.TakeErrors(),
                testing::ElementsAre(HasSubstr("its aux mixer group"), HasSubstr("it needs 4 and has 1"),
                                     HasSubstr("three for mud")));
}

TEST(SoundHub, AFadeStopsTheSoundUnlessItIsCalledOff) {
    SoundTrack track(R"("masterVolume": 0.5)");
    SoundComponent& sound = track.hub.snorkelComponent;
    sound.Play();
    sound.StartRoutine(sound.FadeOut(1, 0.05f));
    track.Frames(4);
    // The volume starts at the master volume of 0.5 and loses 0.1 a frame: four frames leave 0.1,
    // and the fifth reaches zero and stops the source.
    EXPECT_NEAR(sound.Volume(), 0.1f, 1e-4f);
    track.Frames();
    EXPECT_FALSE(sound.IsPlaying());

    sound.Play();
    sound.StartRoutine(sound.FadeOut(1, 0.4f));
    track.Seconds(0.25f);
    // Half a second later is well past the fade's 0.4 s, so a fade that went on would have stopped
    // the sound. It has to keep playing at 0.25 instead.
    sound.exitCoroutine = true;
    track.Seconds(0.5f);
    EXPECT_NEAR(sound.Volume(), 0.25f, 1e-4f);
    EXPECT_TRUE(sound.IsPlaying());
}

TEST(SoundHub, APlacedSoundIsMuffledByDistanceAndGoesWithItsClip) {
    SoundTrack track;
    // A missing clip must place nothing, which is why just one placed sound is counted below.
    track.hub.crashComponent.PlayAtPoint(nullptr, {}, 1, 1, {}, true, false, 50, 1, 1);
    const Ref<Object> sound = track.hub.crashComponent.PlayAtPointMovable(Clip("Crash"), {}, 1, 1, {}, false, true);
    ASSERT_EQ(PlacedSounds().size(), 1u);
    EXPECT_EQ(sound->Get<SoundSource>()->bus.name, "Collision");

    // Near sounds are left open and the cutoff falls with distance to 8000 just short of 100 m.
    // Past 100 m the muffling is off again, so the last two samples sit 0.1 m on either side of
    // that edge.
    for (const auto& [metres, hertz] : {std::pair{10.0f, 22000}, {57.5f, 8875}, {99.9f, 8000}, {100.1f, 22000}}) {
        sound->SetPosition(track.truck->Position() + metres * k_Forward);
        track.Frames();
        EXPECT_NEAR(sound->Get<SoundLowPass>()->cutoff, hertz, 2) << metres;
    }
    track.Seconds(Clip("Crash")->Length());
    // The placed object is destroyed when its clip has run out, and the reference then tests as
    // empty.
    EXPECT_FALSE(sound);
}

TEST(SoundHub, ALowPassLeavesAnObjectThatOutlivesItsSound) {
    SoundTrack track;
    // The barrel exists for its own sake, so here the filter has to take itself off without
    // removing the object it was added to.
    const Ref<Object> barrel = track.Spawn(R"({"components": {"SoundSource": {"clip": "Sound/Crash"}}})");
    track.hub.crashComponent.AddLowPassComponents(nullptr, *barrel, false);
    track.Seconds(0.5f);
    EXPECT_EQ(barrel->Get<LowPassImpactFilterController>()->player, track.vehicle);
    // Between 0.5 and 0.7 s after being added, both the filter and its controller are gone, while
    // the barrel can still be asked for them.
    track.Seconds(0.2f);
    EXPECT_FALSE(barrel->Get<SoundLowPass>());
    EXPECT_FALSE(barrel->Get<LowPassImpactFilterController>());
}

} // namespace
} // namespace test
