// Fades all graphics on and below its object together, and switches its controls off together.
#pragma once

#include "engine/scene/Component.h"

namespace engine {

class OpacityGroup : public Component {
    DESCRIBED(OpacityGroup)

    float alpha = 1;
    bool interactable = true;  // else no control in it answers
    bool blocksPointer = true; // else pointers pass through all of it; the alpha has no say in that
};

} // namespace engine
