// Zones, emitters and the sounds of things, around the real truck in the real valley.
#include "engine/console/Console.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Collision.h"
#include "engine/render/camera/Camera.h"
#include "game/audio/Listening.h"
#include "game/audio/ambience/AudioZoneTrigger.h"
#include "game/audio/emitters/Aux3dAmbientTrigger.h"
#include "game/audio/impacts/CargoNpcAudioController.h"
#include "game/audio/impacts/DestructionAudioController.h"
#include "game/audio/impacts/PassengerReactionTrigger.h"
#include "game/audio/music/Music.h"
#include "game/audio/music/NpcMusicController.h"
#include "game/audio/objects/EarthquakeAudioController.h"
#include "game/audio/objects/ObstacleWildlifeAudioController.h"
#include "game/audio/space/AttenuationHackColliders.h"
#include "game/audio/space/MainAudioListener.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/camera/CameraZoom.h"
#include "game/ui/UIManager.h"
#include "tests/support/TestAudio.h"

namespace test {
namespace {

using testing::Contains;
using testing::Not;

// The fixture loads AmberValley and lets it run for 1.5 s, so a test begins with the truck in
// place and the sounds of the scene under way. Tests move the truck with Place() and put objects
// around it with SpawnAhead().
class ValleySounds : public testing::Test {
protected:
    ValleySounds() { game.Seconds(1.5f); }

    void Place(float z) {
        Console::Run(Format("Place Road {}", z));
        // Triggers, volumes and sources need a few frames to follow the jump before a test reads
        // them.
        game.Frames(4);
    }
    // Its parent stands so far ahead of the truck.
    Ref<Object> SpawnAhead(float metres, std::string_view object) {
        // The holder gets its place before the object is spawned under it, so the object starts
        // out there and not at the origin. A negative distance puts it behind the truck.
        const Ref<Object> holder = Object::Create("Holder");
        holder->SetPosition(TruckPosition() + metres * k_Forward);
        const Ref<Object> spawned = game.Spawn(object, holder);
        game.Frames(4);
        return spawned;
    }
    // Adds up the volumes of the sources named Bed that are playing. One that has stopped counts
    // as 0 whatever its volume says, and two beds crossing at half volume count as one.
    static float BedsVolume() {
        float sum = 0;
        for (const Ref<SoundSource>& source : World::FindAll<SoundSource>())
            sum += source->Name() == "Bed" && source->IsPlaying() ? source->volume : 0;
        return sum;
    }
    static Collider& Truck() { return *World::FindObject("MAINCollider")->Get<Collider>(); }

