// The small controllers, called by name as animations and wired events call them.
#include "engine/canvas/widgets/Slider.h"
#include "engine/console/Console.h"
#include "game/audio/interface/UIScrollAudioController.h"
#include "tests/support/TestAudio.h"

namespace test {
namespace {

// Each case spawns a source and one controller, makes the calls in order and looks at whether the
// source plays. Pairs of cases differ in one thing, such as the call, a missing clip or a source
// that is switched off, to show what the sound depends on.
TEST(SmallSounds, SoundWhenTheyAreCalledAndMaySound) {
    const struct {
        const char *type, *fields;
        std::vector<const char*> calls;
        bool isHeard;
        // Cases that leave this out get a source that is switched off, so a controller heard there
        // has to switch it on itself. An empty string leaves the source with its defaults, and
        // FlickerLightAudioController is heard only then.
        const char* source = R"("enabled": false)";
    } cases[] = {
        {"GateAudioController", R"("audioSource": ".", "gateClosing": "Sound/GateClose")", {"PlayGateClosing"}, true},
        {"GateAudioController", R"("audioSource": ".", "gateClosing": "Sound/GateClose")", {"PlayGateOpening"}, false},
        {"FlickerLightAudioController",
         R"("audioSource": ".", "flickerClips": ["Sound/LampFlicker"])",
         {"PlayFlicker"},
         true,
         ""},
        {"FlickerLightAudioController",
         R"("audioSource": ".", "flickerClips": ["Sound/LampFlicker"])",
         {"PlayFlicker"},
         false},
        {"OldComputerAudioController", R"("audioSource": ".", "beepClip": ["Sound/Drip1"])", {"PlayBeep"}, true},
        {"OldComputerAudioController",
         R"("audioSource": ".", "beepClip": ["Sound/Drip1"])",
         {"PlayBeep", "StopBeep"},
         false},
        {"DeskAudioController", R"("StressStart": {"Clips": ["Sound/Drip1"]})", {"PlaysStart"}, false, ""},
        {"DeskAudioController",
         R"("StressStart": {"Clips": ["Sound/Drip1"]}, "StressStartSqueak": {"Clips": ["Sound/Drip2"]})",
         {"PlaysStart"},
         true,
         ""},
        {"ExplosionAudioController", R"("clips": ["Sound/Drip1"])", {}, true, ""},
        {"ExplosionAudioController", "", {}, false, ""},
        {"CheckpointAudioController",
         R"("audioSource": ".")",
         {"PlayCheckpointSaved", "DisableAudioSource"},
         false,
         R"("clip": "Sound/Drip1")"},
        {"WinchTargetAudioController",
         R"("audioSource": ".", "showClip": "Sound/WinchTargetShow")",
         {"PlayShow"},
         true},
        {"WinchTargetAudioController",
         R"("audioSource": ".", "showClip": "Sound/WinchTargetShow")",
         {"PlayHide"},
         false},
    };
    TestAudio game;
    for (const auto& it : cases) {
        // The pieces join into one JSON object: the source's fields go inside SoundSource, then
        // the type becomes the key of the second component.
        const Ref<Object> thing = game.Spawn(R"({"name": "Thing", "components": {"SoundSource": {)" +
                                             std::string(it.source) + "}, \"" + it.type + "\": {" + it.fields + "}}}");
        // ExplosionAudioController has no calls in its cases: with a clip it sounds as soon as it
        // is spawned.
        for (const char* call : it.calls)
            Console::Run(Format("call Thing:{}.{}", it.type, call));
        EXPECT_EQ(thing->Get<SoundSource>()->IsPlaying(), it.isHeard) << it.type << " " << it.fields;
        // The next case spawns another Thing, and the console finds its target by that name, so
        // this one has to go first.
        thing->Destroy();
        game.Frames();
    }
}

// Show would end at 0.3 s, but Hide begins at 0.2 s and lasts until 0.5 s. The source has to be on
// at 0.4 s, past the end of the first clip, and off at 0.6 s.
TEST(SmallSounds, AWinchMarkKeepsItsSourceOnUntilItsLastClipEnds) {
    TestAudio game;
    game.AddFlatClip("Show", 0.3f);
    game.AddFlatClip("Hide", 0.3f);
    const Ref<Object> mark = game.Spawn(R"({"components": {"SoundSource": {},
        "WinchTargetAudioController": {"audioSource": ".", "showClip": "Show", "hideClip": "Hide"}}})");
    for (const char* call : {"PlayShow", "PlayHide"}) {
        Console::Run(Format("call WinchTargetAudioController.{}", call));
        game.Seconds(0.2f);
        EXPECT_TRUE(mark->Get<SoundSource>()->IsEnabled());
    }
    game.Seconds(0.2f);
    EXPECT_FALSE(mark->Get<SoundSource>()->IsEnabled());
}

TEST(SmallSounds, AWarningLightTicksOnlyWhileItsEmitterIsOn) {
    TestAudio game;
    const Ref<Object> light =
        game.Spawn(R"({"components": {"SoundSource": {"clip": "Sound/Drip1"}, "Aux3dAmbientTrigger": {},
        "HazardLightsAudioController": {"source": ".", "trigger": "."}}})");
    for (const bool isTruckNear : {false, true}) {
        // Index 1 is the Aux3dAmbientTrigger, by the order of the components in the JSON above;
        // putting another before it would switch the wrong one.
        light->GetAll<Component>().at(1)->SetEnabled(isTruckNear);
        Console::Run("call HazardLightsAudioController.PlayHazardLight");
        EXPECT_EQ(light->Get<SoundSource>()->IsPlaying(), isTruckNear);
    }
}

TEST(SmallSounds, TheTabletAndTheStampPlayTheirSlots) {
    TestAudio game;
    // Neither component is given any field, so the clips expected below are those they play by
    // default. The names are listed alphabetically, like the stems in the music test.
    game.Spawn(R"({"components": {"UITabletAnimationAudio": {}, "StampAudioController": {}}})");
    Console::Run("call UITabletAnimationAudio.PlayAudio");
    Console::Run("call StampAudioController.PlayStampFailure");
    EXPECT_THAT(TestAudio::PlayingClips(), testing::ElementsAre("Sound/UIMissionStamp", "Sound/UIOpenPopup1"));
}

TEST(SmallSounds, AScrollBarTicksOnceAtATimeWhileItIsHeldBetweenItsEnds) {
    TestAudio game;
    const auto ticks =
        game.Spawn(R"({"components": {"Rectangle": {}, "Slider": {}, "UIScrollAudioController": {"scrollBar": "."}}})")
            ->Get<UIScrollAudioController>();
    // The first tuple is spelled out and gives the others their type. Neither a bar that isn't
    // held nor one at 0 or 1 ticks.
    for (const auto& [isHeld, value, heard] :
         {std::tuple(false, 0.5f, 0u), {true, 0, 0}, {true, 0.5f, 1}, {true, 0.6f, 1}, {true, 1, 0}}) {
        isHeld ? ticks->MouseButtonDown() : ticks->MouseButtonUp();
        ticks->scrollBar->SetValue(value);
        ticks->ScrollCheck();
        // The second check comes while the tick still sounds and must not add another.
        ticks->ScrollCheck();
        EXPECT_EQ(TestAudio::PlayingClips().size(), heard) << value;
        // Lets the tick run out, or it would be counted in the next case, where the bar at its end
        // has to be silent.
        game.Seconds(0.2f);
    }
}

} // namespace
} // namespace test
