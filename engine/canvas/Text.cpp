#include "engine/canvas/Text.h"

#include "engine/canvas/Painter.h"

namespace engine {

DESCRIBE(Text) {
    BASE(Graphic);
    FIELD(text);
    FIELD(font);
    FIELD(fontSize);
    FIELD(autoSize);
    FIELD(minFontSize);
    FIELD(maxFontSize);
    FIELD(lineHeight);
    FIELD(alignment);
    FIELD(verticalAlignment);
    FIELD(wraps);
    FIELD(rightToLeft);
}

void Text::Paint(Painter& painter, const Rect& area) {
    for (const TextLayout::Glyph& glyph : Layout(area.Size()).Glyphs()) {
        const Color tint = glyph.color.value_or(color.WithAlpha(1)) * k_White.WithAlpha(color.a * glyph.alpha);
        const Vec2 pen = area.min + glyph.position;
        if (tint.a <= 0)
            continue;
        if (glyph.sprite)
            painter.DrawSprite(*glyph.sprite, pen + Vec2(glyph.advance / 2, FontFace::k_HalfCapitalHeight) * glyph.size,
                               TextLayout::k_SpriteHeight * glyph.size, tint);
        else if (glyph.font)
            painter.DrawGlyph(*glyph.font, glyph.index, pen, glyph.size, tint);
    }
}

const TextLayout& Text::Layout(Vec2 box) {
    const TextLayout::Settings settings{.box = box,
                                        .size = autoSize ? maxFontSize : fontSize,
                                        .smallestSize = autoSize ? minFontSize : fontSize,
                                        .lineHeight = lineHeight,
                                        .alignment = alignment,
                                        .verticalAlignment = verticalAlignment,
                                        .wraps = wraps,
                                        .rightToLeft = rightToLeft};
    const std::span<const Ref<Font>> fallbacks = Font::Fallbacks();
    if (text != m_SetText || font != m_SetFont || settings != m_SetSettings ||
        !std::ranges::equal(fallbacks, m_SetFallbacks)) {
        m_SetText = text;
        m_SetFont = font;
        m_SetSettings = settings;
        m_SetFallbacks.assign(fallbacks.begin(), fallbacks.end());
        m_Layout = TextLayout(text, font, settings);
        ++m_LayoutVersion;
    }
    return m_Layout;
}

} // namespace engine
