// Tells whether a draw that names it showed any pixel. Only a window's frames find that out, a frame or two later.
#pragma once

#include "engine/core/Entity.h"

namespace engine {

struct Sighting : Entity {
    bool seen = true;
};

} // namespace engine