    TestGame game{"AmberValley"};
};

TEST_F(ValleySounds, EveryStretchOfBothValleysHasOneBedsWorthOfSound) {
    for (const auto& [scene, end] : {std::pair("AmberValley", 1480), {"ColdWater", 1640}}) {
        Console::Run(Format("scene {}", scene));
        game.Seconds(1);
        // Steps of 23 m give 64 places in the first valley and 70 in the second.
        for (int z = 30; z < end; z += 23) {
            Place(float(z));
            // The sum has to lie between 0.75 and 1.55, which rules out a silent gap as well as
            // two beds at full volume.
            EXPECT_NEAR(BedsVolume(), 1.15f, 0.4f) << scene << " " << z;
        }
    }
}

// The truck stands at the given distance in front of the centre of a band. Both the calculator and
// the bed start switched off, so a playing bed shows that entering the band has switched it on. In
// the box the blend equals the volume; in the round bands it is the rest to 1, as in 0.75 and
// 0.25.
TEST_F(ValleySounds, BandsOfEveryShapeFadeTheirBed) {
    const struct {
        const char* band;
        float distance, volume, blend;
    } cases[] = {
        {R"("BoxCollider": {"isTrigger": true, "center": [0, 0, 12], "size": [40, 40, 25]},
            "AudioTransitionCalculator": {"enabled": false, "zoneObject": "Zone"}, "TransitionTriggerVolume": {})",
         10, 0.75f, 0.75f},
        {R"("SphereCollider": {"isTrigger": true, "radius": 25},
            "AudioTransitionCalculator": {"enabled": false, "zoneObject": "Zone", "transitionType": "Hemisphere"})",
         10, 0.75f, 0.25f},
        {R"("SphereCollider": {"isTrigger": true, "radius": 32},
            "AudioTransitionCalculator": {"enabled": false, "zoneObject": "Zone", "transitionType": "Sphere"})",
         22, 0.25f, 0.75f},
        {R"("SphereCollider": {"isTrigger": true, "radius": 25}, "TransitionTriggerVolumeHemisphere": {},
            "AudioTransitionCalculatorHemisphere": {"enabled": false, "audioSource": "Bed"})",
         20, 0.25f, 0.75f},
        {R"("SphereCollider": {"isTrigger": true, "radius": 32}, "TransitionTriggerVolumeSphere": {"audioZoneTrigger": "Zone"},
            "AudioTransitionCalculatorSphere": {"enabled": false, "audioSource": "Bed", "audioZoneTrigger": "Zone"})",
         12, 0.75f, 0.25f},
    };
    // The round bands lose 0.05 of volume per metre here: with a radius of 25 m it is 0.75 at 10 m
    // and 0.25 at 20 m, with 32 m it is 0.75 at 12 m and 0.25 at 22 m.
    for (const auto& it : cases) {
        Place(20);
        // The distance is negated because the object goes behind the truck, which then stands that
        // far ahead of it.
        const Ref<Object> place = SpawnAhead(-it.distance, ReplaceAll(R"({"children": [
            {"name": "Bed", "components": {"SoundSource": {"enabled": false, "loop": true, "clip": "Sound/Brook"}}},
            {"name": "Zone", "components": {"SphereCollider": {"isTrigger": true, "radius": 2}, "AudioZoneTrigger": {}}},
            {"name": "Band", "components": {BAND}}]})",
                                                                      "BAND", it.band));
        const Ref<SoundSource> bed = place->FindInChildren<SoundSource>();
        EXPECT_TRUE(bed->IsPlaying()) << it.band;
        EXPECT_NEAR(bed->volume, it.volume, 0.02f) << it.band;
        EXPECT_NEAR(bed->spatialBlend, it.blend, 0.02f) << it.band;
        // Far outside the widest band, where the bed has to stop and not merely turn silent.
        Place(80);
        EXPECT_FALSE(bed->IsPlaying()) << it.band;
        place->Destroy();
    }
}

