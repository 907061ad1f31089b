// What mixing costs: a loaded truck hooting through the ford, under the waterfall and three stems, with echo and reverb
// on top. The same drive is run unheard and heard; the difference is the mixer's, with the handing over of its orders.
#include "engine/console/Console.h"
#include "engine/sound/SampleStore.h"
#include "tests/support/TestAudio.h"

#include <cstdio>
#include <ctime>

namespace {

using namespace test;

constexpr int k_Frames = 240, k_Rounds = 5;
constexpr double k_MostOfACore = 0.05;

struct Cost {
    double seconds; // of the processor
    size_t sources, sampleBytes;
};

Cost Drive(bool isHeard) {
    TestGame game("AmberValley");
    game.Seconds(1.5f);
    game.Spawn(R"({"template": "audio/Cave", "position": [0, 0, 372]})");
    for (const char* command : {"Place Road 310", "TestLoad 4 PKG_Eggs", "follow Road 50"})
        Console::Run(command);
    AudioManager::ForceSequence("All", true, true);
    std::optional<SoundRecording> recording;
    if (isHeard)
        recording.emplace();
    game.Seconds(4);
    Console::Run("press Horn 3");

    Cost cost{};
    const std::clock_t start = std::clock();
    for (int frame = 0; frame < k_Frames; ++frame) {
        game.Frames();
        if (recording)
            recording->Take();
        if (frame == k_Frames / 2)
            cost.sources = TestAudio::PlayingClips().size();
    }
    cost.seconds = double(std::clock() - start) / CLOCKS_PER_SEC;
    cost.sampleBytes = SampleStore::BytesHeld();
    return cost;
}

} // namespace

int main() {
    Log::SetTerminalLevel(LogLevel::Error);
    Cost unheard{1e9}, heard{1e9};
    for (int round = 0; round < k_Rounds; ++round) {
        unheard = std::ranges::min(unheard, Drive(false), {}, &Cost::seconds);
        heard = std::ranges::min(heard, Drive(true), {}, &Cost::seconds);
    }
    const double played = k_Frames / 60.0, share = (heard.seconds - unheard.seconds) / played;
    std::printf("The game unheard: %.2f %% of a core. Mixing %zu sources: %.2f %% more, and %.1f MB of samples.\n",
                100 * unheard.seconds / played, heard.sources, 100 * share, double(heard.sampleBytes) / 1e6);
    return share < k_MostOfACore ? 0 : 1;
}
