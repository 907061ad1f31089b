/*
 * Selects the control on hover, but passes over an object without one and a control that isn't
 * interactable.
 */
#include "game/ui/controls/SelectableButton.h"

#include "engine/canvas/widgets/Selectable.h"

namespace game {

DESCRIBE(SelectableButton) {
    BASE(Component);
}

void SelectableButton::OnPointerEnter(const PointerEvent&) {
    if (const Ref<Selectable> control = Get<Selectable>(); control && control->IsInteractable())
        control->Select();
}

} // namespace game