TEST_F(ValleySounds, AZoneOfEitherKindHasItsBedInsideOrAroundItOnEveryVisit) {
    // Each text continues the components of Zone, closes that object and opens Band, whose last
    // braces are added where the text is used. REVERSE is replaced only after joining, so it
    // reaches the bed, the zone and the band alike.
    const char* kinds[] = {
        R"("AudioZoneTrigger": {"transitionCalculator": "Band", "isReverse": REVERSE}}},
            {"name": "Band", "components": {"SphereCollider": {"isTrigger": true, "radius": 40}, "AudioTransitionCalculator":
                {"enabled": false, "zoneObject": "Zone", "transitionType": "Sphere", "isReverse": REVERSE})",
        R"("AudioZoneTriggerSphere": {"audioSource": "Bed", "_AudioTransitionCalculator": "Band", "isReverse": REVERSE}}},
            {"name": "Band", "components": {"SphereCollider": {"isTrigger": true, "radius": 40},
                "TransitionTriggerVolumeSphere": {"audioZoneTrigger": "Zone", "isReverse": REVERSE}, "AudioTransitionCalculatorSphere":
                {"enabled": false, "audioSource": "Bed", "audioZoneTrigger": "Zone", "isReverse": REVERSE})"};
    for (const std::string kind : kinds) {
        for (const bool isReverse : {false, true}) {
            Place(20);
            const Ref<Object> place = SpawnAhead(60, ReplaceAll(R"({"children": [
                {"name": "Bed", "components": {"SoundSource": {"playsWhenEnabled": REVERSE, "loop": true, "clip": "Sound/Brook"}}},
                {"name": "Zone", "components": {"SphereCollider": {"isTrigger": true, "radius": 10}, )" +
                                                                    kind + "}}]}",
                                                                "REVERSE", isReverse ? "true" : "false"));
            const Ref<SoundSource> bed = place->FindInChildren<SoundSource>();
            // The centre is near 80. At 55 the truck is 25 m from it, halfway between the 10 m of
            // the zone and the 40 m of the band, hence (40 - 25) / 30 = 0.5. The second 55 is the
            // way out, and 20 lies outside the band. A reversed zone expects 1 minus each value.
            for (const auto& [z, nearness] : {std::pair(55.0f, 0.5f), {80, 1}, {55, 0.5f}, {20, 0}}) {
                Place(z);
                // A stopped bed keeps some volume of its own, so it is counted as 0.
                EXPECT_NEAR(bed->IsPlaying() ? bed->volume : 0, isReverse ? 1 - nearness : nearness, 0.1f)
                    << z << " " << isReverse << " " << kind;
            }
            place->Destroy();
        }
    }
}

TEST_F(ValleySounds, ASourceIsHeardFromWhereItsParentIsSeen) {
    const Ref<Object> sound = SpawnAhead(30, R"({"components": {"AudioSourcePositioner": {}}})");
    const Camera& camera = *CameraZoom::ActiveInstance()->mainCamera;
    const Vec3 seen = camera.WorldToViewport(sound->Parent()->Position());
    // The z of a viewport position is its depth. The sound should share x and y with its parent on
    // the screen but lie as deep as the listener.
    const float depth = camera.WorldToViewport(MainAudioListener::ActiveInstance()->GetObject().Position()).z;
    EXPECT_LT(Distance(camera.WorldToViewport(sound->Position()), {seen.x, seen.y, depth}), 0.02f);
}

TEST_F(ValleySounds, TheAttenuatingBoxesGoWithTheTruckAndChangeWithTheCamera) {
    const auto boxes =
        game.Spawn(R"({"components": {"AttenuationHackColliders": {"coliderBack": "Back", "coliderFront": "Front"}},
        "children": [{"name": "Back"}, {"name": "Front"}]})")
            ->Get<AttenuationHackColliders>();
    boxes->following = &PlayerCar::ActiveInstance()->GetObject();
    boxes->camera = CameraZoom::ActiveInstance();
    for (const bool looksBack : {false, true}) {
        // With CameraZoom switched off, the value set next isn't overwritten by its own update
        // before the boxes read it.
        boxes->camera->SetEnabled(false);
        // 0.4 and 0.6 lie on either side of the change: the front box is on above it and the back
        // box below, never both.
        boxes->camera->cameraLerp = looksBack ? 0.6f : 0.4f;
        game.Frames();
        EXPECT_EQ(boxes->coliderFront->IsActive(), looksBack);
        EXPECT_NE(boxes->coliderBack->IsActive(), looksBack);
    }
    EXPECT_LT(Distance(boxes->GetObject().Position(), TruckPosition()), 0.01f);
}

TEST_F(ValleySounds, ALoopFallsIntoStepWithItsNeighbourWhenTheTruckComes) {
    const auto loops = SpawnAhead(60, R"({"children": [
        {"components": {"SoundSource": {"playsWhenEnabled": true, "loop": true, "clip": "Sound/Brook"}}},
        {"components": {"SoundSource": {"loop": true, "clip": "Sound/Brook"}, "SynchronizeTriggerAudioSources": {},
            "SphereCollider": {"isTrigger": true, "radius": 20}}}]})")
                           ->FindAllInChildren<SoundSource>();
    game.Seconds(1);
    // The first loop has been running for a second, so this one starts out of step; otherwise the
    // comparison at the end would prove nothing.
    loops[1]->Play();
    // Puts the truck in the middle of the 20 m sphere, which sets off the synchronizing.
    Place(loops[1]->GetObject().Position().z);
    EXPECT_NEAR(loops[1]->Time(), loops[0]->Time(), 0.001f);
}

TEST_F(ValleySounds, CallsComeFromABagAndDontMultiplyWithEachVisit) {
    // Removes the sounds of the scene, so that only those of the new zone are counted.
    World::FindObject("Sounds")->Destroy();
    game.AddAssets(R"({"Wood": {"type": "AmbientSettings", "spawnRate": 0.5, "spawnRateRandomization": 0,
        "ambientSpawnableClips": [{"clip": "Sound/Drip1"}, {"clip": "Sound/Drip2"}, {"clip": "Sound/Frog1"}],
        "ambientSpawnableLoopClips": [{"clip": "Sound/Lake"}]}})");
    const auto zone =
        SpawnAhead(500, R"({"components": {"SoundSource": {}, "AudioZoneTrigger": {"ambientSettings": "Wood"}}})")
            ->Get<AudioZoneTrigger>();
    game.Seconds(2);
    std::map<std::string, std::set<Ref<SoundSource>>> heard;
    // Looks at the sources before every frame. The set holds each source once, however many frames
    // it plays, so its size is the number of times a clip was started.
    const auto listen = [&](int frames) {
        for (; frames > 0; --frames, game.Frames())
            for (const Ref<SoundSource>& source : World::FindAll<SoundSource>())
                if (source->Name() == "One shot audio")
                    heard[source->Clip()->Name()].insert(source);
    };
    // If each visit left its own timer running, the calls would come several times as often.
    for (int visit = 0; visit < 3; ++visit) {
        zone->OnTriggerExit(Truck());
        zone->OnTriggerEnter(Truck());
    }
    listen(100);
    // Six calls from three clips in 100 frames, two of each: no clip comes a third time before the
    // others have had their second turn.
    for (const char* call : {"Sound/Drip1", "Sound/Drip2", "Sound/Frog1"})
        EXPECT_EQ(heard[call].size(), 2u) << call;

    Place(300); // the loop is left behind, and replaced
    listen(10);
    EXPECT_EQ(heard["Sound/Lake"].size(), 2u);
    zone->OnTriggerExit(Truck());
    game.Seconds(0.2f);
    EXPECT_THAT(TestAudio::PlayingClips(), Not(Contains("Sound/Lake")));
}

