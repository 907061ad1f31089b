// What players see of the real game at 1280 x 720: how soon the title comes, how many frames a second, and the longest
// one; and what a frame costs, and each effect of it.
//
//     bench-frame [start|STRETCH|effects...] [LEVEL...] [xTRIES]     everything at levels 0 and 5 unless some are named
//
// Of several tries it prints the slowest.
// On a busy machine only the processor times mean anything: "main" is the game's own thread, "all" the whole process.
#include "bench/frame/Effects.h"
#include "bench/frame/Start.h"
#include "bench/frame/Stretches.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"

#include <cstdio>

using namespace engine;

int main(int argc, char** argv) {
    const std::vector<std::string> known = bench::StretchNames();
    std::vector<std::string> stretches;
    std::vector<int> levels;
    bool withStart = false, withEffects = false;
    int tries = 1;
    for (const std::string_view word : std::span(argv + 1, argv + argc)) {
        if (std::ranges::count(known, word) > 0)
            stretches.emplace_back(word);
        else if (word == "start")
            withStart = true;
        else if (word == "effects")
            withEffects = true;
        else if (const auto count = ParseNumber(word.substr(1)); count && word[0] == 'x')
            tries = int(*count);
        else if (const auto level = ParseNumber(word))
            levels.push_back(int(*level));
        else
            return std::printf("Name start, stretches (%s), effects, quality levels, and tries such as x5.\n",
                               Join(known, ", ").c_str()),
                   1;
    }
    if (stretches.empty() && !withStart && !withEffects) {
        stretches = known;
        withStart = withEffects = true;
    }
    if (levels.empty())
        levels = {0, 5};

    Log::SetTerminalLevel(LogLevel::Warning);
    if (withStart)
        bench::MeasureStart();
    // In this order, for a window's end shuts down the display that headless pictures keep.
    if (withEffects && !bench::MeasureEffects(levels))
        return 1;
    return !stretches.empty() && !bench::MeasureStretches(stretches, levels, tries);
}
