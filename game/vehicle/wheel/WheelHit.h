// Where a wheel meets the ground, and the place from which it hangs.
#pragma once

#include "game/Game.h"

namespace engine {
class Collider;
}

namespace game {

struct WheelHit {
    Ref<Collider> collider;
    Vec3 point{}, normal{}; // world
};

// The world pose of the top of the suspension, taken once per step.
struct WheelAnchor {
    Vec3 position{};
    Quat rotation{};
    Mat3 axes{1}; // the same rotation: right, up, forward

    WheelAnchor() = default;
    explicit WheelAnchor(const Object& object)
        : position(object.Position()), rotation(object.Rotation()), axes(glm::mat3_cast(rotation)) {}

    const Vec3& Up() const { return axes[1]; }
    Vec3 ToLocal(const Vec3& point) const { return (point - position) * axes; }
};

// How high the centre of a wheel lies when its rim rests on a point; both in the anchor's frame.
inline float CenterHeightOn(const Vec3& localPoint, float radius) {
    return localPoint.y + std::sqrt(std::max(0.0f, Square(radius) - Square(localPoint.z)));
}

} // namespace game
