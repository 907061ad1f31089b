// The shock absorber of a wheel's suspension: firm against slow movements, softer against fast ones.
#pragma once

#include "game/Game.h"

namespace game {

struct Damper {
    DESCRIBED(Damper)

    float ForceAt(float compressionVelocity) const;

    // N per m/s, times the slow factor up to the division velocity and times the fast one beyond it.
    float bumpRate = 3000;
    float slowBump = 1.4f, fastBump = 0.6f, bumpDivisionVelocity = 0.06f;
    float reboundRate = 3000;
    float slowRebound = 1.6f, fastRebound = 0.6f, reboundDivisionVelocity = 0.05f;

    float force = 0; // N
};

} // namespace game
