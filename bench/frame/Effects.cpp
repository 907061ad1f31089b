/*
 * Rewrites every "picture" command of a drive into "weigh", then plays the drive once for each
 * quality level and prints what an effect costs. The names of the effects are gathered from the
 * files ending in "-without.png" before the drive starts. While it plays, the picture with the
 * effect leaves its cost in s_CostWith, and the one without it prints the pair, so the drive must
 * take them in that order.
 */
#include "bench/frame/Effects.h"

#include "bench/frame/ProcessorTime.h"
#include "engine/console/Console.h"
#include "engine/core/Text.h"
#include "engine/render/Quality.h"
#include "engine/render/Rendering.h"
#include "tests/support/TestDrive.h"

#include <cstdio>

namespace bench {
namespace {

using namespace engine;

constexpr int k_Tries = 5;

std::set<std::string> s_Effects;
double s_CostWith = 0;

// Other work can only add processor time, so the least of the tries comes nearest to the true
// cost.
double CostOfPicture() {
    double least = INFINITY;
    for (int i = 0; i < k_Tries; ++i) {
        const ProcessorTime time;
        Rendering::TakeSnapshot();
        least = std::min(least, time.OfProcess());
    }
    return least;
}

// Empty unless the file shows a place without an effect.
std::string EffectLeftOutOf(std::string_view file) {
    constexpr std::string_view k_Ending = "-without.png";
    // "fog-without.png" gives "fog", which is also the stem of "fog.png".
    return file.ends_with(k_Ending) ? std::string(file.substr(0, file.size() - k_Ending.size())) : "";
}

CONSOLE_COMMAND("weigh", "FILE", "Stands in for \"picture\".") {
    if (s_Effects.contains(Path(line.Text(0)).stem())) {
        s_CostWith = CostOfPicture();
    } else if (const std::string effect = EffectLeftOutOf(line.Text(0)); !effect.empty()) {
        const double without = CostOfPicture();
        std::printf("%-24s %5d %7.1f %7.1f %6.2f\n", effect.c_str(), Quality::Level(), s_CostWith, without,
                    s_CostWith / without);
        std::fflush(stdout);
    }
}

} // namespace

bool MeasureEffects(std::span<const int> levels) {
    std::puts("effect                   level  all ms without  ratio");
    // The first level whose drive fails ends the run, and later levels are not played.
    return std::ranges::all_of(levels, [](int level) {
        DriveFile file = DriveFile::Parse(Format("0 call GameSetup.SetQuality {}\ninclude all.txt", level), "effects",
                                          test::TestDrive::ShippedFolder() / "looks");
        for (DriveLine& line : file.lines)
            if (line.command.Name() == "picture") {
                s_Effects.insert(EffectLeftOutOf(line.command.Text(0)));
                line.command = CommandLine({"weigh", line.command.Text(0)});
            }
        test::TestDrive drive;
        drive.options.screenWidth = 1280;
        drive.options.screenHeight = 720;
        return drive.Play(std::move(file)) == 0;
    });
}

} // namespace bench
