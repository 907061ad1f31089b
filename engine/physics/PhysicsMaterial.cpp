/*
 * Registers the three settings of a surface under their member names.
 */
#include "engine/physics/PhysicsMaterial.h"

namespace engine {

DESCRIBE(PhysicsMaterial) {
    FIELD(friction);
    FIELD(bounciness);
    FIELD(combineByMinimum);
}

} // namespace engine
