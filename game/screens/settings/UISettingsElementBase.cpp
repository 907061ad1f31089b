/*
 * Keeps a row's selected state and paints it, while the container decides which row is selected. A
 * pointer that enters a row only reports its index to the container; SetSelected then records the
 * state, tells the container and refreshes. Initialize must come first, since SetSelected uses the
 * owner without a test.
 */
#include "game/screens/settings/UISettingsElementBase.h"

#include "engine/canvas/Graphic.h"
#include "game/screens/settings/UISettingsButtonsContainer.h"

namespace game {

DESCRIBE(UISettingsElementBase) {
    BASE(Component);
    FIELD(m_SelectedImage);
    FIELD(m_DefaultImageColor);
    FIELD(m_SelectedImageColor);
    FIELD(m_TitleText);
    FIELD(m_DefaultTextColor);
    FIELD(m_SelectedTextColor);
    FIELD(m_TextColored);
    FIELD(m_FocusMark);
    OPERATION(IsSelected);
}

void UISettingsElementBase::Initialize(UISettingsButtonsContainer& owner, int index) {
    m_Owner = &owner;
    m_ElementIndex = index;
    m_IsSelected = false;
    Refresh();
}

void UISettingsElementBase::SetSelected(bool value) {
    m_IsSelected = value;
    // Only a row that gains the selection reports itself. One that loses it leaves the container's
    // index alone, so it can't wipe out its successor's.
    if (value)
        m_Owner->UpdateCurrentElement(m_ElementIndex);
    Refresh();
}

void UISettingsElementBase::Dye(Ref<Graphic> graphic, Color color) {
    // Graphics are optional: a row without one is simply not painted there.
    if (graphic)
        graphic->color = color;
}

void UISettingsElementBase::OnPointerEnter(const PointerEvent& event) {
    if (m_Owner && !event.isDragging) // a hand that drags a slider strays over its neighbours
        m_Owner->PointAt(m_ElementIndex);
}

void UISettingsElementBase::ShowSelection() {
    Dye(m_SelectedImage, m_IsSelected ? m_SelectedImageColor : m_DefaultImageColor);
    Dye(m_TitleText, TextColor());
    for (const Ref<Graphic>& graphic : m_TextColored)
        Dye(graphic, TextColor());
    if (m_FocusMark)
        m_FocusMark->SetActive(m_IsSelected);
}

} // namespace game
