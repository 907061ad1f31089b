/*
 * Links a canvas button to the panel of the title. Clicks and mouse selection go up to the panel
 * with the button's id, and the panel answers through SetSelected and SetInteractable, which
 * recolour the button. Init must come first, since it sets the owner and the Button that the other
 * methods use.
 */
#include "game/screens/title/UIMainMenuButton.h"

#include "engine/canvas/Graphic.h"
#include "engine/canvas/widgets/Button.h"
#include "engine/canvas/widgets/Selection.h"
#include "game/screens/title/UIMainMenuPanelView.h"

namespace game {

DESCRIBE(UIMainMenuButton) {
    BASE(Component);
    FIELD(m_Action);
    FIELD(m_Address);
    FIELD(m_SelectedImage);
    FIELD(m_TitleText);
    FIELD(m_Icon);
    FIELD(m_FocusMark);
    FIELD(m_DefaultImageColor);
    FIELD(m_SelectedImageColor);
    FIELD(m_DisabledImageColor);
    FIELD(m_DefaultTextColor);
    FIELD(m_SelectedTextColor);
    FIELD(m_DisabledTextColor);
    STATE(m_IsSelected);
    STATE(m_IsDisabled);
    OPERATION(ExecuteThisButton);
    OPERATION(IsAvailable);
}

void UIMainMenuButton::Init(UIMainMenuPanelView& owner) {
    m_Owner = &owner;
    m_Button = Get<Button>();
    m_Button->onClick.Subscribe(this, &UIMainMenuButton::ExecuteThisButton);
    m_Button->onStateChanged.Subscribe(this, &UIMainMenuButton::OnStateChanged);
    m_IsSelected = m_IsDisabled = false;
    // Needed here because SetSelected(false) returns early on a button that isn't selected, and so
    // wouldn't paint it.
    ApplyColors();
    RefreshAvailability();
}

void UIMainMenuButton::RefreshAvailability() {
    // Buttons with other actions keep the visibility they have.
    if (m_Action == MainMenuAction::Feedback || m_Action == MainMenuAction::CommunityChat)
        GetObject().SetActive(!m_Address.empty());
}

void UIMainMenuButton::SetSelected(bool selected) {
    // The flag changes before OnSelect is called, so a state change raised by that call isn't
    // reported to the panel as a new selection.
    if (std::exchange(m_IsSelected, selected) == selected)
        return;
    ApplyColors();
    if (selected)
        return m_Button->OnSelect();
    // Another button may hold the selection by now, and clearing it would take it from that one.
    if (Selection::Current() == m_Button)
        Selection::Clear();
    m_Button->OnDeselect();
}

void UIMainMenuButton::SetInteractable(bool enabled) {
    m_IsDisabled = !enabled;
    m_Button->SetInteractable(enabled);
    ApplyColors();
}

void UIMainMenuButton::ExecuteThisButton() {
    m_Owner->ExecuteButton(m_Id);
}

// The mouse has selected it.
void UIMainMenuButton::OnStateChanged(ControlState state) {
    if (!m_IsSelected && (state == ControlState::Selected || state == ControlState::Pressed))
        m_Owner->OnButtonSelected(m_Id);
}

void UIMainMenuButton::ApplyColors() {
    // Disabled goes before selected, for the image as for the text.
    m_SelectedImage->color = m_IsDisabled   ? m_DisabledImageColor
                             : m_IsSelected ? m_SelectedImageColor
                                            : m_DefaultImageColor;
    m_TitleText->color = m_IsDisabled ? m_DisabledTextColor : m_IsSelected ? m_SelectedTextColor : m_DefaultTextColor;
    // The icon and the focus mark are optional; the image and the title text must be set.
    if (m_Icon)
        m_Icon->color = m_TitleText->color;
    if (m_FocusMark)
        m_FocusMark->SetActive(m_IsSelected && !m_IsDisabled);
}

} // namespace game
