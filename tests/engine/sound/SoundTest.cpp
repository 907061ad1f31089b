/*
 * Plays sounds through the engine and measures what comes out: level, peak, strongest frequency,
 * and whether a source still counts as playing. Most tests take the fixture's looping tone of 1000
 * Hz, change a source, mixer or zone, and compare the result with a share of the tone's known
 * level. Where no device runs, the clock goes by the game's frames, 60 to the second, so times can
 * be reckoned in frames. The tests of devices restart Sound with an SDL driver chosen through the
 * environment.
 */
#include "engine/console/Console.h"
#include "engine/content/SoundFileWriter.h"
#include "engine/scene/Assets.h"
#include "engine/sound/SampleStore.h"
#include "engine/sound/SoundDiary.h"
#include "engine/sound/SoundListener.h"
#include "engine/sound/SoundLowPass.h"
#include "engine/sound/SoundReverbZone.h"
#include "engine/sound/SoundSource.h"
#include "engine/sound/mixing/MixingDesk.h"
#include "tests/support/AllocationCount.h"
#include "tests/support/Hearing.h"

#include <SDL2/SDL.h>

#include <csignal>
#include <fcntl.h>
#include <sys/stat.h>
#include <thread>
#include <unistd.h>

namespace test {
namespace {

class SoundTest : public testing::Test {
protected:
    static constexpr float k_ToneLevel = 0.1f; // root mean square

    // A sine peaks at √2 times its root mean square, so a level of 0.1 needs a peak of 0.141. The
    // file on disk may be overwritten by the next call, because its bytes are handed to Assets
    // under the clip's own name.
    Ref<SoundClip> Tone(const std::string& name, float hertz, float seconds) {
        constexpr int k_Rate = 32000;
        std::vector<float> samples(size_t(seconds * k_Rate));
        for (size_t i = 0; i < samples.size(); ++i)
            samples[i] = k_ToneLevel * std::sqrt(2.0f) * float(std::sin(2.0 * k_Pi * hertz * double(i) / k_Rate));
        const Path file = game.options.dataFolder / "tone.wav";
        SoundFileWriter(file, k_Rate, 1).Write(samples);
        Assets::AddFile("sounds/" + name + ".wav", ReadFile(file).value());
        return Assets::Load<SoundClip>(name);
    }

    // The result may be dropped: the object stays in the world and plays on.
    Ref<SoundSource> PlayingLoop() {
        const auto source = Object::Create("Source")->Add<SoundSource>();
        source->SetClip(tone);
        source->loop = true;
        source->Play();
        return source;
    }

