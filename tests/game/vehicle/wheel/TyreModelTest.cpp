/*
 * Feeds one tyre with loads, sideways speeds and motor torques and compares the slip and forces
 * with fixed values. Roll, Corner and Limit run in that order on the same two Friction objects,
 * which carry the speeds in and the results out.
 */
#include "game/vehicle/wheel/TyreModel.h"
#include "game/vehicle/wheel/FrictionPreset.h"

#include <gtest/gtest.h>

namespace test {

using namespace game;

// A tyre rated for 10 kN rolls at 10 m/s and is pushed sideways.
TEST(TyreModel, GripsByItsLoadUpToItsRatingAndSoftensUnderIt) {
    FrictionPreset preset;
    preset.UpdateFrictionCurve();
    // Side force opposes the sideways speed and grows more slowly than the load: 5000 N gives less
    // than twice the force of 2500 N. Loads above the rating of 10000 N add nothing. A torque of
    // 400 N m at a radius of 0.4 m gives 1000 N, while 4000 would give 10000 and is held at 6750.
    const struct {
        float load, sideSpeed, motorTorque;
        float sideSlip, sideForce, forwardForce;
    } cases[] = {
        {2500, 1, 0, 0.0571f, -3744, 0},   {5000, 1, 0, 0.0508f, -7047, 0},  {10000, 1, 0, 0.0381f, -11731, 0},
        {20000, 1, 0, 0.0381f, -11731, 0}, {5000, -4, 0, -0.1938f, 9495, 0}, {5000, 0, 400, 0, 0, 1000},
        {5000, 0, 4000, 0, 0, 6750},
    };
    for (const auto& it : cases) {
        SCOPED_TRACE(Format("{} N, {} m/s, {} N m", it.load, it.sideSpeed, it.motorTorque));
        Friction forward{.speed = 10}, side{.speed = it.sideSpeed};
        TyreModel tyre({.dt = 0.02f,
                        .radius = 0.4f,
                        .inertia = 2,
                        .motorTorque = it.motorTorque,
                        .load = it.load,
                        .loadRating = 10000,
                        .carriedMass = 500,
                        .isGrounded = true},
                       preset, forward, side);
        // Free rolling: 25 rad/s times 0.4 m is the forward speed of 10 m/s.
        float spin = 25;
        tyre.Roll(spin);
        tyre.Corner(1);
        tyre.Limit(0, 1);
        EXPECT_NEAR(side.slip, it.sideSlip, 2e-4f);
        EXPECT_NEAR(side.force, it.sideForce, 0.02f * std::abs(it.sideForce));
        EXPECT_NEAR(forward.force, it.forwardForce, 1);
    }
}

} // namespace test
