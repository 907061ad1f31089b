// One typeface installed on this machine: its glyphs, their measures in em, and their pictures at any size.
#pragma once

#include "engine/canvas/Coverage.h"

#include <memory>
#include <string>

struct FT_LibraryRec_;
struct FT_FaceRec_;

namespace engine {

class FontFace {
public:
    using Glyph = unsigned;
    static constexpr Glyph k_NoGlyph = 0;
    // Text looks centred when its baseline lies this many em below the middle.
    static constexpr float k_HalfCapitalHeight = 0.365f;

    // None when the machine has no font of this family: a merely similar one is never taken.
    static std::unique_ptr<FontFace> Open(const std::string& family, const std::string& style);
    FontFace(const FontFace&) = delete;
    FontFace& operator=(const FontFace&) = delete;
    ~FontFace();

    Glyph Find(char32_t codePoint) const;
    float Advance(Glyph glyph) const;
    float Kerning(Glyph left, Glyph right) const;
    // The picture's offset counts from the pen on the baseline, which stands `shift` pixels right of a whole pixel.
    Coverage Draw(Glyph glyph, float pixelsPerEm, float shift) const;

private:
    FontFace() = default;

    FT_LibraryRec_* m_Library = nullptr;
    FT_FaceRec_* m_Face = nullptr;
};

} // namespace engine
