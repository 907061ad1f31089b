// How a shaken camera moves: layers of smooth noise along and about its own axes.
#pragma once

#include "engine/maths/Maths.h"
#include "engine/scene/Asset.h"

namespace engine {

class NoiseProfile final : public Asset {
    DESCRIBED(NoiseProfile)

    struct Wave {
        DESCRIBED(Wave)

        Vec3 amplitude{0};
        float frequency = 1; // Hz
    };

    Vec3 PositionAt(float seconds) const;
    Vec3 RotationAt(float seconds) const;

    std::vector<Wave> position; // m
    std::vector<Wave> rotation; // degrees
};

} // namespace engine