TEST_F(ValleySounds, AnEmitterIsHeardByWhereItStandsAndWhichWayItFaces) {
    game.AddAssets(R"({"Boss": {"type": "SoundMixer", "buses": [{"name": "All", "volumeParameter": "attenuation"}]}})");
    // The emitter is 5 m ahead of the truck and the ears are 5.6 m ahead and 37 m to the side.
    // They are thus 0.6 m in front of it, just inside the half circle of 180 degrees.
    const Ref<Object> object = SpawnAhead(5, R"({"template": "audio/Emitter", "components": {
        "SoundSource": {"clip": "Sound/Brook"}, "Aux3dAmbientTrigger": {"playbackAngle": 180}}})");
    const Ref<SoundSource> source = object->Get<SoundSource>();
    const Ref<Aux3dAmbientTrigger> emitter = object->Get<Aux3dAmbientTrigger>();
    const Vec3 ears = MainAudioListener::ActiveInstance()->GetObject().Position();
    EXPECT_NEAR(Distance(ears, TruckPosition() + Vec3(37, 0, 5.6f)), 0, 0.1f);
    EXPECT_TRUE(source->IsPlaying());
    EXPECT_EQ(source->volume, 1);

    object->SetLocalEuler({0, 180, 0}); // it faces the truck
    game.Frames();
    // Turned round, it has the truck in front of it but the ears 0.6 m behind. Silence here shows
    // that the angle is taken to the listener and not to the truck.
    EXPECT_EQ(source->volume, 0);
    emitter->transitionDistanceFromSourceFalloff = 10 / emitter->maxDistance;
    game.Frames();
    // With a falloff set, the same position no longer cuts the sound off completely.
    EXPECT_NEAR(source->volume, 0.5f, 0.02f);

    // A full circle takes the facing out of the result, so what follows depends on distance alone.
    emitter->playbackAngle = 360;
    emitter->audioMixer = Assets::Load<SoundMixer>("Boss");
    emitter->minMovingElementVolume = -80;
    // The ears are about 37.4 m from the truck, so 0.56 of the way puts the emitter about 21 m
    // from them.
    object->SetPosition(Lerp(ears, TruckPosition(), 0.56f));
    game.Frames();
    // This emitter sets a parameter of its mixer; the expected -16 is a fifth of the minimum of
    // -80.
    EXPECT_NEAR(TestAudio::Parameter("attenuation", "Boss"), -16, 0.5f);
    Place(200);
    EXPECT_FALSE(source->IsPlaying());
}

