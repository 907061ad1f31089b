// Between our vectors and the physics library's. Both use plain component algebra, so no axis is mirrored.
#pragma once

#include "engine/physics/shapes/Pose.h"

#include <LinearMath/btTransform.h>

namespace engine::physics {

// Metres by which the library rounds corners, so that resting contacts need no penetration search.
constexpr float k_ShapeMargin = 0.005f;

inline btVector3 ToBullet(const Vec3& v) {
    return {v.x, v.y, v.z};
}

inline btTransform ToBullet(const Pose& pose) {
    const Quat& q = pose.rotation;
    return btTransform(btQuaternion(q.x, q.y, q.z, q.w), ToBullet(pose.position));
}

inline Vec3 FromBullet(const btVector3& v) {
    return {v.x(), v.y(), v.z()};
}

inline Quat FromBullet(const btMatrix3x3& basis) {
    btQuaternion q;
    basis.getRotation(q);
    return glm::normalize(Quat(q.w(), q.x(), q.y(), q.z()));
}

} // namespace engine::physics
