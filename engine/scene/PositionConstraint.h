// Keeps its object at the position of another while it is enabled.
#pragma once

#include "engine/scene/Component.h"

namespace engine {

class PositionConstraint : public Component {};

} // namespace engine
