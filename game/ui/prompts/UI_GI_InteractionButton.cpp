/*
 * Passes clicks of the Button on its own object to a registered action, and tints its images to
 * mark selection.
 */
#include "game/ui/prompts/UI_GI_InteractionButton.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/widgets/Button.h"

namespace game {

DESCRIBE(UI_GI_InteractionButton) {
    BASE(Component);
    FIELD(m_DefaultColor);
    FIELD(m_SelectedColor);
    FIELD(m_IconImage);
    OPERATION(SetVisible);
    OPERATION(SetSelected);
}

void UI_GI_InteractionButton::RegisterOnClickAction(Delegate<void()> action) {
    if (const Ref<Button> button = Get<Button>())
        button->onClick.Subscribe(std::move(action));
    else
        Log::Error("Missing Button reference in UI_GI_InteractionButton");
}

void UI_GI_InteractionButton::SetSelected(bool isSelected) {
    // The object's own image and the separate icon get the same colour; either may be missing.
    for (const Ref<Image>& image : {Get<Image>(), m_IconImage})
        if (image)
            image->color = isSelected ? m_SelectedColor : m_DefaultColor;
}

} // namespace game
