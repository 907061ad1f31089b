/*
 * Describes the row to the engine; LineLayout does all the placing.
 */
#include "engine/canvas/layout/HorizontalLayout.h"

namespace engine {

DESCRIBE(HorizontalLayout) {
    BASE(LineLayout);
}

} // namespace engine
