/*
 * Joins the button's click to Submit, which the container also calls for the selected element, so
 * both ways raise Submitted with m_RevertChanges.
 */
#include "game/screens/settings/UISettingsActionButton.h"

#include "engine/canvas/widgets/Button.h"

namespace game {

DESCRIBE(UISettingsActionButton) {
    BASE(UISettingsElementBase);
    FIELD(m_RevertChanges);
    FIELD(m_Button);
}

void UISettingsActionButton::Initialize(UISettingsButtonsContainer& owner, int index) {
    UISettingsElementBase::Initialize(owner, index);
    m_Button->onClick.Subscribe(this, &UISettingsActionButton::Submit);
}

} // namespace game
