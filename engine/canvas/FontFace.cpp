/*
 * Finds an installed font through Fontconfig and reads it through FreeType. Open must succeed
 * before anything else, since the other methods use the face unchecked. Measures are taken in the
 * font's own units and don't depend on the size that Draw last set. Draw changes that size and the
 * face's one glyph slot, although it is const.
 */
#include "engine/canvas/FontFace.h"

#include <fontconfig/fontconfig.h>
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include FT_OUTLINE_H

#include <algorithm>
#include <cmath>
#include <optional>

namespace engine {

namespace {

struct FontFile {
    std::string path;
    int faceIndex = 0;
};

const FcChar8* AsFontconfigText(const std::string& text) {
    return reinterpret_cast<const FcChar8*>(text.c_str());
}

// Reading the machine's font list takes longer than a frame, so it is done once for the process.
FcConfig* InstalledFonts() {
    static const std::unique_ptr<FcConfig, decltype(&FcConfigDestroy)> s_Config(FcInitLoadConfigAndFonts(),
                                                                                FcConfigDestroy);
    return s_Config.get();
}

std::optional<FontFile> FindFile(const std::string& family, const std::string& style) {
    if (!InstalledFonts())
        return std::nullopt;
    FcPattern* wanted = FcPatternCreate();
    FcPatternAddString(wanted, FC_FAMILY, AsFontconfigText(family));
    FcPatternAddString(wanted, FC_STYLE, AsFontconfigText(style));
    FcObjectSet* properties = FcObjectSetBuild(FC_FILE, FC_INDEX, nullptr);
    // FcFontList returns only fonts that match the pattern, unlike FcFontMatch, which would settle
    // for the nearest one.
    FcFontSet* found = FcFontList(InstalledFonts(), wanted, properties);

    std::optional<FontFile> file;
    FcChar8* path = nullptr;
    if (found && found->nfont > 0 && FcPatternGetString(found->fonts[0], FC_FILE, 0, &path) == FcResultMatch) {
        // The path belongs to the font set, so it is copied before the set is destroyed.
        file = FontFile{reinterpret_cast<const char*>(path)};
        FcPatternGetInteger(found->fonts[0], FC_INDEX, 0, &file->faceIndex);
    }
    if (found)
        FcFontSetDestroy(found);
    FcObjectSetDestroy(properties);
    FcPatternDestroy(wanted);
    return file;
}

// FreeType counts sizes and outline positions in 1/64 pixel: 12.5 becomes 800.
FT_Pos ToSixtyFourths(float pixels) {
    return std::lround(pixels * 64.0f);
}

} // namespace

std::unique_ptr<FontFace> FontFace::Open(const std::string& family, const std::string& style) {
    const std::optional<FontFile> file = FindFile(family, style);
    std::unique_ptr<FontFace> face(new FontFace);
    // On a failure at any step the destructor frees what was opened so far. A face of bitmaps
    // alone is refused, because Draw needs outlines.
    if (!file || FT_Init_FreeType(&face->m_Library) != 0 ||
        FT_New_Face(face->m_Library, file->path.c_str(), file->faceIndex, &face->m_Face) != 0 ||
        !FT_IS_SCALABLE(face->m_Face))
        return nullptr;
    return face;
}

FontFace::~FontFace() {
    if (m_Library)
        FT_Done_FreeType(m_Library); // closes the face too
}

FontFace::Glyph FontFace::Find(char32_t codePoint) const {
    // FreeType returns 0 for a letter that the face lacks, which is k_NoGlyph.
    return FT_Get_Char_Index(m_Face, codePoint);
}

float FontFace::Advance(Glyph glyph) const {
    FT_Fixed advance = 0;
    FT_Get_Advance(m_Face, glyph, FT_LOAD_NO_SCALE, &advance);
    // An advance of 1024 in a face of 2048 units per em is 0.5 em.
    return static_cast<float>(advance) / m_Face->units_per_EM;
}

float FontFace::Kerning(Glyph left, Glyph right) const {
    FT_Vector kerning{};
    FT_Get_Kerning(m_Face, left, right, FT_KERNING_UNSCALED, &kerning);
    return static_cast<float>(kerning.x) / m_Face->units_per_EM;
}

// At 72 dpi a point is a pixel, so the size can be given in pixels. A failure gives an empty
// picture, just as a glyph without ink does.
Coverage FontFace::Draw(Glyph glyph, float pixelsPerEm, float shift) const {
    // Light hinting snaps heights only: small text gets sharp edges and keeps its widths.
    if (FT_Set_Char_Size(m_Face, 0, ToSixtyFourths(pixelsPerEm), 72, 72) != 0 ||
        FT_Load_Glyph(m_Face, glyph, FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT) != 0)
        return {};
    FT_GlyphSlot slot = m_Face->glyph;
    // Moved before it is rendered, so that the fraction of a pixel shows in the coverage of the
    // edges.
    FT_Outline_Translate(&slot->outline, ToSixtyFourths(shift), 0);
    if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL) != 0)
        return {};

    const int width = static_cast<int>(slot->bitmap.width);
    const int height = static_cast<int>(slot->bitmap.rows);
    // bitmap_top counts up from the baseline to the top edge: with 9 and a height of 12, the
    // bottom is at -3.
    Coverage picture{width, height, slot->bitmap_left, slot->bitmap_top - height, {}};
    picture.pixels.resize(static_cast<size_t>(width) * height);
    // The slot's rows start at the top and may be padded to its pitch; they are copied in reverse
    // and without padding, before the next glyph overwrites them.
    for (int row = 0; row < height; ++row)
        std::copy_n(slot->bitmap.buffer + (height - 1 - row) * slot->bitmap.pitch, width,
                    picture.pixels.begin() + row * width);
    return picture;
}

} // namespace engine
