// Paints a pop-up's button as the main one, or as any other.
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

    void SetMain(bool isMain) const;

private:
    std::vector<Part> m_Parts;
};

} // namespace game