TEST_F(ValleySounds, ThePassEchoesUntilTheTruckOrTheSceneLeavesIt) {
    // The send is in decibels: 0 is full, and -6 is half the amplitude, as 20 * log10(0.5) is
    // about -6. The last entry goes back to full, so the change of scene below has an open echo to
    // close.
    for (const auto& [z, send] : {std::pair(1142.0f, 0.0f), {1100.5f, -6}, {1060, -80}, {1142, 0}}) {
        Place(z);
        EXPECT_NEAR(TestAudio::Parameter("EchoSend"), send, 0.7f) << z;
    }
    Console::Run("scene ColdWater");
    game.Frames(3);
    EXPECT_EQ(TestAudio::Parameter("EchoSend"), -80);
}

TEST_F(ValleySounds, TheMusicComesBackAfterAFadeThatLeavesTheSceneAsItIs) {
    UIManager::TweenFade(true, nullptr, 0.3f);
    game.Seconds(0.5f);
    EXPECT_FALSE(AudioManager::_Music());
    UIManager::TweenFade(false, nullptr, 0.3f);
    game.Seconds(0.5f);
    // Exactly one: the fade back in must neither leave the music out nor start it twice.
    EXPECT_EQ(std::ranges::count(TestAudio::PlayingClips(), "Sound/MusicAmberBridge"), 1);
    EXPECT_EQ(AudioManager::_Music()->musicAudioSources.front().audioSource->volume, 1);
}

TEST_F(ValleySounds, ABushRustlesAsLoudAsTheTruckIsFast) {
    Console::Run("follow Road 18");
    // Gives the truck time to gather speed, as the bush takes its volume from it: 5 m/s would give
    // 0.5.
    game.Seconds(4);
    const Ref<SoundSource> bush = SpawnAhead(2, R"({"template": "audio/Bush"})")->Get<SoundSource>();
    EXPECT_TRUE(bush->IsPlaying());
    EXPECT_NEAR(bush->volume, TruckSpeed() / 10, 0.02f);
    // The source has to switch itself off again once the rustle is over.
    EXPECT_TRUE(game.RunUntil([&] { return !bush->IsEnabled(); }, 4));
}

