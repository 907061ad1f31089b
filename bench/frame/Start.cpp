/*
 * Starts the game as a separate process with an empty data folder and a short drive, and times it
 * until the drive prints that the title is visible.
 */
#include "bench/frame/Start.h"

#include "engine/core/Stopwatch.h"
#include "engine/core/Text.h"
#include "tests/support/TestDrive.h"

#include <cstdio>

namespace bench {

using namespace engine;

void MeasureStart() {
    // The child process inherits this, so it starts without a sound device.
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    const test::TemporaryFolder folder;
    const Path drive = folder.path / "start.txt";
    WriteFile(drive,
              "0 wait QuorinSceneManager.CurrentScene == Menu WITHIN 60\n"
              "+0 wait Fade:OpacityGroup.alpha < 1 WITHIN 300\n+0 print UIMainMenuPanelView.IsVisible\n+0 quit\n");
    const Path play = test::TestDrive::ShippedFolder().parent_path().parent_path() / "play";
    const Stopwatch time;
    std::FILE* game = ::popen(Format("{} --data {} --drive {}", play, folder.path, drive).c_str(), "r");
    std::optional<double> seconds;
    // Reading goes on after the time is taken, until the game closes its end, so that it can quit
    // by itself and never writes into a closed pipe.
    for (char line[4096]; game && std::fgets(line, sizeof line, game);)
        if (!seconds && Contains(line, "IsVisible"))
            seconds = time.Seconds();
    if (game)
        ::pclose(game);
    seconds ? std::printf("%.1f s from ./play to the title's first picture\n", *seconds)
            : std::puts("./play showed no title");
    std::fflush(stdout);
}

} // namespace bench