    TestGame game;
    // Has to follow game, whose data folder Tone writes to. Half a second holds 500 whole cycles,
    // so the loop closes without a jump.
    Ref<SoundClip> tone = Tone("Tone", 1000, 0.5f);
};

TEST_F(SoundTest, ClipsRunOnTheSoundClockAtTheirPitchHeardOrNot) {
    const auto source = PlayingLoop();
    source->pitch = 1.5f;
    source->volume = 0.5f;
    const Heard heard = Hear(game);
    EXPECT_NEAR(heard.StrongestHertz(500, 2500), 1500, 10);
    EXPECT_NEAR(heard.Level(), k_ToneLevel / 2, 0.001f);

    // Neither frozen time nor a volume of 0 halts the clip. From 0.1 s it has 0.4 s left, which a
    // pitch of 2 plays in 0.2 s or 12 frames: still playing after 11, over after 14.
    Clock::SetTimeScale(0);
    source->loop = false;
    source->volume = 0;
    source->pitch = 2;
    source->SetTime(0.1f);
    source->Play();
    game.Frames(11);
    EXPECT_TRUE(source->IsPlaying());
    game.Frames(3);
    EXPECT_FALSE(source->IsPlaying());
}

TEST_F(SoundTest, OnlyADifferentClipStopsASource) {
    const auto source = PlayingLoop();
    // Setting the clip it already has is no change, so the source plays on.
    source->SetClip(tone);
    EXPECT_TRUE(source->IsPlaying());
    source->SetClip(Tone("Other", 500, 0.1f));
    EXPECT_FALSE(source->IsPlaying());
}

TEST_F(SoundTest, AOneShotOutlivesEverythingButDisabling) {
    const auto source = PlayingLoop();
    source->volume = 0.5f;
    // The volume is taken at the start, 0.5 × 3 = 1.5. Neither the later 0 nor the loss of the
    // clip nor Stop reaches the one-shot.
    source->PlayOnce(Tone("Long", 400, 2), 3);
    source->volume = 0;
    source->SetClip(nullptr);
    source->Stop();
    EXPECT_NEAR(Hear(game).Level(), 1.5f * k_ToneLevel, 0.002f);
    EXPECT_TRUE(source->IsPlaying());

    source->SetEnabled(false);
    source->PlayOnce(tone);
    EXPECT_FALSE(source->IsPlaying());
    EXPECT_EQ(Hear(game).Peak(), 0);
}

TEST_F(SoundTest, StartsStopsAndLoopsDontClick) {
    const auto source = PlayingLoop();
    source->SetClip(Tone("Low", 100, 0.05f));
    SoundRecording recording;
    for (int round = 0; round < 6; ++round) {
        // A quarter of the 10 ms cycle. Without a fade the sound would jump from 0 to 0.141 here,
        // far beyond the step allowed below.
        source->SetTime(0.0025f); // on a crest
        source->Play();
        game.Frames(4);
        source->volume = round % 2 ? 1 : 0.1f;
        game.Frames(4);
        // Only rounds 0 and 3 stop the source; after the others, Play cuts into a sound that is
        // still going.
        if (round % 3 == 0)
            source->Stop();
        game.Frames(2);
    }
    const std::vector<float> samples = recording.Take();
    // Channels are interleaved, so each sample is compared with the one before it in its own
    // channel.
    for (size_t i = k_MixChannels; i < samples.size(); ++i)
        ASSERT_LT(std::abs(samples[i] - samples[i - k_MixChannels]), 0.004f) << i;
}

TEST_F(SoundTest, PlaceDecidesLevelAndSide) {
    Object::Create("Ears")->Add<SoundListener>();
    const auto source = PlayingLoop();
    source->minDistance = 10;
    source->maxDistance = 50;
    source->rolloffCurve = Curve::Line(0, 1, 1, 0);
    // Linear at 40 gives (50 - 40) / (50 - 10) = 0.25. Logarithmic at 20 gives 10 / 20, and at 900
    // it stays at the 10 / 50 of the greatest distance. The custom curve is read at distance / 50,
    // so 10 gives 1 - 0.2. Out of range, a blend of 0.6 leaves the 0.4 that ignores distance.
    // Straight to the side one ear gets √2 and the other nothing, which keeps the power of both
    // together.
    const struct {
        Rolloff rolloff;
        float blend;
        Vec3 position;
        float left, right;
    } cases[] = {
        {Rolloff::Linear, 1, {0, 0, 5}, 1, 1},
        {Rolloff::Linear, 1, {0, 0, 40}, 0.25f, 0.25f},
        {Rolloff::Linear, 0.6f, {0, 0, 90}, 0.4f, 0.4f},
        {Rolloff::Logarithmic, 1, {0, 0, 20}, 0.5f, 0.5f},
        {Rolloff::Logarithmic, 1, {0, 0, 900}, 0.2f, 0.2f},
        {Rolloff::Logarithmic, 1, {5, 0, 0}, 0, 1.414f},
        {Rolloff::Custom, 1, {0, 0, 10}, 0.8f, 0.8f},
        {Rolloff::Linear, 0, {900, 0, 0}, 1, 1},
    };
    for (const auto& it : cases) {
        source->rolloff = it.rolloff;
        source->spatialBlend = it.blend;
        source->GetObject().SetPosition(it.position);
        const Heard heard = Hear(game);
        EXPECT_NEAR(heard.Level(0) / k_ToneLevel, it.left, 0.01f) << ToText(it.position);
        EXPECT_NEAR(heard.Level(1) / k_ToneLevel, it.right, 0.01f) << ToText(it.position);
    }
}

TEST_F(SoundTest, WhatApproachesSoundsHigher) {
    Object::Create("Ears")->Add<SoundListener>();
    const auto source = PlayingLoop();
    source->spatialBlend = 1;
    SoundRecording recording;
    for (int frame = 0; frame < 12; ++frame) {
        // 34.3 m/s is a tenth of the speed of sound, which raises the tone to 1000 / (1 - 0.1) =
        // 1111 Hz.
        source->GetObject().SetPosition({0, 0, 20 - 34.3f * float(frame) / 60});
        game.Frames();
    }
    EXPECT_NEAR(Heard{recording.Take()}.StrongestHertz(800, 1200), 1111, 5);
}

TEST_F(SoundTest, ALowPassMufflesUnlessItIsBypassed) {
    const auto source = PlayingLoop();
    source->GetObject().Add<SoundLowPass>()->cutoff = 250;
    EXPECT_NEAR(Hear(game).Level(), k_ToneLevel / 16, 0.001f); // 12 dB for each of two octaves
    source->bypassesEffects = true;
    EXPECT_NEAR(Hear(game).Level(), k_ToneLevel, 0.001f);
}

TEST_F(SoundTest, ParametersActAlongAChainOfMixers) {
    // Leaf goes through Top into Outer's All. Each -6.02 dB halves the level, so the two on the
    // way make a quarter. Circle feeds itself.
    game.AddAssets(R"({
        "Outer": {"type": "SoundMixer", "buses": [{"name": "All", "volume": -6.02, "volumeParameter": "all"}]},
        "Inner": {"type": "SoundMixer", "output": {"mixer": "Outer", "name": "All"}, "buses": [
            {"name": "Top", "lowPassParameter": "muffle"},
            {"name": "Leaf", "output": "Top", "volume": -6.02, "distortionParameter": "grit"}]},
        "Circle": {"type": "SoundMixer", "output": {"mixer": "Circle", "name": "A"}, "buses": [{"name": "A"}]}})");
    const auto inner = Assets::Load<SoundMixer>("Inner");
    PlayingLoop()->bus = inner->FindBus("Leaf");
    EXPECT_NEAR(Hear(game).Level(), k_ToneLevel / 4, 0.001f);

