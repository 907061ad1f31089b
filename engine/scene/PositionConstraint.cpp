/*
 * One pass moves the object of each enabled constraint to its source's position, skipping
 * constraints that have no source.
 */
#include "engine/scene/PositionConstraint.h"

namespace engine {

DESCRIBE(PositionConstraint) {
    BASE(Component);
    FIELD(source);
}

void PositionConstraint::ApplyAll() {
    for (PositionConstraint* constraint : AllEnabled())
        if (constraint->source)
            constraint->GetObject().SetPosition(constraint->source->Position());
}

} // namespace engine
