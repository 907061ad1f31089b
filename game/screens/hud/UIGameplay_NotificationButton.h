// The line that names what the interaction button would do. A click or a tap on it does that too.
#pragma once

#include "engine/maths/Color.h"
#include "game/Game.h"

namespace engine {
class Image;
class Text;
} // namespace engine

namespace game {

class UIGameplay_NotificationButton final : public Component {
    DESCRIBED(UIGameplay_NotificationButton)

    void Init(std::string_view labelText, bool hideIcon);
    void OnButtonClicked();

private:
    void OnCreate() override;
    void RefreshLook();

    Ref<Image> m_Icon; // the button's glyph
    Ref<Text> m_Text;
    Ref<Object> m_LayoutGroupToRebuild;
    // For fingers there is no glyph: the line itself becomes the main button.
    Ref<Object> m_TouchFace;
    Ref<Object> m_NameLook; // shown with the name of a place
    Ref<Image> m_Plate;
    Color m_TextColor, m_TouchTextColor;

    bool m_HasAction = false;
};

} // namespace game