    // A cutoff at the tone's own frequency takes 3 dB, a factor of 0.707.
    EXPECT_TRUE(inner->SetParameter("muffle", 1000));
    EXPECT_NEAR(Hear(game).Level(), 0.707f * k_ToneLevel / 4, 0.001f);
    inner->SetParameter("grit", 0.5f);
    EXPECT_GT(Hear(game).Level(), k_ToneLevel / 4);
    // -80 dB has to mean silence: as a plain gain it would be 0.0001 and leave a peak above 0.
    Assets::Load<SoundMixer>("Outer")->SetParameter("all", -80);
    EXPECT_EQ(Hear(game).Peak(), 0);

    EXPECT_EQ(inner->Parameter("muffle"), 1000);
    // Parameters and buses are looked up in the mixer itself, not in the one it feeds.
    EXPECT_FALSE(inner->SetParameter("all", 0));
    EXPECT_FALSE(inner->FindBus("All"));
    EXPECT_FALSE(Assets::Load<SoundMixer>("Circle"));
    EXPECT_EQ(game.log.Take("leads back to it"), 1);
}

TEST_F(SoundTest, ABusLeavesRoomWhereItIsToldTo) {
    game.AddAssets(R"({"Roomy": {"type": "SoundMixer", "buses": [
        {"name": "There", "dip": -6.02, "dipCentre": 1000}, {"name": "Elsewhere", "dip": -6.02, "dipCentre": 100}]}})");
    const auto source = PlayingLoop();
    // A dip centred on the tone halves it; one centred on 100 Hz, more than three octaves below,
    // leaves it nearly untouched.
    for (const auto& [bus, share] : {std::pair("There", 0.5f), {"Elsewhere", 1}}) {
        source->bus = Assets::Load<SoundMixer>("Roomy")->FindBus(bus);
        EXPECT_NEAR(Hear(game).Level(), share * k_ToneLevel, 0.01f) << bus;
    }
}

