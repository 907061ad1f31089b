// What the game sounds like, in figures, and what mixing costs.
//
//   ./check bench sound            all of it
//   ./check bench sound mixing     only the cost: a loaded truck hooting through the ford, under the waterfall, with
//   echo
//                                  and reverb on top. The same drive is run unheard and heard; the difference is the
//                                  mixer's.
#include "engine/console/Console.h"
#include "engine/sound/SampleStore.h"
#include "engine/sound/SoundDiary.h"
#include "game/audio/voice/PhonemeSystem.h"
#include "tests/support/TestAudio.h"

#include <cstdio>
#include <ctime>

namespace {

using namespace test;

// Set by any figure that misses its mark and never cleared, so one miss makes the exit code 1
// while the remaining figures are still printed.
bool s_HasFailed = false;

// Prints a figure, and what it must reach.
void Tell(bool isMet, const std::string& figure) {
    std::printf("%s %s\n", isMet ? "    " : "BAD ", figure.c_str());
    s_HasFailed |= !isMet;
}

void Run(std::initializer_list<const char*> commands) {
    for (const char* command : commands)
        Console::Run(command);
}

// Runs the game and gathers what it plays. The recording is emptied into the diary after every
// frame, so the diary holds one unbroken stretch of sound even over several calls of Hear.
class Listening {
public:
    void Hear(TestGame& game, float seconds) {
        // Counts 60 frames to the second, so 4 s are 240 frames.
        for (int frame = 0; frame < seconds * 60; ++frame) {
            game.Frames();
            diary.Add(recording.Take(), recording.TakeStarts());
        }
    }

