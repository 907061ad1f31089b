/*
 * Dresses a list row for its state, with the focus mark switched separately. The colour lists are
 * indexed by the state's number, and at throws if one is too short.
 */
#include "game/screens/journal/UIJournal_RowLook.h"

#include "engine/canvas/Graphic.h"

namespace game {

DESCRIBE(UIJournal_RowLook) {
    BASE(Component);
    FIELD(m_ImageRef);
    FIELD(m_IsFocusedImage);
    FIELD(m_IsSelectedImage);
    FIELD(m_Lettering);
    FIELD(m_TextColors);
    FIELD(m_ImageColors);
    STATE(m_State);
}

void UIJournal_RowLook::Show(State state) {
    // Stored first, because TextColor below reads it.
    m_State = state;
    m_IsSelectedImage->SetActive(state == State::Selected);
    m_ImageRef->color = m_ImageColors.at(size_t(state));
    for (const Ref<Graphic> graphic : m_Lettering)
        graphic->color = TextColor();
}

} // namespace game
