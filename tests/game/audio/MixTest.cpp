// How loud things are in the real valley. Each figure is taken with everything else switched to a silent bus.
#include "engine/console/Console.h"
#include "game/audio/voice/PhonemeSystem.h"
#include "tests/support/TestAudio.h"

namespace test {
namespace {

// Given to Loudness for sounds that come and go, such as a gear change. Steady ones, such as the
// engine, are mostly measured without it.
constexpr float k_Moment = 0.4f; // s
// Applies both ways: a lane meant at -20 passes from -23 to -17.
constexpr float k_Tolerance = 3; // dB

class MixTest : public testing::Test {
protected:
    MixTest() { game.Seconds(1.5f); }

    // With no seconds given, the caller listens from the moment the truck sets off.
    void Drive(float from, float kmh, float seconds = 0) {
        Console::Run(Format("Place Road {}", from));
        Console::Run(Format("follow Road {}", kmh));
        game.Seconds(seconds);
    }

    // Hides the free function of the same name, so the call has to say test:: to reach it.
    Heard Solo(std::string_view words, float seconds) { return test::Solo(game, words, seconds); }

    static void Expect(const char* what, float measured, float meant) {
        // Logged before the check, so a run that passes shows its figures too.
        Log::Info("{}: {:F1}, meant {}", what, measured, meant);
        EXPECT_NEAR(measured, meant, k_Tolerance) << what;
    }

    TestGame game{"AmberValley"};
};

TEST_F(MixTest, TheTruckAgainstItsEngineAtFullLoad) {
    Console::Run("follow Road 0");
    Console::Run("press Throttle 0.6");
    const Heard start = Solo("Starter EngineStart", 2.5f);
    Drive(611, 120, 2); // past the loose logs, which go on knocking
    // The yardstick for this test, so it has to be measured before the checks. Where it is
    // subtracted below, -5 means 5 dB quieter than the engine; a change to the engine's sound
    // moves all of those figures.
    const float engine = Solo("Engine", 3).Loudness();
    Log::Info("engine: {:F1} LUFS", engine);
    Expect("catching", start.Loudness(k_Moment) - engine, -5);

    Drive(40, 0, 1); // until the box is out of the gear that it came here in
    Console::Run("follow Road 50");
    Expect("gear change", Solo("GearChange", 6).Loudness(k_Moment) - engine, -12);
    Expect("lane", Solo("Roll", 1).Loudness() - engine, -20);
    Expect("whine", Solo("Whine", 1).Loudness() - engine, -20);
    // Meant as a level of its own and not against the engine.
    Expect("a drive at 50 km/h", Solo("Engine Transmission SurfaceNoise Other", 3).Loudness(), -25);
    Console::Run("press Horn 1");
    Expect("horn", Solo("Horn", 1).Loudness(k_Moment) - engine, 2);

    Drive(300, 50, 5);
    Expect("ford", Solo("Aux", 3.5f).Loudness(k_Moment) - engine, -5);
    // The truck is still on the drive that began at 300, and these seconds bring it from the ford
    // to the gravel. Changing a wait or a take before this changes what is heard here.
    game.Seconds(2);
    Expect("gravel", Solo("Roll", 1.5f).Loudness() - engine, -12);
    Console::Run("press Handbrake 1.5");
    Expect("skid", Solo("Skid", 1.5f).Loudness(k_Moment) - engine, -3);

    Drive(985, 50, 4);
    Expect("mud", Solo("Aux", 3.5f).Loudness(k_Moment) - engine, -5);
    Console::Run("Place Road 0 back");
    Console::Run("follow");
    Console::Run("press Throttle 5");
    Expect("crash", Solo("Collision", 5).Loudness(k_Moment) - engine, -4);
}

TEST_F(MixTest, MusicBedsAndVoices) {
    Expect("a bed", Solo("Bed", 3).Loudness(k_Moment), -33);
    Expect("the valley's tune", Solo("SceneMusic", 12).Loudness(), -24);
    // The first pair settles the types, so the others can be plain braces.
    for (const auto& [sequence, meant] : {std::pair("GarageA", -24.0f), {"Main1", -20}, {"Ending", -22}}) {
        AudioManager::ForceSequence(sequence, true, true);
        // Only this one is given 30 seconds to get going. The string_view makes it a comparison of
        // text and not of pointers.
        game.Seconds(sequence == std::string_view("Ending") ? 30 : 0);
        Expect(sequence, Solo("SceneMusic", 8).Loudness(), meant);
    }

    // Beside the waterfall, which is the loudest place for a talk.
    Drive(352, 0, 3);
    AudioManager::ForceSequence("Tune", true, true);
    AudioManager::DialogStart();
    AudioManager::MuteCarSounds();
    game.Spawn(R"({"template": "audio/Hush"})");
    // Heard once the dialogue has started and the truck is mute, so it is what a voice really has
    // to stand out from.
    const float rest = Hear(game, 3).Loudness();
    const Ref<PhonemeSystem> voice = AudioManager::Instance()->phonemeSystem;
    for (const char* name : {"Tilda", "Ada", "Grum", "Kit"}) {
        voice->Settings = Assets::Load<PhonemeSettings>(Format("Voice/{}", name));
        // Called after each change of Settings and before the voice speaks.
        voice->SetPhonemes();
        voice->SayDialogue("Take these eggs down to the village and mind the ford on your way there", nullptr, 1,
                           false);
        const float loudness = Solo("Dialogue", 1.5f).Loudness();
        Expect(name, loudness, -23);
        // The level alone could pass and still drown beside the waterfall, so the voice must also
        // be 6 dB above the rest.
        EXPECT_GT(loudness, rest + 6) << name;
    }
}

// The limiter holds whatever is louder at 0.85.
TEST_F(MixTest, AFastDriveThroughTheFordAndPastKilnAndLogsNeedsNoLimiter) {
    Drive(300, 65);
    // A little below 0.85, so a peak that the limiter holds there fails. Nineteen seconds at 65
    // km/h are about 343 metres; a slower drive would need a longer take to get as far.
    EXPECT_LT(Hear(game, 19).Peak(), 0.84f);
}

TEST(Mix, TheIdleIsHeardOnAPhone) {
    TestGame game;
    const auto source = Object::Create("Idle")->Add<SoundSource>();
    source->PlayOnce(Assets::Load<SoundClip>("Sound/EngineIdle"));
    Heard heard = Hear(game, 2);
    // Taken first, because the loop below overwrites the samples.
    const float all = heard.Level();
    Filter speaker;
    speaker.Tune(250, k_MixRate);
    for (size_t i = 0; i < heard.samples.size(); i += k_MixChannels)
        heard.samples[i] = speaker.Step(heard.samples[i]).high;
    Log::Info("above 250 Hz: {:F2}", Square(heard.Level() / all));
    // Squaring the ratio of levels gives a share of power: 0.3 means that the level above 250 Hz
    // is about 0.55 of the whole.
    EXPECT_GT(Square(heard.Level() / all), 0.3f);
}

} // namespace
} // namespace test
