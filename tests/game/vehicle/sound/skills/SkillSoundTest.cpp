/*
 * Checks the sounds that a driver or an enemy sets off: horn, winch, sticky cargo, charge,
 * laughter and killzone. Most tests call the components' play and stop methods in awkward orders,
 * such as twice in a row or while a fade still runs, and then check that no late stop or stale
 * state harms the next sound. The attack tests share the k_Enemy settings, which turn the truck
 * into an enemy with clips for its attacks.
 */
#include "game/vehicle/sound/NPCInteractionComponent.h"
#include "tests/game/vehicle/sound/SoundTrack.h"

namespace test {
namespace {

// Within a component each slot has a clip of its own, so the name tells which slot was played.
// There are no clips for the killzone's expansion, which a test below relies on.
constexpr const char* k_Enemy = R"("isEnemy": true, "onDestroyDisable": false,
    "chargeComponent": {"clips": ["Sound/Horn"], "baseVolume": 0.5, "chargeClip": "Sound/HornBig",
                        "chargeCooldownClips": ["Sound/EngineStop"]},
    "chargeAuxComponent": {"clips": ["Sound/Nitro"], "laughterClips": ["Sound/Squeak1"]},
    "killzoneComponent": {"clips": ["Sound/Horn"], "killzoneSpikeClips": ["Sound/Crash"]})";

TEST(SkillSound, TheHornStopsAfterItsFadeUnlessItIsSoundedAgain) {
    SoundTrack track;
    HornComponent& horn = track.hub.hornComponent;
    horn.PlayHorn();
    horn.StopHorn();
    track.Seconds(0.15f);
    EXPECT_EQ(horn.Volume(), 0);
    // Sounding the horn again must call off the stop that came before, or the horn would be silent
    // half a second later.
    horn.PlayHorn();
    track.Seconds(0.5f);
    EXPECT_NEAR(Hear(track).StrongestHertz(350, 450), 405, 2);

    horn.StopHorn();
    track.Seconds(0.25f);
    EXPECT_FALSE(horn.IsPlaying());
}

TEST(SkillSound, AHornWithAnEndClipIsLeftToItsCaller) {
    SoundTrack track;
    HornComponent& horn = track.hub.hornComponent;
    horn.SetHornLoopClip(Clip("HornAirLoop"), 0.2f);
    horn.SetHornEndClip(Clip("HornAirEnd"));
    horn.PlayHorn();
    // With an end clip, stopping plays that clip on the auxiliary horn and leaves the loop
    // running. A second stop cuts the end clip, and the loop is still for the caller to end.
    horn.StopHorn();
    EXPECT_TRUE(track.hub.auxHornComponent.IsPlaying());
    track.Seconds(1);
    horn.StopHorn();
    EXPECT_FALSE(track.hub.auxHornComponent.IsPlaying());
    EXPECT_EQ(Playing(horn), "HornAirLoop");
}

TEST(SkillSound, LoopsEndButTheirLastClipsRingOut) {
    SoundTrack track;
    SoundManager& hub = track.hub;
    hub.stickyCargoComponent.PlayStickyCargo();
    hub.winchComponent.PlayWinch();
    track.Seconds(1);
    hub.winchComponent.PlayWinch();
    // A second call while the winch runs must not start the clip afresh, so its position is still
    // near the full second.
    EXPECT_GT(hub.winchComponent.source->Time(), 0.9f);

    hub.stickyCargoComponent.StopStickyCargo();
    hub.winchComponent.StopWinch();
    // The last clips are still heard 0.4 s after the stop and are over by 0.8 s.
    for (const bool sounds : {true, false}) {
        track.Seconds(0.4f);
        EXPECT_EQ(hub.stickyCargoComponent.IsPlaying(), sounds);
        EXPECT_EQ(hub.winchComponent.IsPlaying(), sounds);
    }
    // Stopping a winch that is already silent must not play its last clip again.
    hub.winchComponent.StopWinch();
    EXPECT_FALSE(hub.winchComponent.IsPlaying());
}

TEST(AttackSound, AChargeAlwaysGivesTheEngineItsVolumeBack) {
    SoundTrack track(k_Enemy);
    SoundMixer& mixer = *track.hub.mixer;
    ChargeAuxComponent& charge = track.hub.chargeAuxComponent;
    mixer.SetParameter("engineVolume", -3);

    track.hub.chargeComponent.PlayChargeHorn();
    charge.PlayAuxCharge();
    // The second call finds the engine already muted. Were -80 saved as the volume to restore, the
    // engine would stay silent after the charge.
    charge.PlayAuxCharge();
    EXPECT_EQ(mixer.Parameter("engineVolume"), -80);
    charge.AuxChargeEnd();
    EXPECT_EQ(mixer.Parameter("engineVolume"), -3);
    EXPECT_FALSE(track.hub.chargeComponent.isCharging);

    charge.PlayAuxCharge();
    track.vehicle->SetEnabled(false);
    // A disabled vehicle must not mute the engine, since nothing would be left to give the volume
    // back.
    charge.PlayAuxCharge();
    EXPECT_EQ(mixer.Parameter("engineVolume"), -3);

    track.vehicle->SetEnabled(true);
    charge.PlayAuxCharge();
    track.truck->Destroy();
    // The mixer outlives the truck, so destroying the truck in the middle of a charge has to
    // restore the volume too.
    EXPECT_EQ(mixer.Parameter("engineVolume"), -3);
}

TEST(AttackSound, AFadeSparesTheClipThatFollows) {
    SoundTrack track(k_Enemy);
    ChargeComponent& charge = track.hub.chargeComponent;
    // The fade moves on with each call, so it is called once a frame.
    const auto fadeFor = [&](int frames) {
        for (int frame = 0; frame < frames; ++frame, track.Frames())
            charge.FadeoutChargeComponent();
    };
    charge.PlayChargeCooldown();
    fadeFor(10);
    // The horn starts while the cooldown clip may still be fading. What is left of that fade must
    // neither stop it nor lower its volume.
    charge.PlayChargeHorn();
    track.Seconds(0.5f);
    EXPECT_EQ(Playing(charge), "HornBig");
    EXPECT_FLOAT_EQ(charge.Volume(), 0.55f);
    fadeFor(25);
    EXPECT_FALSE(charge.IsPlaying());
}

TEST(AttackSound, AnEnemyLaughsOnceAtATimeAndPlacesItsSpikes) {
    SoundTrack track(k_Enemy);
    EXPECT_FALSE(track.vehicle->npcInteraction->IsActive());
    ChargeAuxComponent& driver = track.hub.chargeAuxComponent;
    driver.PlayLaughter();
    driver.PlayLaughter();
    EXPECT_TRUE(driver.isLaughing && track.hub.hornComponent.IsPlaying());
    track.Seconds(0.5f);
    EXPECT_FALSE(driver.isLaughing);
    driver.PlayLaughter();
    track.truck->SetActive(false);
    track.truck->SetActive(true);
    // A laugh cut off by deactivation has to clear its flag, because a laugh in progress keeps the
    // next one from starting.
    EXPECT_FALSE(driver.isLaughing);

    EXPECT_FALSE(track.hub.killzoneComponent.PlayKillzoneExpansion({}));
    track.hub.killzoneComponent.PlayKillzoneSpike({0, 0, 30});
    // The spike is the first placed sound, so the refused expansion has left none behind.
    EXPECT_EQ(PlacedSounds().at(0)->GetObject().Position().z, 30);
}

} // namespace
} // namespace test
