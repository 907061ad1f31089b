// Where a ray or a moving shape first met a collider.
#pragma once

#include "engine/core/Ref.h"
#include "engine/maths/Maths.h"

namespace engine {

class Collider;

struct CastHit {
    Ref<Collider> collider;
    Vec3 point{0};
    Vec3 normal{0};
    float distance = 0; // that the ray or shape came
};

} // namespace engine
