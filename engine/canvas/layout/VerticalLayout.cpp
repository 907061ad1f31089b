/*
 * Describes the column to the engine; LineLayout does all the placing.
 */
#include "engine/canvas/layout/VerticalLayout.h"

namespace engine {

DESCRIBE(VerticalLayout) {
    BASE(LineLayout);
}

} // namespace engine
