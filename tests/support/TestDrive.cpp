/*
 * Sets up a small headless game on a fresh data folder, plays drives with it and gathers the
 * errors logged meanwhile. The output folder belongs to the console and not to this object, so the
 * destructor unsets it for whatever test comes next.
 */
#include "tests/support/TestDrive.h"

#include "engine/console/Console.h"
#include "engine/drive/Drive.h"
#include "engine/platform/Folders.h"

namespace test {

using namespace engine;

TestDrive::TestDrive() {
    options.headless = true;
    options.dataFolder = data.path;
    options.language = "en";
    options.screenWidth = 640;
    options.screenHeight = 360;
    if (!Platform::Environment("DRIVE_OUTPUT").empty())
        Console::SetOutputFolder(Folders::Program() / "output");
}

TestDrive::~TestDrive() {
    Console::SetOutputFolder(std::nullopt);
}

Path TestDrive::ShippedFolder() {
    return Folders::Project() / "content/drives";
}

std::vector<Path> TestDrive::ShippedFiles() {
    const Path folder = ShippedFolder();
    std::vector<Path> files = FilesBelow(folder);
    std::erase_if(files, [&](const Path& file) { return file.parent_path() != folder; }); // the rest is only included
    return files;
}

int TestDrive::Play(DriveFile file) {
    // Cleared first, so that a second play on the same object reports only its own errors.
    errors.clear();
    const LogListener listener([this](LogLevel level, std::string_view text) {
        if (level == LogLevel::Error)
            errors.append(text).append("\n");
    });
    return Drive(std::move(file)).Play(options);
}

} // namespace test
