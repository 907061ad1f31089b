// Fades all graphics on and below its object together.
#pragma once

#include "engine/scene/Component.h"

namespace engine {

class OpacityGroup : public Component {
    DESCRIBED(OpacityGroup)

    float alpha = 1;
};

} // namespace engine
