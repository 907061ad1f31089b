/*
 * Adds up layers of value noise for each axis. The result depends only on the waves and the time,
 * so the same second gives the same shake.
 */
#include "engine/render/camera/NoiseProfile.h"

#include "engine/maths/Noise.h"

namespace engine {
namespace {

// The seed rises with each axis, so the layers don't move in step: the second position wave uses
// 103 to 105. Up to 33 position waves stay below the rotation's first seed, 200.
Vec3 Sum(const std::vector<NoiseProfile::Wave>& waves, float seconds, int seed) {
    Vec3 sum(0);
    for (const NoiseProfile::Wave& wave : waves)
        for (int axis = 0; axis < 3; ++axis) // a swing there and back takes two of the noise's cells
            sum[axis] += wave.amplitude[axis] * ValueNoise(2 * wave.frequency * seconds, 0, seed++);
    return sum;
}

} // namespace

DESCRIBE(NoiseProfile::Wave) {
    FIELD(amplitude);
    FIELD(frequency);
}

DESCRIBE(NoiseProfile) {
    BASE(Asset);
    FIELD(position);
    FIELD(rotation);
}

Vec3 NoiseProfile::PositionAt(float seconds) const {
    return Sum(position, seconds, 100);
}

Vec3 NoiseProfile::RotationAt(float seconds) const {
    return Sum(rotation, seconds, 200);
}

} // namespace engine
