/*
 * Writes one long drive out of pieces of text, plays it in a single game, and prints a row of
 * figures for each stretch and level. The drive steers the measuring through console commands:
 * "count" starts a Measurement, "counted" turns it into a Try, and "report" sums up the tries and
 * clears them. They must come in that order, as each uses what the one before has left in the
 * shared variables.
 */
#include "bench/frame/Stretches.h"

#include "bench/frame/ProcessorTime.h"
#include "engine/console/Console.h"
#include "engine/core/Stopwatch.h"
#include "engine/platform/Window.h"
#include "engine/render/Quality.h"
#include "engine/render/Rendering.h"
#include "engine/render/device/Picture.h"
#include "tests/support/TestDrive.h"
#include "tests/support/WindowedGame.h"

#include <cstdio>

namespace bench {
namespace {

using namespace engine;

struct Stretch {
    std::string name, entering, trying; // the second part is played for each try, and says "count" where that begins
};

std::string Enter(std::string_view scene) {
    return Format("include looks/afresh.txt\n+0 scene {}\n+0 wait ShaderWarmupController.IsWarmingUp == false WITHIN "
                  "300\n+1.2 follow\n",
                  scene);
}

// Begins as the cover lifts.
std::string Arrive(std::string_view scene) {
    return Format("include looks/afresh.txt\n+0 scene {}\n+0.1 wait ShaderWarmupController.IsWarmingUp == false WITHIN "
                  "300\n+0 wait Fade:OpacityGroup.alpha < 1 WITHIN 10\n+0 count\n+4 follow\n",
                  scene);
}

// Starts before the measured piece so that the truck is up to speed when counting begins.
// Along(205) places it at 201 and counts from 205 to 229; at 45 km/h, or 12.5 m/s, that takes
// about 1.9 s.
std::string Along(float fromZ, float kmh = 45, float runUp = 4, float length = 24) {
    return Format("+0 Place Road {}\n+0 follow Road {}\n+0.2 wait TruckBody:Object.Position.z > {} WITHIN 30\n"
                  "+0 count\n+0 wait TruckBody:Object.Position.z > {} WITHIN 30\n",
                  fromZ - runUp, kmh, fromZ, fromZ + length);
}

// Where the entering part is empty, the scene is loaded anew for each try: the arrival is itself
// what is measured, and packing and the chase set up their state from the start each time. The
// others load once and drive the same piece again.
std::vector<Stretch> AllStretches() {
    return {{"arrival", "", Arrive("AmberValley")},
            {"village", Enter("AmberValley"), Along(205)},
            {"ford", Enter("AmberValley"), Along(350)},
            {"forest", Enter("AmberValley"), Along(630)},
            {"harbour", Enter("ColdWater") + "+0 press LowBeamLights\n", Along(375)},
            {"packing", "",
             Enter("AmberValley") + "+0 call TutorialManager.MarkTutorialShown TUT_03_PACK\n"
                                    "+0 TestPacking 1 PKG_Chair 1 PKG_Plank 1 PKG_Crate 1 PKG_Eggs\n"
                                    "+1.5 press keyboard PackingInput/Submit\n+0 count\n+2 follow\n"},
            {"chase", "",
             Enter("AmberValley") + "include steps/first-reminder.txt\n" + Along(450, 120, 70, 50) +
                 "+0 expect BossSpawner.HasActiveBoss == true\n"}};
}

struct Try {
    // All but the frame count, the rate and the longest frame are means per frame.
    double frames, perSecond, longestMs, mainMs, allMs, draws, triangles;
};
std::vector<Try> s_Tries;

// Its clocks and first frame number are read as it is made, so making one is what starts the
// count. Draws and triangles add up with each picture built.
struct Measurement : Entity {
    Measurement() {
        Rendering::Built.Subscribe(this, [this](const Picture& picture) {
            draws += double(picture.draws.size());
            triangles += picture.TriangleCount();
            longest = std::max(longest, Clock::TrueFrameLength());
        });
    }

