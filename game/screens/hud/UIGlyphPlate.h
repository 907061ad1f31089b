// Keeps its rectangle as wide as the glyph of a button that it holds, and a dark ground behind the glyph's cut-out
// letters for as long as the glyph is shown.
#pragma once

#include "game/Game.h"

namespace engine {
class Image;
class Rectangle;
} // namespace engine

namespace game {

class UIGlyphPlate final : public Component {
    DESCRIBED(UIGlyphPlate)

private:
    void OnLateFrame() override;

    Ref<Rectangle> m_Plate;
    Ref<Image> m_Glyph, m_Ground;
};

} // namespace game
