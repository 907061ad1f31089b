// Keeps its object at the position of another, without turning it. Disabled, it leaves the object where it is.
#pragma once

#include "engine/scene/Listed.h"

namespace engine {

class PositionConstraint final : public Listed<PositionConstraint> {
    DESCRIBED(PositionConstraint)

    // For the application: after the frame's work, before the virtual cameras.
    static void ApplyAll();

    Ref<Object> source;
};

} // namespace engine
