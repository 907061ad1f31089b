/*
 * Turns the speed at which a suspension shortens or lengthens into a damping force, with a
 * two-piece slope for either way.
 */
#include "game/vehicle/wheel/Damper.h"

namespace game {

namespace {

float TwoSlopes(float speed, float division, float slow, float fast) {
    // The pieces meet at the division, so the force has no jump there. With the bump defaults, 0.1
    // m/s gives 0.06 * 1.4 + 0.04 * 0.6 = 0.108, and times 3000 that is 324 N.
    return speed < division ? speed * slow : division * slow + (speed - division) * fast;
}

} // namespace

DESCRIBE(Damper) {
    FIELD(bumpRate);
    FIELD(slowBump);
    FIELD(fastBump);
    FIELD(bumpDivisionVelocity);
    FIELD(reboundRate);
    FIELD(slowRebound);
    FIELD(fastRebound);
    FIELD(reboundDivisionVelocity);
    STATE(force);
}

float Damper::ForceAt(float compressionVelocity) const {
    if (compressionVelocity > 0)
        return bumpRate * TwoSlopes(compressionVelocity, bumpDivisionVelocity, slowBump, fastBump);
    return -reboundRate * TwoSlopes(-compressionVelocity, reboundDivisionVelocity, slowRebound, fastRebound);
}

} // namespace game
