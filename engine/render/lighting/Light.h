// The sun or a lamp. Sun and spot shine along their object's forward axis. Of several suns the newest counts.
#pragma once

#include "engine/maths/Color.h"
#include "engine/scene/Listed.h"

namespace engine {

enum class LightKind { Sun, Spot, Point };
DESCRIBE_ENUM(LightKind, Sun, Spot, Point)

enum class LightShadows { None, Hard, Soft };
DESCRIBE_ENUM(LightShadows, None, Hard, Soft)

class Light : public Listed<Light> {
    DESCRIBED(Light)

    // The one that counts; none without any.
    static Ref<Light> Sun();

    LightKind kind = LightKind::Point;
    Color color;
    float intensity = 1;  // a factor on the linear colour
    float range = 10;     // metres at which a lamp has faded out
    float spotAngle = 50; // degrees across the cone
    // The sun casts them, and in each view the one spot that counts most.
    LightShadows shadows = LightShadows::None;
    // In place of a spot's cone: from the world to the clip space of its shadow map. One that flattens it holds no
    // shadow.
    std::optional<Mat4> shadowMatrix;
};

} // namespace engine
