/*
 * Plays scripted drives and reads the files that describe the controls to the PC platform: a map
 * of actions with their keys, and a list of the contexts as they came. The folder for these files
 * is an option of the drive.
 */
#include "tests/support/TestDrive.h"

#include <gmock/gmock.h>

namespace test {
namespace {

using namespace engine;
using testing::ContainsRegex;
using testing::HasSubstr;

TEST(InputMapping, ThePcPlatformGetsTheMapAndEveryContextInTurn) {
    TestDrive drive;
    drive.options.profile = Profile::Pc;
    const Path folder = drive.options.inputMappingFolder = drive.data.path / "overlay";
    const Path steps = TestDrive::ShippedFiles().front().parent_path() / "steps";
    // Starting a new game passes through setup, menu, popup, driving and tutorial, and the tap
    // must not bring up the touch layout.
    ASSERT_EQ(drive.Play(DriveFile::Parse("include new-game.txt\n+0 tap 960 700\n"
                                          "+0.2 expect InputController.UseTouchLayout == false",
                                          "test", steps)),
              0)
        << drive.errors;

    EXPECT_THAT(ReadFile(folder / "contexts.txt").value(),
                ContainsRegex("Brightness setup\n.*Menu\n.*Popup\n.*Driving\n.*Tutorial\n.*Driving\n$"));
    const std::string map = ReadFile(folder / "map.txt").value();
    EXPECT_THAT(map, HasSubstr("reserved key 111\ngroup 100 Driving\n  1000 Accelerate: key 51\n"));
    EXPECT_THAT(map, HasSubstr("1120 Rotate view: right drag, fixed"));
    // Key 111 is reserved, so no action may be bound to it.
    EXPECT_THAT(map, testing::Not(ContainsRegex(": key 111\n")));
}

TEST(InputMapping, NothingIsCalledOnAnotherPlatform) {
    TestDrive drive;
    drive.options.inputMappingFolder = drive.data.path / "overlay";
    EXPECT_EQ(drive.Play("0.1 quit"), 0);
    // The folder does not exist beforehand, so any write would show as its creation.
    EXPECT_FALSE(std::filesystem::exists(drive.options.inputMappingFolder));
}

} // namespace
} // namespace test
