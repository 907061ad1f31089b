// A typeface by the name under which it is installed. It is opened when its first letter is asked for.
#pragma once

#include "engine/canvas/FontFace.h"
#include "engine/scene/Asset.h"

namespace engine {

class Font : public Asset {
    DESCRIBED(Font)

    // Null, after one error in the log, when the machine lacks it.
    const FontFace* Face();
    FontFace::Glyph Find(char32_t codePoint);
    bool Has(char32_t codePoint) { return Find(codePoint) != FontFace::k_NoGlyph; }

    // The fonts that are asked, in this order, for letters that a text's own font lacks. The order may be changed.
    static std::span<Ref<Font>> Fallbacks();
    static Ref<Font> FallbackFor(char32_t codePoint);

    std::string family;
    std::string style = "Regular";
    float fallbackScale = 1; // the size at which fallbacks look as large as this font
    bool zeroAsO = false;    // for a face whose zero has a dot

private:
    std::unique_ptr<FontFace> m_Face;
    bool m_WasLookedFor = false;
};

// The asset "FallbackFonts" is the list behind Font::Fallbacks.
class FontList : public Asset {
    DESCRIBED(FontList)

    std::vector<Ref<Font>> fonts;
};

} // namespace engine
