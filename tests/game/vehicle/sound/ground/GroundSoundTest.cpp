/*
 * Checks what the truck's contact with the ground and with other objects sounds like: rolling,
 * skidding, scrubbing, landing, crashing and scraping. Rolling and skidding are brought about by
 * driving, with the surface under a wheel forced by PutOn. Crashes are made up by Hit and raised
 * on the vehicle's own event, or handed to the crash component directly. Crash and scrape sounds
 * live on objects of their own, so they are looked up through PlacedSounds rather than on a
 * component.
 */
#include "engine/physics/Collision.h"
#include "game/vehicle/sound/LowPassImpactFilterController.h"
#include "tests/game/vehicle/sound/SoundTrack.h"
#include "tests/support/TestYard.h"

namespace test {
namespace {

using testing::StartsWith;

constexpr int k_Road = 0, k_Gravel = 1; // places in the ground detection's preset

void PutOn(SoundTrack& track, int wheel, int surface) {
    track.WheelAt(wheel).SetForcedTerrainIndex(surface);
}

// One contact whose impulse and speed both point up, so that a test only chooses their sizes.
Collision Hit(Ref<Object> other, float impulse, float speed) {
    return {.object = other, .impulse = impulse * k_Up, .relativeVelocity = speed * k_Up, .pointCount = 1};
}

// The parameter is the value of surfaceNoisePerWheel; the expected clips are the same with and
// without it.
class GroundSoundModes : public testing::TestWithParam<bool> {};
INSTANTIATE_TEST_SUITE_P(PerWheel, GroundSoundModes, testing::Bool());

TEST_P(GroundSoundModes, TyresRollAndSkidOnTheSurfaceUnderThem) {
    SoundTrack track(GetParam() ? R"("surfaceNoisePerWheel": true)" : R"("surfaceNoisePerWheel": false)");
    // The names of all voices are joined, so a comparison with a single name also proves that no
    // second voice plays: two would give \"RollTarmacRollTarmac\".
    const auto rolling = [&] {
        std::string names;
        for (const SoundComponent* voice : track.hub.TireNoises())
            names += Playing(*voice);
        return names;
    };
    const WheelSkidComponent& skid = track.hub.wheelSkidComponent;
    track.Seconds(0.5f);
    EXPECT_EQ(rolling(), "");
    track.AccelerateTo(70);
    track.Controls().throttle = 0;
    track.Seconds(0.5f);
    EXPECT_EQ(rolling(), "RollTarmac");
    EXPECT_FALSE(skid.isSkidding);

    track.Controls().handbrake = 1;
    track.Seconds(0.6f);
    EXPECT_EQ(Playing(skid), "SkidDirt");
    // The surface changes in the middle of the skid, and both loops must swap their clips without
    // the skid having to end first.
    for (int wheel = 0; wheel < 4; ++wheel)
        PutOn(track, wheel, k_Gravel);
    track.Seconds(0.4f);
    EXPECT_EQ(rolling(), "RollGravel");
    EXPECT_EQ(Playing(skid), "SkidGravel");

    // The end of the skid has to be caught as it happens, because the clip that marks it is
    // checked straight away and has died out two seconds later.
    ASSERT_TRUE(track.RunUntil([&] { return !skid.isSkidding; }));
    EXPECT_TRUE(track.hub.wheelEndSkidComponent.IsPlaying());
    track.Seconds(2);
    EXPECT_EQ(rolling() + Playing(skid) + Playing(track.hub.wheelAuxSkidComponent), "");
}

TEST(GroundSound, TwoSurfacesAreHeardAtOnceAndSteeringScrubsAtAStandstill) {
    SoundTrack track;
    track.Seconds(0.3f);
    // The scrub belongs to the movement of the wheels, not to their angle: it is heard 0.2 s into
    // the turn and gone while the lock is held. The second turn runs from one lock to the other.
    for (const float side : {1, -1}) {
        track.Controls().steering = side;
        track.Seconds(0.2f);
        EXPECT_EQ(Playing(track.hub.auxWheelTireNoiseComponent1), "Scrub");
        track.Seconds(2);
        EXPECT_EQ(Playing(track.hub.auxWheelTireNoiseComponent1), "");
    }
    track.Controls().steering = 0;
    PutOn(track, 0, k_Road);
    PutOn(track, 1, k_Gravel);
    track.AccelerateTo(30);
    EXPECT_EQ(Playing(track.hub.wheelTireNoiseComponent1), "RollTarmac");
    EXPECT_EQ(Playing(track.hub.wheelTireNoiseComponent2), "RollGravel");

    // Assigning the whole struct also resets the throttle and every other control to its default.
    track.Controls() = {.steering = 0.6f};
    track.Seconds(1);
    track.Controls().brakes = 0.3f;
    // The wheels come to rest while turned but not turning, which must not be taken for steering
    // at a standstill.
    ASSERT_TRUE(track.RunUntil([&] { return track.hub.wheelTireNoiseComponent1.stationaryWheel; }));
    EXPECT_LT(track.hub.auxWheelTireNoiseComponent1.Volume(), 0.1f) << "a stop in a bend";
}

TEST(GroundSound, SteeringAtAStandstillIsAsLoudAtEveryFrameRate) {
    for (const int frameRate : {15, 60, 144}) {
        TestYard yard;
        yard.options.headlessFrameLength = 1.0 / frameRate;
        yard.Restart();
        yard.Reload();
        yard.TakeControls();
        yard.controls.steering = 1;
        // That is about 4 frames at 15 a second, 16 at 60 and 39 at 144. A volume that grew by a
        // fixed amount a frame would differ widely between them; the tolerance leaves room for
        // times that are not whole frames.
        yard.Seconds(0.27f);
        EXPECT_NEAR(yard.vehicle->soundManager->auxWheelTireNoiseComponent1.Volume(), 0.24f, 0.04f) << frameRate;
    }
}

TEST(GroundSound, AFlightHasWindAndEndsWithAThump) {
    SoundTrack track;
    track.Seconds(2);
    track.body->SetVelocity({0, 4, 0});
    // Wind, flight and landing are awaited in this order, each with a time limit, and a stage that
    // does not come ends the test.
    ASSERT_TRUE(track.RunUntil([&] { return track.hub.velocityWindComponent.Volume() > 0.01f; }, 1));
    ASSERT_TRUE(track.RunUntil([&] { return track.hub.suspensionBumpComponent.airResisting; }, 1));
    EXPECT_EQ(Playing(track.hub.velocityWindComponent), "Wind");
    ASSERT_TRUE(track.RunUntil([&] { return !track.hub.suspensionBumpComponent.airResisting; }, 2));
    EXPECT_TRUE(track.hub.crashComponent.IsPlaying());
    EXPECT_FALSE(track.hub.velocityWindComponent.IsPlaying());
}

TEST(GroundSound, ACrashIsAsLoudAsItsImpulse) {
    SoundTrack track(R"("crashComponent": {"baseVolume": 1, "weakCrash": ["Sound/Crash"]})");
    // Impulse and speed must both be large enough: an impulse of 4 is silent even at speed 9, and
    // one of 3700 is silent at 0.6. The last case shows that a mass of zero still gives a finite
    // volume.
    const struct {
        float mass, impulse, speed;
        const char* clip;
        float volume;
    } cases[] = {{1000, 4, 9, nullptr, 0},
                 {1000, 3700, 0.6f, nullptr, 0},
                 {1000, 370, 1, "Sound/Crash", 0.235f},
                 {1000, 9000, 1, "Sound/CrashHard", 1},
                 {0, 10, 4, "Sound/CrashHard", 0.8f}};
    for (const auto& it : cases) {
        track.hub.crashComponent.mass = it.mass;
        // The hit is raised twice, three frames apart, yet one sound at most is expected: a repeat
        // that soon is dropped.
        for (int twice = 0; twice < 2; ++twice, track.Frames(3))
            track.vehicle->onCollision.Raise(Hit(track.ground, it.impulse, it.speed));
        const auto sounds = PlacedSounds();
        ASSERT_EQ(sounds.size(), it.clip ? 1u : 0u) << it.impulse;
        if (it.clip) {
            EXPECT_THAT(sounds[0]->Clip()->Name(), StartsWith(it.clip));
            EXPECT_NEAR(sounds[0]->volume, it.volume, 1e-4f);
        }
        // The sound and its object must be gone before the next case counts again.
        track.Seconds(2);
    }
}

TEST(GroundSound, WhatIsHitSoundsTooAndAnEnemysHitsAreMuffled) {
    for (const bool isEnemy : {false, true}) {
        SoundTrack track;
        const Ref<Object> barrel =
            track.Spawn(R"({"components": {"ImpactAudioController": {"ImpactGeneralClips": "WoodImpacts"}}})");
        track.hub.isEnemy = isEnemy;
        // The same truck stands in for the player's car and, in the second round, for the enemy.
        track.hub.PlayerCar = track.vehicle;
        track.vehicle->onCollision.Raise(Hit(barrel, 500, 3));
        const auto sounds = PlacedSounds();
        // The crash of the truck comes first and the impact of the barrel second; the filter must
        // be on both or on neither.
        ASSERT_EQ(sounds.size(), 2u);
        EXPECT_THAT(sounds[1]->Clip()->Name(), StartsWith("Sound/Impact"));
        for (const auto& sound : sounds)
            EXPECT_EQ(bool(sound->Get<LowPassImpactFilterController>()), isEnemy);
    }
}

TEST(GroundSound, AScrapeBridgesShortGapsOnly) {
    SoundTrack track;
    CrashComponent& crash = track.hub.crashComponent;
    for (int contact = 0; contact < 4; ++contact) {
        crash.scrapeTime = 0;
        // From the second contact on, the scrape still runs after a gap of 0.2 s, and the one
        // sound is carried on instead of a new one being placed. After the last contact 0.5 s
        // pass, which is too long to bridge.
        EXPECT_EQ(crash.isScraping, contact > 0);
        crash.PlayScrape(Hit(track.ground, 1, 1), 1, 1, {}, Clip("Scrape"));
        track.Seconds(0.2f);
        EXPECT_EQ(PlacedSounds().size(), 1u);
    }
    track.Seconds(0.3f);
    EXPECT_FALSE(crash.isScraping);
    EXPECT_TRUE(PlacedSounds().empty());
}

} // namespace
} // namespace test
