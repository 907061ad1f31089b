// What a frame of the real game costs, in a window of 1280 x 720 that needs no display.
//
//     bench-frame [STRETCH...] [LEVEL...]     all stretches at levels 0, 1, 3 and 5 unless some are named
//
// On a busy machine only the processor times mean anything: "main" is the game's own thread, "all" the whole process.
#include "engine/console/Console.h"
#include "engine/core/Stopwatch.h"
#include "engine/render/Rendering.h"
#include "engine/render/device/Picture.h"
#include "game/foundation/settings/GameSetup.h"
#include "game/performance/warmup/ShaderWarmupController.h"
#include "tests/support/WindowedGame.h"

#include <cstdio>
#include <ctime>

using namespace test;

namespace {

struct Stretch {
    std::string_view name, scene;
    float fromZ;
    bool withHeadlamps = false;
};

constexpr Stretch k_Stretches[] = {{"village", "AmberValley", 205},
                                   {"ford", "AmberValley", 350},
                                   {"forest", "AmberValley", 630},
                                   {"harbour", "ColdWater", 375, true}};
constexpr float k_RunUp = 4, k_Length = 24; // metres
constexpr int k_MostFrames = 600;           // in case the truck is stuck

double ProcessorMilliseconds(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

float TruckZ() {
    return World::FindObject("TruckBody")->Position().z;
}

// With MESA_SHADER_CACHE_DISABLE=true these are the times of a first start.
void WarmUp(TestGame& game) {
    double whole = 0, longest = 0;
    int frames = 0;
    for (; Core::ShaderWarmupController::IsWarmingUp(); ++frames) {
        const double before = ProcessorMilliseconds(CLOCK_THREAD_CPUTIME_ID);
        game.Frames();
        const double taken = ProcessorMilliseconds(CLOCK_THREAD_CPUTIME_ID) - before;
        whole += taken;
        longest = std::max(longest, taken);
    }
    if (frames > 0)
        std::printf("(warm-up: %d frames, %.0f main ms, the longest %.0f)\n", frames, whole, longest);
}

void Enter(TestGame& game, const Stretch& stretch, int level) {
    Core::GameSetup::SetQuality(level);
    Console::Run(Format("scene {}", stretch.scene));
    WarmUp(game);
    for (const float end = Clock::UnscaledTime() + 1.2f; Clock::UnscaledTime() < end;) // the cover fades
        game.Frames();
    Console::Run(Format("Place Road {}", stretch.fromZ - k_RunUp));
    if (stretch.withHeadlamps)
        Console::Run("press LowBeamLights");
    Console::Run("follow Road 45");
    for (int frame = 0; frame < k_MostFrames && (frame < 3 || TruckZ() < stretch.fromZ); ++frame)
        game.Frames();
}

void Measure(TestGame& game, const Stretch& stretch, int level) {
    const double main = ProcessorMilliseconds(CLOCK_THREAD_CPUTIME_ID);
    const double all = ProcessorMilliseconds(CLOCK_PROCESS_CPUTIME_ID);
    const Stopwatch whole;
    double longest = 0, draws = 0, triangles = 0;
    Entity counter;
    Rendering::Built.Subscribe(&counter, [&](const Picture& picture) {
        draws += double(picture.draws.size());
        triangles += picture.TriangleCount();
    });
    int frames = 0;
    for (; frames < k_MostFrames && TruckZ() < stretch.fromZ + k_Length; ++frames) {
        const Stopwatch frame;
        game.Frames();
        longest = std::max(longest, frame.Milliseconds());
    }
    std::printf("%-8s %5d %8.1f %10.0f %7.1f %7.1f %6.0f %9.0f\n", std::string(stretch.name).c_str(), level,
                frames / whole.Seconds(), longest, (ProcessorMilliseconds(CLOCK_THREAD_CPUTIME_ID) - main) / frames,
                (ProcessorMilliseconds(CLOCK_PROCESS_CPUTIME_ID) - all) / frames, draws / frames, triangles / frames);
    std::fflush(stdout);
    Console::Run("follow");
}

} // namespace

int main(int argc, char** argv) {
    std::vector<Stretch> stretches;
    std::vector<int> levels;
    for (const std::string_view word : std::span(argv + 1, argv + argc)) {
        if (const auto* named = std::ranges::find(k_Stretches, word, &Stretch::name); named != std::end(k_Stretches))
            stretches.push_back(*named);
        else if (const auto level = ParseNumber(word))
            levels.push_back(int(*level));
        else
            return std::puts("Name stretches (village, ford, forest, harbour) and quality levels."), 1;
    }
    if (stretches.empty())
        stretches.assign(std::begin(k_Stretches), std::end(k_Stretches));
    if (levels.empty())
        levels = {0, 1, 3, 5};

    Log::SetTerminalLevel(LogLevel::Warning);
    WindowedGame game;
    game.options.screenWidth = 1280;
    game.options.screenHeight = 720;
    game.options.firstScene = "Menu";
    game.Restart();
    WarmUp(game);
    std::printf("%s\nstretch  level frames/s longest ms main ms  all ms  draws triangles\n",
                Rendering::Gpu().name.c_str());
    for (const Stretch& stretch : stretches)
        for (const int level : levels) {
            Enter(game, stretch, level);
            Measure(game, stretch, level);
        }
}
