/*
 * Sets short texts in a loaded font and checks the glyphs that come out: where lines break, in
 * which order they stand, and their size, colour and font. Set builds a layout from the fixture's
 * current font and settings, so a test changes those members first and lays out afterwards. Shown
 * turns the glyphs back into a string, so that a whole layout can be compared at once.
 */
#include "engine/canvas/TextLayout.h"
#include "engine/scene/Assets.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

class TextLayoutTest : public testing::Test {
protected:
    TextLayout Set(std::string_view text) const { return {text, font, settings}; }

    // The glyphs as they are seen from left to right, with "|" between lines.
    std::string Shown(std::string_view text) const {
        const TextLayout layout = Set(text);
        std::u32string shown;
        for (const TextLayout::Glyph* last = nullptr; const TextLayout::Glyph& glyph : layout.Glyphs()) {
            // The glyphs carry no sign of a line's end, so it is told by a change of height
            // between neighbours. The space at which a line breaks isn't among them, hence "eggs
            // to|the".
            if (last && last->position.y != glyph.position.y)
                shown += '|';
            shown += glyph.sprite ? '@' : glyph.codePoint;
            last = &glyph;
        }
        return ToUtf8(shown);
    }

    // Must stay ahead of font, whose initialiser loads an asset: members are made in the order of
    // their declaration.
    TestGame game;
    Ref<Font> font = Assets::Load<Font>("Fonts/Heading");
    // With size and smallestSize equal nothing can shrink, so a text wider than 170 has to wrap.
    TextLayout::Settings settings{.box = {170, 200}, .size = 40, .smallestSize = 40};
};

TEST_F(TextLayoutTest, BreaksLinesWhereAReaderExpects) {
    EXPECT_EQ(Shown("eggs to the village"), "eggs to|the|village");
    EXPECT_EQ(Shown("go to\u00A0town<br>a\nb"), "go|to\u00A0town|a|b");
    EXPECT_EQ(Shown("雨が降る。前に"), "雨が|降る。|前に");
    EXPECT_EQ(Shown("はい、どうぞ"), "はい、|どうぞ");
    EXPECT_EQ(Shown("すぐに来て"), "すぐに|来て");
    EXPECT_EQ(Shown("mmmmmmm"), "mmmmm|mm");
}

TEST_F(TextLayoutTest, ACentredTextLeavesNoWordAloneAtItsEnd) {
    // Measured without wrapping, which makes the box one unit wider than the first three words, so
    // that "on" no longer fits beside them.
    settings.wraps = false;
    settings.box.x = Set("the assist is").Extent().x + 1;
    settings.wraps = true;
    EXPECT_EQ(Shown("the assist is on"), "the assist is|on");
    settings.alignment = TextAlignment::Center;
    EXPECT_EQ(Shown("the assist is on"), "the assist|is on");
    // A break that the text itself asks for is kept, even if it leaves a word alone.
    EXPECT_EQ(Shown("the assist is\non"), "the assist is|on");
}

TEST_F(TextLayoutTest, RightToLeftReversesEachLineAfterBreaking) {
    settings.rightToLeft = true;
    EXPECT_EQ(Shown("<sprite=Glyphs/pad_a> eggs village"), "sgge @|egalliv");
}

TEST_F(TextLayoutTest, KeysSideBySideKeepTheirOrderInEitherDirection) {
    settings.rightToLeft = true;
    const TextLayout layout = Set("<sprite=Glyphs/key_q> <sprite=Glyphs/key_e> go");
    std::string names;
    for (const TextLayout::Glyph& glyph : layout.Glyphs())
        names += glyph.sprite ? glyph.sprite->Name() : ToUtf8({&glyph.codePoint, 1});
    EXPECT_EQ(names, "og Glyphs/key_q Glyphs/key_e");
}

TEST_F(TextLayoutTest, AVowelMarkRisesWithTheLetterUnderIt) {
    settings.rightToLeft = true;
    // In a reversed line the last mark comes first, so index 0 is the mark and not its letter.
    const auto heightOfMark = [&](std::string_view text) { return Set(text).Glyphs().at(0).position.y; };
    EXPECT_GT(heightOfMark("\uFEDB\u0651"), heightOfMark("\uFEB3\u0651") + 5); // a tall kaf, a flat sin
    EXPECT_GT(heightOfMark("\uFEB3\u0651\u064E"), heightOfMark("\uFEB3\u064E") + 5);
}

TEST_F(TextLayoutTest, TagsChangeWhatFollowsAndUnknownOnesAreShown) {
    settings.wraps = false;
    const auto glyphs = Set("a<size=50%><alpha=#00>b</size><color=#ff0000>c").Glyphs();
    EXPECT_EQ(std::tuple(glyphs[0].size, glyphs[1].size, glyphs[2].size), std::tuple(40, 20, 40));
    // Nothing ends the alpha, so it still holds for c, while the closing size tag has brought c
    // back to 40.
    EXPECT_EQ(std::tuple(glyphs[0].alpha, glyphs[2].alpha), std::tuple(1, 0));
    EXPECT_EQ(glyphs[2].color, Color::FromRgb(0xff0000));
    const std::string_view odd = "1 < 2 <size=x><sprite=None><alpha=#zz><";
    EXPECT_EQ(Shown(odd), odd);
}

TEST_F(TextLayoutTest, ShrinksToFitAndWrapsOnlyAtTheSmallestSize) {
    settings = {.box = {200, 60}, .size = 44, .smallestSize = 30};
    EXPECT_EQ(Set("Go").Size(), 44);
    const TextLayout shrunk = Set("Start driving");
    EXPECT_EQ(shrunk.LineCount(), 1);
    // Allows 192 to 200: within the box, yet nearly filling it.
    EXPECT_NEAR(shrunk.Extent().x, 196, 4);
    const TextLayout wrapped = Set("Start driving to the village");
    EXPECT_EQ(std::tuple(wrapped.Size(), wrapped.LineCount()), std::tuple(30, 2));
}

TEST_F(TextLayoutTest, OneMissingLetterSetsTheWholeTextInTheFirstFallbackThatHasIt) {
    EXPECT_EQ(Set("Größe").Glyphs()[0].font, font);
    const auto glyph = Set("A雨").Glyphs()[0];
    EXPECT_EQ(glyph.font->family, "Noto Sans CJK JP");
    // The fallback is set at 0.92 of the size asked for: 40 becomes 36.8.
    EXPECT_FLOAT_EQ(glyph.size, 40 * 0.92f);
    std::swap(Font::Fallbacks()[1], Font::Fallbacks()[3]);
    EXPECT_EQ(Set("A雨").Glyphs()[0].font->family, "Noto Sans CJK SC");
}

TEST_F(TextLayoutTest, AMissingFontIsLoggedOnceAndAFallbackStandsIn) {
    game.AddAssets(R"({"Gone": {"type": "Font", "family": "No Such Family"}})");
    font = Assets::Load<Font>("Gone");
    for (const char* text : {"Start", "Stop"})
        EXPECT_EQ(Set(text).Glyphs()[0].font->family, "Noto Sans");
    EXPECT_EQ(game.log.Take("\"No Such Family Regular\" isn't installed"), 1);
}

} // namespace
} // namespace test