TEST_F(ValleySounds, APassengerCriesOnceInAFallAndAgainWhenHurtOrJolted) {
    // Spawned 30 m up, so it begins to fall at once and cries without being told to.
    const Ref<Object> moss = game.Spawn(R"({"template": "audio/Thing", "position": [0, 30, 0], "components": {
        "RigidBody": {"mass": 98}, "BoxCollider": {}, "CargoNpcAudioController": {"phonemeSettings": "Voice/Moss"},
        "DestructionAudioController": {"ImpactSounds": {"Clips": ["Sound/KnockSoft"]}}, "NpcMusicController": {}}})");
    const auto passenger = moss->Get<CargoNpcAudioController>();
    const auto source = moss->Get<SoundSource>();
    game.Seconds(0.3f);
    EXPECT_THAT(TestAudio::PlayingClips(), Contains("Sound/VoiceLow_falling"));
    // The cry also stops the music of the passenger and keeps it from starting.
    EXPECT_FALSE(moss->Get<NpcMusicController>()->canPlay);
    EXPECT_TRUE(moss->Get<NpcMusicController>()->isStopped);
    game.Seconds(1.1f);
    EXPECT_FALSE(source->IsEnabled());

    passenger->SetEnabled(false);
    // Called on a component that is switched off, so the reaction has to come from the call itself
    // and not from an update.
    passenger->LandsInTrunk();
    EXPECT_THAT(TestAudio::PlayingClips(), Contains("Sound/VoiceLow_excited"));
    game.Seconds(0.4f);
    passenger->PlayHurt(1);
    game.Seconds(0.25f); // the end of the cry before it doesn't cut it off
    EXPECT_TRUE(source->IsPlaying());

    Console::Run("TestLoad 1 PKG_Ada");
    game.Seconds(0.2f);
    // The jolt is spawned right where the truck is, so the passenger aboard meets it within the
    // four frames of SpawnAhead().
    SpawnAhead(0, R"({"template": "audio/Jolt"})");
    EXPECT_THAT(TestAudio::PlayingClips(), Contains("Sound/VoiceHigh_tired"));
    World::FindObject("Chase/Fright")->Get<PassengerReactionTrigger>()->PlayScared();
    EXPECT_THAT(TestAudio::PlayingClips(), Contains("Sound/VoiceHigh_scared"));
}

TEST_F(ValleySounds, ALoadKnocksOnTheWashboardAndCrashesOnTheGround) {
    Console::Run("call TutorialManager.MarkTutorialShown TUT_06_LOST");
    Console::Run("Place Course 1240");
    Console::Run("TestLoad 5 PKG_Crate");
    game.Seconds(1.5f);
    const auto load = PlayerCar::ActiveInstance()->Rig().FindAllInChildren<DestructionAudioController>();
    const auto isHeard = [&] {
        // A crate may be gone by the time it is looked at, so each reference is tested first. The
        // keyword template is needed because the type of it is generic here.
        return std::ranges::any_of(load,
                                   [](const auto& it) { return it && it->template Get<SoundSource>()->IsPlaying(); });
    };
    // Silence at rest has to be shown first, or the knocks on the way would prove nothing.
    EXPECT_FALSE(isHeard());
    Console::Run("follow Course 40");
    EXPECT_TRUE(game.RunUntil(isHeard, 12));

    Console::Run("follow Course 0");
    game.Seconds(6);
    EXPECT_FALSE(isHeard());
    // Takes one crate out of the load and drops it from 2 m above, 6 m ahead of the truck. The
    // truck stands still by now, so the sound can only come from the landing.
    load.back()->GetObject().SetPosition(TruckPosition() + Vec3(0, 2, 6));
    EXPECT_TRUE(game.RunUntil(isHeard, 2));
}