    SoundDiary diary;
    SoundRecording recording;
};

// Ten minutes at 45 km/h, in rounds over the stretches of road that have no gate and no chase.
void DriveThrough(const char* valley, std::initializer_list<std::pair<int, int>> stretches) {
    TestGame game(valley);
    game.Seconds(1.5f);
    Listening drive;
    // Looked at only between rounds, so the last one is always finished. AmberValley's stretches
    // of 660 and 100 m take 60.8 s at 12.5 m/s, which makes ten rounds and 608 s.
    while (drive.diary.Seconds() < 600) {
        for (const auto& [from, to] : stretches) {
            Console::Run(Format("Place Road {}", from));
            Console::Run("follow Road 45");
            drive.Hear(game, float(to - from) / 12.5f);
        }
    }

    // If no piece comes twice, the shortest gap stays 600 and meets the mark.
    double shortest = 600, silence = 0, end = 0;
    std::map<std::string, double> last;
    for (const SoundStart& start : drive.diary.Starts()) {
        // MusicRest is not counted as music, so the time it plays falls under silence.
        if (!start.clip.starts_with("Sound/Music") || start.clip == "Sound/MusicRest")
            continue;
        // The gap since the last piece ended; where two overlap it would be negative, and counts
        // as none.
        silence += std::max(0.0, start.seconds - end);
        end = start.seconds + Assets::Load<SoundClip>(start.clip)->Length();
        // The first start of a clip is only stored. Later ones are measured from the stored start,
        // which they then replace: starts at 10, 350 and 700 s give gaps of 340 and 350, so 340
        // remains.
        const auto [before, isFirst] = last.try_emplace(start.clip, start.seconds);
        if (!isFirst)
            shortest = std::min(shortest, start.seconds - std::exchange(before->second, start.seconds));
    }
    const SoundDiary& heard = drive.diary;
    std::printf("%s, ten minutes at 45 km/h: %s\n", valley, heard.Summary().c_str());
    // The silence is in seconds out of 600, so a sixth of it is the percentage: 60 s are 10 %.
    Tell(shortest >= 300, Format("{} pieces of music, none again before {:F0} s; {:F0} % of the time without any",
                                 last.size(), shortest, silence / 6));
    Tell(heard.Loudness(0.9f) - heard.Loudness(0.1f) >= 4,
         Format("from {:F1} LUFS in quiet moments to {:F1}", heard.Loudness(0.1f), heard.Loudness(0.9f)));
    Tell(heard.MostRepeated().first <= 6, Format("the same clip {} times within 10 s", heard.MostRepeated().first));
}

void DriveSteadily() {
    TestGame game("AmberValley");
    game.Seconds(1.5f);
    Run({"Place Road 40", "follow Road 45"});
    game.Seconds(3);
    // Hears only the named buses for a while, cuts away what lies below the lowest and above the
    // highest frequency, and gives the level left in decibels. Twice the amplitude is about 6 dB
    // more. The game moves on while it listens, so the order of the calls decides which part of
    // the drive each one hears.
    const auto level = [&](std::string_view buses, float seconds, float lowest, float highest) {
        Heard heard = Solo(game, buses, seconds);
        Filter high, low;
        high.Tune(lowest, k_MixRate);
        low.Tune(highest, k_MixRate);
        for (size_t i = 0; i < heard.samples.size(); i += k_MixChannels)
            heard.samples[i] = low.Step(high.Step(heard.samples[i]).high).low;
        return 20 * std::log10(heard.Level());
    };
    // Taken soon after the start and compared with the same band after 19 s more on the road, by
    // when the engine should have dropped by 4 dB.
    const float pulling = level("Engine", 1, 50, 4000);
    game.Seconds(19);
    const float steady = level("Engine", 2, 50, 4000);
    Tell(pulling - steady >= 4, Format("the engine steps back {:F1} dB at a steady speed", pulling - steady));
    const float engine = level("Engine", 4, 160, 250), music = level("SceneMusic", 4, 160, 250);
    // The music may lie up to 3 dB under the engine: at -32 dB against -30 it passes, and the
    // printed figure is -2.0.
    Tell(music > engine - 3, Format("from 160 to 250 Hz the music lies {:F1} dB over the engine", music - engine));
}

void HootAtTheHerd() {
    TestGame game("AmberValley");
    game.Seconds(1.5f);
    const Ref<Object> sheep = World::FindObject("Sheep3");
    Console::Run(Format("Place Road {}", sheep->Position().z - 12));
    game.Seconds(2);
    Console::Run("press Horn 0.3"); // it answers the bubble that tells of the horn
    game.Seconds(1);
    // Made only after the first hoot, so the bleats counted start with the second.
    Listening herd;
    Console::Run("press Horn 0.5");
    herd.Hear(game, 4);
    std::vector<double> bleats;
    for (const SoundStart& start : herd.diary.Starts())
        if (Contains(start.clip, "Sheep") || Contains(start.clip, "Lamb"))
            bleats.push_back(start.seconds);
    // Starts at 1 s, so wider gaps are printed as 1000 ms. With fewer than two bleats it would
    // stay there and pass, which is why their number is asked for as well.
    double nearest = 1;
    for (size_t i = 1; i < bleats.size(); ++i)
        nearest = std::min(nearest, bleats[i] - bleats[i - 1]);
    Tell(bleats.size() > 1 && nearest >= 0.03,
         Format("{} bleats, {:F0} ms apart or more", bleats.size(), 1000 * nearest));
}

void CrashAndTalk() {
    TestGame game("AmberValley");
    game.Seconds(1.5f);
    // Hears both drives, the one backwards from the start and the fast one from 300, so a loud
    // sample in either fails the figure.
    Listening crash;
    Run({"Place Road 0 back", "follow", "press Throttle 5"});
    crash.Hear(game, 6);
    Run({"Place Road 300", "follow Road 90"});
    crash.Hear(game, 8);
    Tell(crash.diary.LoudSamples() == 0, Format("{} samples above -1 dB in a crash", crash.diary.LoudSamples()));

    Run({"follow", "Place Road 0"});
    game.Seconds(3);
    AudioManager::DialogStart();
    AudioManager::MuteCarSounds();
    game.Spawn(R"({"template": "audio/Hush"})");
    // A fresh diary, so that the crash has no part in the loudness of the world during a talk.
    Listening world;
    world.Hear(game, 5);
    // Read before the voice speaks, so it holds the hushed world alone. It must lie between -32.5
    // and -27.5.
    const float rest = world.diary.Loudness(0.5f);
    const Ref<PhonemeSystem> voice = AudioManager::Instance()->phonemeSystem;
    voice->Settings = Assets::Load<PhonemeSettings>("Voice/Tilda");
    voice->SetPhonemes();
    voice->SayDialogue("Eggs to Ada, in the village, and mind the ford on your way there", nullptr, 1, false);
    Heard heard = Solo(game, "Dialogue", 2);
    Tell(std::abs(rest + 30) <= 2.5f, Format("during a talk the world has {:F1} LUFS", rest));

    // The full level has to be read before the loop, which overwrites the samples with what lies
    // above 5 kHz.
    const float all = heard.Level();
    Filter breath;
    breath.Tune(5000, k_MixRate);
    for (size_t i = 0; i < heard.samples.size(); i += k_MixChannels)
        heard.samples[i] = breath.Step(heard.samples[i]).high;
    // A ratio of amplitudes in decibels: a tenth is -20, and the mark of -45 is a little over half
    // a percent.
    const float share = 20 * std::log10(heard.Level() / all);
    Tell(share > -45, Format("above 5 kHz Tilda's voice has {:F0} dB of its level", share));
}

// Mixing

constexpr int k_Frames = 240, k_Rounds = 5;
// As a share of one core's time: 0.02 is 2 %.
constexpr double k_MostOfACore = 0.02;

struct Cost {
    double seconds; // of the processor
    size_t sources, sampleBytes;
};

// Plays the same loaded drive either way; the recording is the one difference, so the difference
// in time is the price of mixing.
Cost Drive(bool isHeard) {
    TestGame game("AmberValley");
    game.Seconds(1.5f);
    game.Spawn(R"({"template": "audio/Cave", "position": [0, 0, 372]})");
    Run({"Place Road 310", "TestLoad 4 PKG_Eggs", "follow Road 50"});
    AudioManager::ForceSequence("Tune", true, true);
    std::optional<SoundRecording> recording;
    if (isHeard)
        recording.emplace();
    // The scene, the load and the first seconds are over before the clock starts, so loading stays
    // out of the cost.
    game.Seconds(4);
    Console::Run("press Horn 3");

    Cost cost{};
    // Counts the processor time of the whole process, so work on other threads is included and
    // waiting is not.
    const std::clock_t start = std::clock();
    for (int frame = 0; frame < k_Frames; ++frame) {
        game.Frames();
        // Taken every frame, so that the sound is mixed as the game goes and does not pile up.
        if (recording)
            recording->Take();
        // Halfway is 2 s after the horn was pressed for 3, so it still sounds and is among the
        // sources.
        if (frame == k_Frames / 2)
            cost.sources = TestAudio::PlayingClips().size();
    }
    cost.seconds = double(std::clock() - start) / CLOCKS_PER_SEC;
    cost.sampleBytes = SampleStore::BytesHeld();
    return cost;
}

void Mix() {
    // So high that the first round replaces both.
    Cost unheard{1e9}, heard{1e9};
    // The two kinds take turns, so a slow spell of the machine does not fall on one alone, and the
    // cheapest run of each is kept.
    for (int round = 0; round < k_Rounds; ++round) {
        unheard = std::ranges::min(unheard, Drive(false), {}, &Cost::seconds);
        heard = std::ranges::min(heard, Drive(true), {}, &Cost::seconds);
    }
    // The 240 frames are 4 s of play. If the drive costs 0.40 s unheard and 0.44 s heard, mixing
    // takes 0.04 / 4, or 1 % of a core, beside the game's 10 %.
    const double played = k_Frames / 60.0, share = (heard.seconds - unheard.seconds) / played;
    Tell(share < k_MostOfACore,
         Format("mixing {} sources takes {:F2} % of a core beside the game's {:F2} %, and {:F1} MB of samples",
                heard.sources, 100 * share, 100 * unheard.seconds / played, double(heard.sampleBytes) / 1e6));
}

} // namespace

int main(int count, char** arguments) {
    Log::SetTerminalLevel(LogLevel::Error);
    // Any other first word, or none, runs everything. Each part makes its own game and ends it on
    // return, so no state passes from one to the next.
    if (count < 2 || std::string_view(arguments[1]) != "mixing") {
        DriveSteadily();
        HootAtTheHerd();
        CrashAndTalk();
        DriveThrough("AmberValley", {{40, 700}, {860, 960}});
        DriveThrough("ColdWater", {{60, 560}, {960, 1300}});
    }
    Mix();
    return s_HasFailed;
}
