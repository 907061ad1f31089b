// What both fleets have in common: the ground, where each vehicle starts and how it is driven.
#pragma once

#include "engine/maths/Maths.h"

#include <vector>

namespace bench {

using namespace engine;

constexpr int k_Vehicles = 32;
constexpr float k_StepLength = 0.02f;
constexpr float k_Speed = 8; // m/s, in circles that keep the vehicles apart
constexpr float k_SteerDegrees = 12;
constexpr int k_Squares = 255; // of one metre along each side: 130,050 triangles

inline Vec3 GroundAt(float x, float z) {
    const float hills = 0.6f * std::sin(x * 0.11f) * std::cos(z * 0.13f);
    const float roughness = 0.025f * std::sin(x * 1.7f + z * 0.9f) * std::sin(z * 2.3f - x * 0.6f);
    return {x, hills + roughness, z};
}

// Three corners for each triangle.
inline std::vector<Vec3> GroundCorners() {
    std::vector<Vec3> corners;
    for (int z = 0; z < k_Squares; ++z)
        for (int x = 0; x < k_Squares; ++x)
            for (const Vec2i& corner : {Vec2i(0, 0), {0, 1}, {1, 1}, {0, 0}, {1, 1}, {1, 0}})
                corners.push_back(GroundAt(float(x + corner.x), float(z + corner.y)));
    return corners;
}

inline Vec3 StartOf(int vehicle) {
    return GroundAt(float(10 + vehicle % 6 * 40), float(25 + vehicle / 6 * 40)) + 0.3f * k_Up;
}

inline float ThrottleAt(float speed) {
    return Clamp01(0.3f + (k_Speed - speed) * 0.5f);
}

// At the end of a run.
struct Census {
    int upright = 0;
    float meanSpeed = 0; // m/s

    void Count(float upY, float speed) {
        upright += upY > 0.8f;
        meanSpeed += speed / k_Vehicles;
    }
};

} // namespace bench