TEST_F(SoundTest, ARecordingKnowsWhatItHeard) {
    SoundDiary diary;
    SoundRecording recording;
    const auto source = PlayingLoop();
    // The diary gets the recording in pieces of a second, so its figures have to add up across
    // them.
    for (int second = 0; second < 12; ++second) {
        source->PlayOnce(tone);
        game.Seconds(1);
        diary.Add(recording.Take(), recording.TakeStarts());
    }
    EXPECT_EQ(diary.MostRepeated(), (std::pair(10, tone->Name())));
    EXPECT_EQ(diary.LoudSamples(), 0u);
    EXPECT_NEAR(diary.Seconds(), 12, 0.1);
    EXPECT_GT(diary.Loudness(1), diary.Loudness(0) - 0.01f);
}

TEST_F(SoundTest, AScheduledSoundWaitsPausesAndEndsByTheClock) {
    const auto source = PlayingLoop();
    source->SetTime(0.25);
    source->PlayAt(Sound::Now() + 0.5);
    // Until its moment comes the source is silent but counts as playing, and its time stays where
    // SetTime put it.
    EXPECT_EQ(Hear(game, 0.4f).Peak(), 0);
    EXPECT_TRUE(source->IsPlaying());
    EXPECT_EQ(source->Time(), 0.25f);

    game.Frames(9);
    source->Pause();
    EXPECT_EQ(Hear(game).Peak(), 0);
    // It was paused after 0.1 s of sound, counted from 0.25, and the time stands still from there.
    EXPECT_NEAR(source->Time(), 0.35f, 1e-4f);
    source->Resume();
    source->StopAt(Sound::Now() + 0.1);
    // Half the level is a quarter of the power: the tone fills a quarter of the recording, and
    // StopAt silences the rest.
    EXPECT_NEAR(Hear(game, 0.2f).Level(), k_ToneLevel / 2, 0.003f);
    EXPECT_FALSE(source->IsPlaying());
}

TEST_F(SoundTest, AnEchoThatIsSentToRingsOnAndAShifterKeepsTheLength) {
    game.AddAssets(R"({"Hall": {"type": "SoundMixer", "buses": [
        {"name": "Echo", "echoDelay": 500, "echoDecay": 0.5, "echoWet": 0.8},
        {"name": "Dry", "send": "Echo", "sendLevel": -6.02, "pitchParameter": "pitch"}]}})");
    const auto source = PlayingLoop();
    source->Stop();
    source->bus = Assets::Load<SoundMixer>("Hall")->FindBus("Dry");
    SoundRecording recording;
    source->PlayOnce(tone);
    // 30 frames are 0.5 s, the length of both the clip and the echo's delay. First comes the dry
    // sound, then the echo, sent at 0.5 and mixed at 0.8, which makes 0.4; each further round
    // halves it.
    for (const float share : {1.0f, 0.4f, 0.2f, 0.1f}) {
        game.Frames(30);
        EXPECT_NEAR(Heard{recording.Take()}.Level(), share * k_ToneLevel, 0.001f);
    }

    source->bus.SetParameter("pitch", 1.5f);
    source->PlayOnce(tone);
    EXPECT_NEAR(Hear(game, 0.4f).StrongestHertz(500, 2500), 1500, 50);
}

TEST_F(SoundTest, AReverbZoneAnswersOnlyWhileTheListenerIsInIt) {
    const auto ears = Object::Create("Ears");
    ears->Add<SoundListener>();
    Object::Create("Cave")->Add<SoundReverbZone>()->level = 0;
    const auto source = Object::Create("Source")->Add<SoundSource>();
    SoundRecording recording;
    // Waits out the half second of the clip itself, so that only the reverb is left to be heard.
    const auto tailAfter = [&](float seconds) {
        source->PlayOnce(tone);
        game.Seconds(0.5f + seconds);
        return Hear(game).Level() / k_ToneLevel;
    };
    EXPECT_GT(tailAfter(0), 0.05f);
    EXPECT_LT(tailAfter(1.5f), 0.002f);
    // The zone stays at the origin, and this is outside its reach.
    ears->SetPosition({0, 0, 16});
    EXPECT_LT(tailAfter(0), 0.002f);
}

