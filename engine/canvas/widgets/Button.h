// A control that is clicked.
#pragma once

#include "engine/canvas/widgets/Selectable.h"

namespace engine {

class Button : public Selectable {
    DESCRIBED(Button)

    // Raises the click, unless it is inactive or not interactable.
    void Submit() override;

    // Its Clear removes the listeners added at run time; the authored ones stay.
    WiredEvent<> onClick;
};

} // namespace engine
