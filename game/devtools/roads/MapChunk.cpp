/*
 * Describes the one spline reference; the component is plain data.
 */
#include "game/devtools/roads/MapChunk.h"

#include "engine/scene/SplineContainer.h"

namespace game {

DESCRIBE(MapChunk) {
    BASE(Component);
    FIELD(RouteSpline);
}

} // namespace game
