/*
 * Turns a click into a notice, unless the button is inactive or not interactable.
 */
#include "engine/canvas/widgets/Button.h"

namespace engine {

DESCRIBE(Button) {
    BASE(Selectable);
    FIELD(onClick);
}

void Button::Submit() {
    if (IsActiveAndEnabled() && IsInteractable())
        onClick.Raise();
}

} // namespace engine
