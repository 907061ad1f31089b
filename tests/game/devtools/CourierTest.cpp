/*
 * Plays scripted drives through the real game and expects them to end without errors, even when
 * something goes wrong on the way. The script is joined from a common start, one mishap and a
 * common ending, and the log shows that the mishap really took place.
 */
#include "tests/support/TestDrive.h"

#include <gmock/gmock.h>

namespace test {
namespace {

// On a good day the story's drives meet none of these.
TEST(Courier, DeliversTheEggsWhateverHappens) {
    // The text the log must hold, and the script lines that cause it.
    const std::pair<const char*, std::string> mishaps[] = {
        {"has lost a package", R"(+0 pass 70 35
                                  +0 follow Road 0
                                  +3 call PKG_Crate:Object.SetPosition [6,6,60]
                                  +0 wait DroppedPackagesController.GetCargo.Count > 0 WITHIN 3)"},
        {"is killed", "+0 call TruckBody:Object.SetPosition [40,1,275]"},
        {"is stuck", "+0 call PlayerCar.ForceBraking"}};
    for (const auto& [report, mishap] : mishaps) {
        SCOPED_TRACE(report);
        std::string log;
        // Made before the drive, so that it hears the log from the start.
        const engine::LogListener listener([&](engine::LogLevel, std::string_view text) { log += text; });
        TestDrive drive;
        // The mishap falls between the pick-up and the visit to the receiver. The money is checked
        // last, so the delivery has to be paid in spite of it.
        EXPECT_EQ(drive.Play("0 scene AmberValley\n +1 visit POI_Teresa 35\n" + mishap + R"(
                              +0 visit Contractor_Ada 35
                              +0 expect TruckBody:PlayerSetup.MoneyValue == 120)"),
                  0)
            << drive.errors;
        EXPECT_THAT(log, testing::HasSubstr(report));
    }
}

TEST(Courier, FindsItsWayOutOfTheCave) {
    TestDrive drive;
    EXPECT_EQ(drive.Play("0 scene DeadLetters\n +1 pass 50 35\n +0 goto Contractor_Moss 35"), 0) << drive.errors;
}

} // namespace
} // namespace test
