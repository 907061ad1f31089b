// The button of a prompt that has one of its own.
#pragma once

#include "engine/maths/Color.h"
#include "game/Game.h"

namespace engine {
class Image;
}

namespace game {

class UI_GI_InteractionButton final : public Component {
    DESCRIBED(UI_GI_InteractionButton)

    void RegisterOnClickAction(Delegate<void()> action);
    // For wired events.
    void SetVisible(bool isVisible) { GetObject().SetActive(isVisible); }
    void SetSelected(bool isSelected);

private:
    Color m_DefaultColor, m_SelectedColor;
    Ref<Image> m_IconImage;
};

} // namespace game
