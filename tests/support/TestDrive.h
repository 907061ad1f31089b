// Plays drive files on the whole game: headless, in this process, with a fresh data folder.
// Pictures and sounds are skipped unless DRIVE_OUTPUT=1 is set; then they go to "output" in the build folder.
#pragma once

#include "engine/drive/DriveFile.h"
#include "engine/platform/Options.h"
#include "tests/support/TemporaryFolder.h"

namespace test {

class TestDrive {
public:
    TestDrive();
    ~TestDrive();

    static engine::Path ShippedFolder();
    static std::vector<engine::Path> ShippedFiles();

    // Both give the exit code.
    int Play(engine::DriveFile file);
    int Play(std::string_view text) { return Play(engine::DriveFile::Parse(text, "test")); }

    TemporaryFolder data;
    engine::Options options;
    std::string errors; // all that the last drive logged, line by line
};

} // namespace test