    const ProcessorTime processor;
    const Stopwatch wall;
    const int firstFrame = Clock::FrameNumber();
    double draws = 0, triangles = 0;
    float longest = 0;
};
std::optional<Measurement> s_Measurement;

CONSOLE_COMMAND("count", "", "Begins to count frames.") {
    // A count that is still running is thrown away and begun afresh.
    s_Measurement.emplace();
}

CONSOLE_COMMAND("counted", "", "Ends the counting, and keeps what the frames cost.") {
    const Measurement& it = *s_Measurement;
    // Needs a running count and at least one frame since it began, for the sums are divided by
    // this number. With 120 frames in 2 s the rate is 60, and 600 ms of processor time make 5 ms a
    // frame.
    const double frames = Clock::FrameNumber() - it.firstFrame;
    s_Tries.push_back({frames, frames / it.wall.Seconds(), it.longest * 1e3, it.processor.OfThread() / frames,
                       it.processor.OfProcess() / frames, it.draws / frames, it.triangles / frames});
    s_Measurement.reset();
}

CONSOLE_COMMAND("report", "NAME", "Prints the slowest of the tries since the last report, and their longest frame.") {
    // The row is that of the try with the lowest frame rate, but the longest frame may come from
    // another try. At least one try must have been kept.
    const Try& it = *std::ranges::min_element(s_Tries, {}, &Try::perSecond);
    const double longestMs = std::ranges::max(s_Tries, {}, &Try::longestMs).longestMs;
    std::printf("%-8s %5d %6.0f %8.1f %10.0f %7.1f %7.1f %6.0f %9.0f\n", line.Text(0).c_str(), Quality::Level(),
                it.frames, it.perSecond, longestMs, it.mainMs, it.allMs, it.draws, it.triangles);
    std::fflush(stdout);
    s_Tries.clear();
}

// In a real window if there is a display.
void AskForWindow(Options& options) {
    test::AskForHiddenWindow(options);
    // With a display at hand, SDL is left to choose its own video driver.
    if (!Platform::Environment("DISPLAY").empty() || !Platform::Environment("WAYLAND_DISPLAY").empty())
        unsetenv("SDL_VIDEODRIVER");
    options.screenWidth = 1280;
    options.screenHeight = 720;
    options.fitsDesktop = false;
}

CONSOLE_COMMAND("way", "", "Prints how pictures reach the window.") {
    std::printf("Drawn by %s through %s%s\n", Rendering::Gpu().name.c_str(), Window::Way().c_str(),
                Window::Way().starts_with("offscreen") ? ", for want of a display: nothing is shown" : "");
}

} // namespace

std::vector<std::string> StretchNames() {
    std::vector<std::string> names;
    std::ranges::transform(AllStretches(), std::back_inserter(names), &Stretch::name);
    return names;
}

bool MeasureStretches(std::span<const std::string> names, std::span<const int> levels, int tries) {
    // With MESA_SHADER_CACHE_DISABLE=true the warm-up is that of a first start.
    std::string text = "0 way\n0 count\n0.1 wait ShaderWarmupController.IsWarmingUp == false WITHIN 300\n"
                       "+0 counted\n+0 report warm-up\ninclude steps/no-bubbles.txt\n";
    // Stretches are played in the order of the table, whatever the order of the names asked for.
    for (const Stretch& stretch : AllStretches())
        if (std::ranges::count(names, stretch.name) > 0)
            for (const int level : levels) {
                // The level is set before the scene is entered. With two tries the text then
                // reads: entering, trying, counted, trying, counted, report.
                text += Format("+0 call GameSetup.SetQuality {}\n{}", level, stretch.entering);
                for (int i = 0; i < tries; ++i)
                    text += stretch.trying + "+0 counted\n+0 follow\n";
                text += Format("+0 report {}\n", stretch.name);
            }

    test::TestDrive drive;
    AskForWindow(drive.options);
    std::puts("stretch  level frames frames/s longest ms main ms  all ms  draws triangles");
    // Everything is parsed as one drive, so a failure in any stretch makes the whole measurement
    // false.
    return drive.Play(DriveFile::Parse(text + "+0 quit", "stretches", test::TestDrive::ShippedFolder())) == 0;
}

} // namespace bench
