/*
 * Opens a font's face on demand and looks up letters in it, or in the fallback fonts when asked
 * for those. A font without a face finds no glyph, so FallbackFor passes over it.
 */
#include "engine/canvas/Font.h"

#include "engine/core/Log.h"
#include "engine/scene/Assets.h"

namespace engine {

DESCRIBE(Font) {
    BASE(Asset);
    FIELD(family);
    FIELD(style);
    FIELD(fallbackScale);
    FIELD(zeroAsO);
}

DESCRIBE(FontList) {
    BASE(Asset);
    FIELD(fonts);
}

const FontFace* Font::Face() {
    // The flag is set before the attempt, so a failure isn't repeated. A family or style changed
    // afterwards has no effect.
    if (!std::exchange(m_WasLookedFor, true)) {
        m_Face = FontFace::Open(family, style);
        if (!m_Face)
            Log::Error("The font \"{} {}\" isn't installed; its texts are set in the fallback fonts.", family, style);
    }
    return m_Face.get();
}

FontFace::Glyph Font::Find(char32_t codePoint) {
    return Face() ? Face()->Find(zeroAsO && codePoint == '0' ? 'O' : codePoint) : FontFace::k_NoGlyph;
}

std::span<Ref<Font>> Font::Fallbacks() {
    const Ref<FontList> list = Assets::Load<FontList>("FallbackFonts");
    return list ? list->fonts : std::span<Ref<Font>>();
}

Ref<Font> Font::FallbackFor(char32_t codePoint) {
    // Asking a font opens its face, so fonts after the first match stay closed.
    for (const Ref<Font> font : Fallbacks())
        if (font && font->Has(codePoint))
            return font;
    return nullptr;
}

} // namespace engine
