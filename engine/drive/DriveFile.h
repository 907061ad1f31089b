// A drive file, read: timed console commands that play the game without a person.
#pragma once

#include "engine/console/CommandLine.h"

#include <filesystem>

namespace engine {

struct DriveLine {
    double seconds;
    bool followsPrevious; // the seconds count from the end of the line before, not from the start of the game
    CommandLine command;
    std::string origin; // "boot.txt:12: expect ...", for messages
};

struct DriveFile {
    // Both throw, naming the line, when it has no time or names no command: better now than a minute into the drive.
    static DriveFile Read(const std::filesystem::path& path);
    static DriveFile Parse(std::string_view text, const std::string& name, const std::filesystem::path& folder = {});

    // The form of the file, for `--help`.
    static std::string_view Help();

    std::vector<DriveLine> lines;
    std::optional<double> frameLength; // seconds, where it is played headless
};

} // namespace engine
