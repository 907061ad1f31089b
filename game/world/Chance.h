// Random draws for what moves in the world.
#pragma once

#include "engine/core/Random.h"
#include "engine/maths/Bounds.h"
#include "game/Game.h"

namespace game {

template <class Stream>
class Draws {
public:
    static float Between(Vec2 ends) { return Stream::Range(ends.x, ends.y); }

    static Vec3 PointIn(const Bounds& box) {
        Vec3 point;
        for (int axis = 0; axis < 3; ++axis)
            point[axis] = Between({box.min[axis], box.max[axis]});
        return point;
    }

    static Vec3 Direction() {
        const float height = Between({-1, 1}), turn = Between({0, 2 * k_Pi}), radius = std::sqrt(1 - Square(height));
        return {radius * std::cos(turn), height, radius * std::sin(turn)};
    }
};

using Chance = Draws<Random>;               // for what is only seen
using PhysicsChance = Draws<PhysicsRandom>; // for what is solid

} // namespace game
