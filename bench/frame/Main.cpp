// What a frame of the real game costs at 1280 x 720, and what each effect takes of it.
//
//     bench-frame [STRETCH|effects...] [LEVEL...]     everything at levels 0 and 5 unless some are named
//
// On a busy machine only the processor times mean anything: "main" is the game's own thread, "all" the whole process.
#include "bench/frame/Effects.h"
#include "bench/frame/Stretches.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"

#include <cstdio>

using namespace engine;

int main(int argc, char** argv) {
    const std::vector<std::string> known = bench::StretchNames();
    std::vector<std::string> stretches;
    std::vector<int> levels;
    bool withEffects = false;
    for (const std::string_view word : std::span(argv + 1, argv + argc)) {
        if (std::ranges::count(known, word) > 0)
            stretches.emplace_back(word);
        else if (word == "effects")
            withEffects = true;
        else if (const auto level = ParseNumber(word))
            levels.push_back(int(*level));
        else
            return std::printf("Name stretches (%s), effects, and quality levels.\n", Join(known, ", ").c_str()), 1;
    }
    if (stretches.empty() && !withEffects) {
        stretches = known;
        withEffects = true;
    }
    if (levels.empty())
        levels = {0, 5};

    Log::SetTerminalLevel(LogLevel::Warning);
    // In this order, for a window's end shuts down the display that headless pictures keep.
    if (withEffects && !bench::MeasureEffects(levels))
        return 1;
    return !stretches.empty() && !bench::MeasureStretches(stretches, levels);
}