TEST_F(SoundTest, SamplesAreReadOnlyToBeHeardAndMakeRoomForOthers) {
    const auto source = PlayingLoop();
    const auto play = [&](const char* name) {
        source->SetClip(Assets::Load<SoundClip>(name));
        source->SetTime(5);
        source->Play();
    };
    play("Sound/MusicEnding");
    // Nothing records during these frames, so the playing clip has no samples read for it.
    game.Frames(2);
    EXPECT_EQ(SampleStore::BytesHeld(), 0u);
    for (const char* name :
         {"Sound/MusicEnding", "Sound/MusicColdWaltz", "Sound/MusicColdDrips", "Sound/MusicGarage"}) {
        play(name);
        EXPECT_GT(Hear(game).Peak(), 0.001f) << name;
        // The ceiling has to hold after each clip, not just at the end.
        EXPECT_LT(SampleStore::BytesHeld(), 15'000'000u);
    }

    Assets::AddFile("sounds/Lost.clip", "10");
    // A clip that can't be sounded gives silence and a single line in the log.
    play("Lost");
    EXPECT_EQ(Hear(game).Peak(), 0);
    EXPECT_EQ(game.log.Take("\"Lost\" stays silent"), 1);
}

TEST_F(SoundTest, ACrowdNeitherClipsNorDrownsWhatMattersNorAllocates) {
    // Together these would peak at 80 × 0.2 × 0.141, about 2.3, yet the mix is held at 0.85.
    for (int i = 0; i < 80; ++i)
        PlayingLoop()->volume = 0.2f;
    const auto important = PlayingLoop();
    important->SetClip(Tone("Important", 400, 0.5f));
    important->priority = 0;
    important->volume = 0.1f;
    // SetClip has stopped the source, so it must be started again.
    important->Play();
    // A volume that is no number must not spoil the whole sum.
    PlayingLoop()->volume = std::nanf("");

    const Heard heard = Hear(game, 0.2f);
    EXPECT_NEAR(heard.Peak(), 0.85f, 0.001f);
    EXPECT_NEAR(heard.StrongestHertz(200, 600), 400, 2);

    // Counting begins once the crowd is already playing, so what its start allocates is left out.
    const AllocationCount allocations;
    game.Frames(5);
    EXPECT_EQ(allocations.Get(), 0u);
}

TEST_F(SoundTest, TheDeskAllocatesNothingAsVoicesComeAndGo) {
    const SoundBus world = Assets::Load<SoundMixer>("Sound/GameMixer")->FindBus("World");
    world.SetParameter("EchoSend", 0);
    const VoiceOrder voice{.waveform = tone->GetWaveform(), .bus = world.Strip(), .gains = {1, 1}, .reverbShare = 1};
    MixOrder order{std::vector(100, voice)};
    MixingDesk desk;
    std::array<float, 256> samples;

    const AllocationCount allocations;
    // The inner loop raises id by 100 a round, so each of the ten rounds replaces all voices with
    // new ones.
    for (uint64_t id = 0; id < 1000;) {
        for (VoiceOrder& each : order.voices)
            each.id = ++id;
        desk.Assign(order);
        desk.Render(samples);
    }
    EXPECT_EQ(allocations.Get(), 0u);
}

TEST_F(SoundTest, WithoutADeviceTheClockGoesOn) {
    // SDL has no driver of this name, so no device opens and the frames drive the clock: 30 of
    // them make 0.5 s.
    setenv("SDL_AUDIODRIVER", "none", 1);
    Sound::Stop();
    Sound::Start(true);
    unsetenv("SDL_AUDIODRIVER");
    game.Frames(30);
    EXPECT_NEAR(Sound::Now(), 0.5, 1e-4);
    EXPECT_EQ(game.log.Take("runs without sound"), 1);
}

