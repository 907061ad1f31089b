// Makes a pop-up's button the main one while no button to its right is in use.
#pragma once

#include "engine/maths/Color.h"
#include "game/Game.h"

namespace engine {
class Graphic;
}

namespace game {

class UIPopupButtonAccent final : public Component {
    DESCRIBED(UIPopupButtonAccent)

    struct Part {
        DESCRIBED(Part)
        Ref<engine::Graphic> Graphic;
        Color Plain, Main; // the graphic keeps its opacity
    };

private:
    void OnLateFrame() override;

    Ref<Object> m_NextButton;
    std::vector<Part> m_Parts;
};

} // namespace game
