// How a run is started: the command line.
#pragma once

#include "engine/core/Files.h"
#include "engine/platform/Platform.h"

namespace engine {

struct Options {
    bool headless = false;
    std::optional<double> headlessFrameLength; // seconds; none: the drive file's, or a 60th
    int screenWidth = 1280, screenHeight = 720;
    bool fitsDesktop = true; // a window that is too large for it opens smaller
    std::string windowTitle;
    Path dataFolder;         // empty: the user's
    Path cloudFolder;        // empty: there are no game services
    Path inputMappingFolder; // empty: there is no input-mapping service
    Profile profile = Profile::Desktop;
    std::string language;                 // empty: the system's
    std::string firstScene = "Preloader"; // empty: none
    std::optional<uint64_t> seed;         // none: 1 when headless or driven by a file, else the time
    Path driveFile;                       // empty: a person plays
    Path outputFolder;                    // empty: "output" beside the program
    bool verbose = false;                 // the terminal shows the whole log
    bool checkContent = false;
    bool help = false;

    // Throws a sentence for the user if an option is wrong.
    static Options Parse(std::span<const char* const> arguments);
    // The same, on top of these.
    void Amend(std::span<const char* const> arguments);
    static std::string Help();
};

} // namespace engine
