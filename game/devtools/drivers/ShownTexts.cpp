/*
 * Goes through the texts in the world and gives a line for each one that is plainly visible and
 * has a fault. FaultOf lays the text out in its own area and tests for raw keys or tags, overflow,
 * wrong order and the screen's edge; the first hit ends the test, so a text with several faults is
 * listed once.
 */
#include "game/devtools/drivers/ShownTexts.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Mask.h"
#include "engine/canvas/OpacityGroup.h"
#include "engine/canvas/Text.h"
#include "engine/scene/World.h"
#include "game/Game.h"

#include <regex>

namespace game {

namespace {

constexpr float k_Slack = 2;              // canvas units
constexpr float k_UnusedLineShare = 0.4f; // of the type's size, above and below the letters together

bool IsPlainlyShown(const Text& text) {
    float alpha = text.IsEnabled() ? text.color.a : 0;
    // Multiplies the opacity of the groups from the text up to its nearest canvas, that object
    // included. A colour alpha of 0.5 in a group of 0.15 gives 0.075 and counts as hidden; so does
    // a text without a canvas.
    for (Ref<Object> object = &text.GetObject(); object; object = object->Parent()) {
        if (const Ref<OpacityGroup> group = object->Get<OpacityGroup>())
            alpha *= group->alpha;
        if (object->Get<Canvas>())
            return alpha > 0.1f && !text.text.empty();
    }
    return false;
}

bool IsArabic(const TextLayout::Glyph& glyph) {
    return (glyph.codePoint >= 0x0600 && glyph.codePoint <= 0x06FF) ||
           (glyph.codePoint >= 0xFE70 && glyph.codePoint <= 0xFEFF);
}

// The letter ta marbuta only ever ends a word, so the rest of that word must stand to its right.
bool RunsBackwards(std::span<const TextLayout::Glyph> glyphs) {
    for (size_t i = 0; i < glyphs.size(); ++i)
        if ((glyphs[i].codePoint == 0xFE93 || glyphs[i].codePoint == 0xFE94) &&
            (i + 1 == glyphs.size() || !IsArabic(glyphs[i + 1])))
            return true;
    return false;
}

// Arabic that was turned round beforehand may not wrap: its end would come first.
bool HasLinesUpsideDown(const Text& text, const TextLayout& layout) {
    // More lines than the line breaks account for means that the text has wrapped: with one '\n',
    // a third line is the sign.
    return !text.rightToLeft && layout.LineCount() > std::ranges::count(text.text, '\n') + 1 &&
           std::ranges::any_of(layout.Glyphs(), IsArabic);
}

// Empty if nothing is wrong.
std::string_view FaultOf(Text& text) {
    static const std::regex s_Raw("##|<[a-z/]|\\{[0-9]|[A-Z]{2}_[A-Z0-9]");
    const Placement place = Placement::Of(text.GetObject());
    const TextLayout& layout = text.Layout(place.area.Size());
    std::string letters;
    Rect ink{Vec2(k_Infinity), Vec2(-k_Infinity)};
    for (const TextLayout::Glyph& glyph : layout.Glyphs()) {
        // One character per glyph; the '?' that replaces anything beyond ASCII can't be part of a
        // match with s_Raw.
        letters += glyph.codePoint < 128 ? char(glyph.codePoint) : '?';
        const Vec2 pen = place.area.min + text.margins.LowerLeft() + glyph.position;
        // Letters are taken to reach from the pen to 0.7 of their size above it. Without glyphs
        // the rectangle stays inside out, which is why the edge test below asks for letters first.
        ink = {glm::min(ink.min, pen), glm::max(ink.max, pen + Vec2(glyph.advance, 0.7f) * glyph.size)};
    }
    const Vec2 excess = layout.Extent() + text.margins.Sum() - place.area.Size();
    if (std::regex_search(letters, s_Raw))
        return "shows a key or a tag";
    // Height counts only from two lines on. At size 20, such a text may stand out by 8 units.
    if (excess.x > k_Slack || (layout.LineCount() > 1 && excess.y > k_UnusedLineShare * layout.Size()))
        return "doesn't fit";
    if (RunsBackwards(layout.Glyphs()) || HasLinesUpsideDown(text, layout))
        return "is in the wrong order";
    const Rect view = Canvas::Area().Grown({k_Slack, k_Slack, k_Slack, k_Slack});
    const Rect shown = ink.Transformed(place.toCanvas);
    // Cut off means one corner in view and the other not. A text with both corners outside isn't
    // reported, nor is one under a mask, which may be scrolled.
    if (!letters.empty() && !text.GetObject().FindInParents<Mask>() &&
        view.Contains(shown.min) != view.Contains(shown.max))
        return "is cut off by the screen's edge";
    return {};
}

} // namespace

std::string ShownTexts::Faults(std::string_view language) {
    std::string faults;
    for (const Ref<Text>& text : World::FindAll<Text>())
        if (const std::string_view fault = IsPlainlyShown(*text) ? FaultOf(*text) : ""; !fault.empty())
            faults += Format("\n  {} ({}) {}: {}", text->GetObject().PathName(), language, fault, text->text);
    return faults;
}

} // namespace game
