// A place and a turn without scale: what the physics knows of a transform.
#pragma once

#include "engine/maths/Bounds.h"

namespace engine::physics {

struct Pose {
    Vec3 position{0.0f};
    Quat rotation{1.0f, 0.0f, 0.0f, 0.0f};

    Vec3 ToWorld(const Vec3& point) const { return position + rotation * point; }
    Vec3 ToLocal(const Vec3& point) const { return DirectionToLocal(point - position); }
    Vec3 DirectionToLocal(const Vec3& direction) const { return glm::conjugate(rotation) * direction; }
    Pose ToLocal(const Pose& other) const {
        return {ToLocal(other.position), glm::conjugate(rotation) * other.rotation};
    }
    bool operator==(const Pose&) const = default;
    Pose operator*(const Pose& local) const { return {ToWorld(local.position), rotation * local.rotation}; }

    Bounds ToLocal(const Bounds& box) const {
        if (rotation == Quat(1.0f, 0.0f, 0.0f, 0.0f)) // as that of the ground is
            return {box.min - position, box.max - position};
        return ToLocal(Pose{}).ToWorld(box);
    }
    // The box around one that stands at this pose.
    Bounds ToWorld(const Bounds& box) const {
        const Mat3 axes = glm::mat3_cast(rotation);
        const Mat3 reach(glm::abs(axes[0]), glm::abs(axes[1]), glm::abs(axes[2]));
        return Bounds::Around(position + axes * (box.min + box.max) * 0.5f, reach * (box.max - box.min));
    }
};

} // namespace engine::physics