TEST_F(SoundTest, ALostDeviceIsReplacedWhileTheClockGoesOn) {
    SDL_version version;
    SDL_GetVersion(&version);
    if (version.patch >= 50)
        GTEST_SKIP() << "this SDL 2 runs on SDL 3, which replaces a lost device by itself";
    const Path file = game.options.dataFolder / "heard.raw", pipe = game.options.dataFolder / "pipe";
    ASSERT_EQ(::mkfifo(pipe.c_str(), 0600), 0);
    // Opening a pipe for writing waits for a reader, so one must be there before Start.
    // Non-blocking, because this side would otherwise wait for a writer.
    const int listener = ::open(pipe.c_str(), O_RDONLY | O_NONBLOCK);
    setenv("SDL_AUDIODRIVER", "disk", 1);
    setenv("SDL_DISKAUDIOFILE", pipe.c_str(), 1);
    Sound::Stop();
    Sound::Start(true);
    // Has to come before the reader closes, since by default writing to a pipe without a reader
    // ends the process.
    std::signal(SIGPIPE, SIG_IGN);
    ::close(listener); // now writing fails
    PlayingLoop();
    const auto playUntilLogged = [&](const char* line) {
        for (int frame = 0; frame < 3000; ++frame) {
            game.Frames();
            // The device works in real time, so the frames must leave it some; 3000 of them bound
            // the wait.
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
            if (game.log.Take(line) > 0)
                return true;
        }
        return false;
    };
    EXPECT_TRUE(playUntilLogged("sound device is gone"));
    const double loss = Sound::Now();
    // With the device gone the frames carry the clock on.
    game.Seconds(1.5f);
    EXPECT_NEAR(Sound::Now() - loss, 1.5, 0.1);

    // The next attempt to open the device finds an ordinary file to write to.
    setenv("SDL_DISKAUDIOFILE", file.c_str(), 1);
    EXPECT_TRUE(playUntilLogged("sound again, through disk"));
    Sound::Stop();
    std::signal(SIGPIPE, SIG_DFL);
    for (const char* variable : {"SDL_AUDIODRIVER", "SDL_DISKAUDIOFILE"})
        unsetenv(variable);
    // Silence is written as zero bytes, so this many others show that the loop was sounding again.
    EXPECT_GT(std::ranges::count_if(ReadFile(file).value_or(""), [](char byte) { return byte != 0; }), 10'000);
    Sound::Start(false);
}

TEST_F(SoundTest, TheCommandWritesAFile) {
    PlayingLoop();
    const Path file = game.options.dataFolder / "heard.wav";
    Console::SetOutputFolder(game.options.dataFolder);
    Console::Run("sound heard.wav");
    Console::SetOutputFolder(std::nullopt);
    game.Seconds(1);
    game.Stop();
    // Dividing by the bytes of one second gives the length in seconds; the file's header
    // disappears in the tolerance.
    EXPECT_NEAR(double(std::filesystem::file_size(file)) / (k_MixRate * k_MixChannels * sizeof(int16_t)), 1, 0.02);
}

TEST_F(SoundTest, ADeviceDrivesTheClockInsteadOfTheFrames) {
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    Sound::Stop();
    Sound::Start(true);
    const auto source = Object::Create("Source")->Add<SoundSource>();
    SoundRecording recording;
    source->PlayOnce(Tone("Short", 1000, 0.25f));
    // These frames pass faster than real time. By their clock the clip would be over after 15, but
    // here the device decides.
    for (int wait = 0; wait < 2000 && source->IsPlaying(); ++wait) {
        game.Frames();
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    game.Frames(); // fetches what the device mixed during the last
    const Heard heard{recording.Take()};
    // Level squared times length gives the seconds the tone sounded, however much silence
    // surrounds it.
    EXPECT_FALSE(source->IsPlaying());
    // An order that just misses the device loses a block or two. By the frames' clock an eighth would be heard.
    EXPECT_NEAR(Square(heard.Level() / k_ToneLevel) * heard.Frames() / k_MixRate, 0.25f, 0.05f);
}

} // namespace
} // namespace test
