/*
 * Describes the fields of the event to the engine by name.
 */
#include "engine/canvas/pointer/PointerEvent.h"

namespace engine {

DESCRIBE(PointerEvent) {
    FIELD(pointerId);
    FIELD(position);
    FIELD(delta);
    FIELD(pressPosition);
    FIELD(scroll);
    FIELD(isDragging);
    FIELD(target);
}

} // namespace engine
