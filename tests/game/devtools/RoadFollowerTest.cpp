/*
 * Plays scripts in which the truck follows a named road at a given speed, and checks its place,
 * speed and gear on the way. A wait fails if its condition isn't met within the given seconds.
 */
#include "tests/support/TestDrive.h"

#include <gmock/gmock.h>

namespace test {
namespace {

TEST(RoadFollower, HoldsItsSpeedTurnsRoundAndStopsWithoutBackingUp) {
    TestDrive drive;
    // Speeds are in km/h, and 50 may stray by less than 2. A negative speed follows the road the
    // other way, so z has to fall again; 0 brakes to a stop, where gear 0 rules out reversing.
    EXPECT_EQ(drive.Play(R"(0 scene AmberValley
                            +1 follow Road 50
                            +0 wait TruckBody:Object.Position.z > 110 WITHIN 15
                            +0 expect VehicleController.SpeedKmh > 48
                            +0 expect VehicleController.SpeedKmh < 52
                            +0 wait TruckBody:Object.Position.z > 200 WITHIN 15
                            +0 follow Road -15
                            +0 wait TruckBody:Object.Position.z < 170 WITHIN 25
                            +0 follow Road 0
                            +4 expect VehicleController.Speed < 0.3
                            +0 expect VehicleController.powertrain.transmission.Gear == 0)"),
              0)
        << drive.errors;
}

TEST(RoadFollower, NamesARoadThatIsNotThere) {
    TestDrive drive;
    // The unknown road counts as the one error of this script.
    EXPECT_EQ(drive.Play("0 follow Motorway 50"), 1);
    EXPECT_THAT(drive.errors, testing::HasSubstr("no road named \"Motorway\""));
}

} // namespace
} // namespace test
