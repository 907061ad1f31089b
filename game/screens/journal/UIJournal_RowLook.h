// How a row of the journal's lists looks in each state: its plate, its lettering, and the marks of the selected one.
#pragma once

#include "engine/maths/Color.h"
#include "game/Game.h"

namespace engine {
class Graphic;
}

namespace game {

class UIJournal_RowLook final : public Component {
    DESCRIBED(UIJournal_RowLook)

    enum class State { Default, Selected, Disabled };

    void Show(State state);
    void SetFocus(bool isFocused) { m_IsFocusedImage->SetActive(isFocused); } // a pointer is over it
    const Color& TextColor() const { return m_TextColors.at(size_t(m_State)); }

private:
    Ref<Graphic> m_ImageRef; // the plate
    Ref<Object> m_IsFocusedImage, m_IsSelectedImage;
    std::vector<Ref<Graphic>> m_Lettering;          // all that takes the text colour
    std::vector<Color> m_TextColors, m_ImageColors; // one for each state

    State m_State = State::Default;
};
DESCRIBE_ENUM(UIJournal_RowLook::State, Default, Selected, Disabled)

} // namespace game
