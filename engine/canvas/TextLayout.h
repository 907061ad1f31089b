// Sets a text: chooses a font for each letter, breaks the lines and says where every glyph stands.
#pragma once

#include "engine/canvas/Font.h"
#include "engine/canvas/TextMarkup.h"

#include <span>

namespace engine {

enum class TextAlignment { Left, Center, Right };
DESCRIBE_ENUM(TextAlignment, Left, Center, Right)
enum class VerticalAlignment { Top, Middle, Bottom };
DESCRIBE_ENUM(VerticalAlignment, Top, Middle, Bottom)

class TextLayout {
public:
    // All lengths are canvas units.
    struct Settings {
        Vec2 box{0.0f};
        float size = 0.0f;
        float smallestSize = 0.0f; // below `size`, the text shrinks this far to fit the box
        float lineHeight = 1.3f;   // em
        TextAlignment alignment = TextAlignment::Left;
        VerticalAlignment verticalAlignment = VerticalAlignment::Middle;
        bool wraps = true;
        bool rightToLeft = false; // reverses each line after the breaking, but no row of sprites
        bool evenDigits = false;  // all digits are equally wide, so that a number that counts stands still

        bool operator==(const Settings&) const = default;
    };

    struct Glyph : MarkedLetter {
        Ref<Font> font; // none for sprites and for letters that no font has
        FontFace::Glyph index = FontFace::k_NoGlyph;
        float advance = 0.0f; // em
        float inset = 0.0f;   // em from the pen to the letter, in a cell that is wider than it
        float fontScale = 1.0f;
        float size = 0.0f;
        Vec2 position{0.0f}; // the pen on the baseline, from the box's lower left corner
    };

    static constexpr float k_SpriteHeight = 1.12f; // em

    TextLayout() = default;
    TextLayout(std::string_view text, Ref<Font> font, const Settings& settings) { Set(text, font, settings); }
    // Keeps the memory, so that a number that counts allocates nothing.
    void Set(std::string_view text, Ref<Font> font, const Settings& settings);

    // Line by line from left to right, without the blanks at which lines end.
    const std::vector<Glyph>& Glyphs() const { return m_Glyphs; }
    // Of the longest line and of all lines together.
    Vec2 Extent() const { return m_Extent; }
    float Size() const { return m_Size; }
    int LineCount() const { return m_LineCount; }

private:
    void Fit(std::span<Glyph> letters, const Settings& settings);
    void Place(std::span<Glyph> letters, const Settings& settings);

    std::vector<Glyph> m_Glyphs;
    Vec2 m_Extent{0.0f};
    float m_Size = 0.0f;
    int m_LineCount = 0;
};

} // namespace engine
