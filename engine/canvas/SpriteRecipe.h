// A shape written as a few strokes, which can be drawn sharp at any size.
//
// The sheet is 64 high and, unless "size W" says otherwise, 64 wide; x runs right and y down. Strokes are separated by
// ";" and painted in order; a leading "-" cuts out of what is already there.
//   p X Y X Y ...      filled polygon with round corners      l X Y X Y ...       line
//   c X Y R            disc                                   o X Y R             ring
//   b X Y W H R        box, or four radii from the top left   a X Y R FROM TO     arc, degrees clockwise from right
//   t X Y SIZE TEXT    lettering around its middle
//   n X Y SIZE KEY     what stands on that key of the player's keyboard (see KeyLetters.h)
//   w WIDTH            of the lines that follow, at first 6   k OPACITY           of the strokes that follow
//   e WIDTH            over which their edges fade, at first a pixel
#pragma once

#include "engine/canvas/Coverage.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Font;

class SpriteRecipe {
public:
    static constexpr float k_SheetHeight = 64.0f;

    SpriteRecipe() = default;
    // Throws std::invalid_argument, naming the stroke that it can't read.
    explicit SpriteRecipe(std::string_view text);

    // Width over height.
    float Aspect() const { return m_SheetWidth / k_SheetHeight; }
    // Lettering is left out without a font.
    Coverage Draw(int pixelHeight, Font* lettering) const;
    bool NamesKeys() const { return m_NamesKeys; }

    struct Stroke {
        char kind = 0;
        bool cuts = false;
        float lineWidth = 6.0f;
        float opacity = 1.0f;
        float edge = 0.0f;
        std::vector<float> numbers;
        std::string text;
    };

private:
    float m_SheetWidth = 64.0f;
    std::vector<Stroke> m_Strokes;
    bool m_NamesKeys = false;
};

} // namespace engine