TEST(ObjectSounds, AnAnimalHoldsItsEmitterWhileItRuns) {
    TestGame game;
    // The component order counts: the test below takes Aux3dAmbient by its index 1. A CallChance
    // of 1 leaves nothing to luck.
    const Ref<Object> sheep = game.Spawn(R"({"components": {"SoundSource": {}, "Aux3dAmbient": {},
        "ObstacleWildlifeAudioController": {"CallChance": 1, "IdleCall": {"Clips": ["Sound/Sheep2"]},
            "Running": {"Clips": ["Sound/HoofRun"]}, "Jump": {"Clips": ["Sound/HoofJump"]}}}})");
    const auto animal = sheep->Get<ObstacleWildlifeAudioController>();
    const Ref<Component> emitter = sheep->GetAll<Component>().at(1);
    animal->PlayCall();
    animal->PlayRun();
    game.Seconds(3);
    EXPECT_TRUE(emitter->IsEnabled());
    // While the animal runs its emitter stays on, here for 3 s; the jump ends the run, and both
    // emitter and source go off after it.
    animal->PlayJump();
    game.Seconds(1);
    EXPECT_FALSE(emitter->IsEnabled());
    EXPECT_FALSE(sheep->Get<SoundSource>()->IsPlaying());
}

TEST(ObjectSounds, AnEarthquakeSwellsInThreeStepsAndEndsItsObject) {
    TestGame game;
    const Ref<Object> quake = game.Spawn(R"({"components": {"EarthquakeAudioController": {},
        "SoundSource": {"clip": "Sound/Earthquake", "loop": true, "volume": 0.6}}})");
    // Game time stands still from here, so the swelling has to run on real time.
    Clock::SetTimeScale(0);
    quake->Get<EarthquakeAudioController>()->PlayEarthquake();
    // Together with the 0.1 s in the loop this puts the readings at 0.25, 0.35, 0.45 s and so on,
    // between the steps and not on them. Each step adds a third of the source's own 0.6.
    game.Seconds(0.15f);
    for (const float volume : {0.0f, 0.2f, 0.4f, 0.6f, 0.6f}) {
        game.Seconds(0.1f);
        EXPECT_NEAR(quake->Get<SoundSource>()->volume, volume, 1e-4f);
    }
    quake->Get<EarthquakeAudioController>()->StopEarthquake();
    game.Seconds(0.6f);
    EXPECT_FALSE(quake->IsActive());
}

TEST(ObjectSounds, ALogSplashesOnceForEachTip) {
    TestGame game;
    const Ref<Object> log = game.Spawn(R"({"components": {"BoxCollider": {}, "AudioWoodLogSubmerge": {
        "clipsList": ["Sound/SplashSmall"], "audioMixer": {"mixer": "Sound/GameMixer", "name": "World"}}}})");
    // 350 degrees is a tip of 10 to the other side. At 20 the log is still tipped and stays quiet;
    // 3 is level enough to make it ready again, so 8 splashes anew. No frame runs in between, so
    // earlier splashes still count.
    for (const auto& [roll, splashes] : {std::pair(4.0f, 0u), {350, 1}, {20, 1}, {3, 1}, {8, 2}}) {
        log->SetLocalEuler({0, 0, roll});
        log->GetAll<Component>().back()->OnCollisionStay({});
        EXPECT_EQ(TestAudio::PlayingClips().size(), splashes) << roll;
    }
}

TEST(ObjectSounds, ABoxTurnsASoundDownWithItsDepth) {
    TestGame game;
    const Ref<Object> sound =
        game.Spawn(R"({"components": {"SoundSource": {}, "AttenuationHack": {}, "AttenuationaHackCalculator": {}}})");
    const Ref<Object> box = game.Spawn(R"({"components": {"BoxCollider": {"size": [1, 1, 10]}}})");
    // The box is entered by hand and never left, so afterwards the volume follows its position
    // alone.
    sound->GetAll<Component>().at(1)->OnTriggerEnter(*box->Get<BoxCollider>());
    // With the sound at the centre of the box the volume is full. Half the length of 10 m away it
    // is 0.6, midway between 1 and 0.2, and far beyond the box it stays at 0.2.
    for (const auto& [depth, volume] : {std::pair(0.0f, 1.0f), {-5, 0.6f}, {30, 0.2f}}) {
        box->SetPosition({0, 0, depth});
        game.Frames();
        EXPECT_NEAR(sound->Get<SoundSource>()->volume, volume, 1e-4f);
    }
}

} // namespace
} // namespace test
