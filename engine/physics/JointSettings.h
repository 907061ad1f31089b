// What a joint allows along and about the three axes of its own body.
#pragma once

#include "engine/core/Describe.h"
#include "engine/maths/Maths.h"

namespace engine {

enum class JointMotion { Locked, Limited, Free };
DESCRIBE_ENUM(JointMotion, Locked, Limited, Free)

struct JointAxis {
    DESCRIBED(JointAxis)

    JointMotion motion = JointMotion::Free;
    float low = 0.0f, high = 0.0f; // when limited: metres, or degrees
    float spring = 0.0f,
          damper = 0.0f; // a drive back to where the joint was made: N/m and N s/m, or the like per radian
    float limitSpring = 0.0f, limitDamper = 0.0f; // the like beyond the limits; without them they are hard

    static JointAxis Locked() { return {JointMotion::Locked}; }
    static JointAxis Limited(float low, float high) { return {JointMotion::Limited, low, high}; }
    static JointAxis SoftlyLimited(float low, float high, float spring, float damper) {
        return {JointMotion::Limited, low, high, 0.0f, 0.0f, spring, damper};
    }
};

struct JointSettings {
    DESCRIBED(JointSettings)

    JointAxis x, y, z;
    JointAxis angularX, angularY, angularZ; // the turn about z must stay within a right angle
    float breakForce = k_Infinity;          // N
};

} // namespace engine
