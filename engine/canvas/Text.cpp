/*
 * Paints a text's glyphs, and measures the text for whoever sizes its rectangle. Paint, Layout and
 * ReachedSize share the layout m_Shown, while the preferred width and height keep layouts of their
 * own, so that measuring doesn't disturb what is shown. Each goes through Setting::For, which sets
 * the text anew only if something it was made from has changed, and then raises the version that
 * LayoutVersion hands out.
 */
#include "engine/canvas/Text.h"

#include "engine/canvas/Painter.h"
#include "engine/canvas/Placement.h"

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
    FIELD(evenDigits);
    FIELD(margins);
    OPERATION(ReachedSize);
}

namespace {
constexpr float k_Unbounded = 1e6f;
}

void Text::Paint(Painter& painter, const Rect& area) {
    // Numbers, and English that stands in for Arabic, keep to the side of a mirrored page on which its lines begin.
    TextLayout::Settings settings = SettingsFor(area.Size() - margins.Sum());
    if (painter.IsMirrored() && alignment == TextAlignment::Left)
        settings.alignment = TextAlignment::Right;
    else if (painter.IsMirrored() && !rightToLeft && alignment == TextAlignment::Right)
        settings.alignment = TextAlignment::Left;
    const Vec2 corner = area.min + Vec2(painter.IsMirrored() ? margins.right : margins.left, margins.bottom);
    for (const TextLayout::Glyph& glyph : m_Shown.For(text, font, settings).Glyphs()) {
        // A colour tag replaces the text's colour but not its opacity: a text at 0.5 with a tag
        // alpha of 0.5 is drawn at 0.25.
        const Color tint = glyph.color.value_or(color.WithAlpha(1)) * k_White.WithAlpha(color.a * glyph.alpha);
        const Vec2 pen = corner + glyph.position + Vec2(glyph.inset * glyph.size, 0);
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
    return m_Shown.For(text, font, SettingsFor(box - margins.Sum()));
}

float Text::ReachedSize() {
    return Layout(Placement::Of(GetObject()).area.Size()).Size();
}

float Text::PreferredWidth() {
    return Measure(m_Unwrapped, text, k_Unbounded).x;
}

float Text::PreferredWidthOf(const std::string& otherText) {
    // A passing layout, so that the kept ones stay valid for the text itself.
    Setting once;
    return Measure(once, otherText, k_Unbounded).x;
}

float Text::PreferredHeight(float width) {
    return Measure(m_Wrapped, text, width - margins.Sum().x).y;
}

// Without autoSize both sizes are equal, which ends the fitting after its first pass.
TextLayout::Settings Text::SettingsFor(Vec2 box) const {
    return {.box = box,
            .size = autoSize ? maxFontSize : fontSize,
            .smallestSize = autoSize ? minFontSize : fontSize,
            .lineHeight = lineHeight,
            .alignment = alignment,
            .verticalAlignment = verticalAlignment,
            .wraps = wraps,
            .rightToLeft = rightToLeft,
            .evenDigits = evenDigits};
}

Vec2 Text::Measure(Setting& setting, const std::string& measured, float width) {
    // The box is practically endless in height, so only the width can shrink or wrap the text.
    // Rounding up leaves room for the last fraction: an extent of 100.2 with margins of 10 on both
    // sides gives 121.
    return glm::ceil(setting.For(measured, font, SettingsFor({width, k_Unbounded})).Extent()) + margins.Sum();
}

const TextLayout& Text::Setting::For(const std::string& newText, Ref<Font> newFont,
                                     const TextLayout::Settings& newSettings) {
    // The fallbacks count too, as another list can give the same text and font other glyphs.
    const std::span<const Ref<Font>> newFallbacks = Font::Fallbacks();
    if (newText != text || newFont != font || newSettings != settings || !std::ranges::equal(newFallbacks, fallbacks)) {
        text = newText;
        font = newFont;
        settings = newSettings;
        fallbacks.assign(newFallbacks.begin(), newFallbacks.end());
        layout.Set(text, font, settings);
        ++version;
    }
    return layout;
}

} // namespace engine
