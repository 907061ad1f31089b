/*
 * Checks which character KeyLetters gives for a key once a layout is set, and that key pictures
 * already on screen follow a change of layout. Both tests build layouts with Typing and hand them
 * to SetLayout. A layout stays set until the next one, so later lookups and snapshots depend on
 * it.
 */
#include "engine/input/KeyLetters.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/WorldSprite.h"
#include "engine/platform/Screen.h"
#include "engine/render/Rendering.h"
#include "engine/scene/Assets.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

// Pairs keys[i] with typed[i], so typed needs at least as many characters as keys: "WZ" with "zw"
// makes W type z and Z type w.
KeyLetters::Layout Typing(std::string_view keys, std::u32string_view typed) {
    KeyLetters::Layout layout;
    for (size_t i = 0; i < keys.size(); ++i)
        layout[keys[i]] = typed[i];
    return layout;
}

TEST(KeyLetters, NameWhatStandsOnTheKeysOfEachLayout) {
    // The length has to be given, since a view made from the pointer alone would end at the zero
    // and be empty.
    constexpr std::u32string_view accent(U"\0", 1);
    const struct {
        std::string_view keys;
        std::u32string typed, shown;
    } layouts[] = {
        {"WYZ", U"wzy", U"WZY"},                      // German
        {"-=", U"ß" + std::u32string(accent), U"ß´"}, // its keys right of the digits
        {"WASDQZ", U"zqsdaw", U"ZQSDAW"},             // French
        {"QWEZ", U"',.;", U"',.;"},                   // Dvorak
        {"IE", U"ıe", U"IE"},                         // Turkish
        {"SRGX", U"iıüö", U"İIÜÖ"},                   // Turkish F
        {"WSE", U"ςσε", U"ςΣΕ"},                      // Greek
        {"WSQ", U"ціљ", U"ЦІЉ"},                      // Cyrillic
        {"WA", U"てち", U"てち"},                     // kana
        {"", U"", U""},
    };
    for (const auto& [keys, typed, shown] : layouts) {
        KeyLetters::SetLayout(Typing(keys, typed));
        for (size_t i = 0; i < keys.size(); ++i)
            EXPECT_EQ(KeyLetters::On(keys[i]), shown[i]) << keys[i];
        // No row lists L, so a key that the layout leaves out must show its own letter.
        EXPECT_EQ(KeyLetters::On('L'), U'L');
    }
}

TEST(KeyLetters, PicturesOfKeysChangeWhileTheyAreShown) {
    TestGame game;
    Screen::SetSize(640, 360);
    game.LoadScene(R"([{"position": [0, 0, -2], "components": {"Camera": {}}},
        {"name": "Sign", "components": {"WorldSprite": {"size": [1, 1]}}},
        {"components": {"Canvas": {}}, "children": [{"name": "Hint", "components": {
            "Image": {}, "Rectangle": {"anchorMax": [0.2, 0.3]}}}]}])");
    const auto pictureOf = [&](const std::string& sprite) {
        World::FindObject("Sign")->Get<WorldSprite>()->sprite = Assets::Load<Sprite>(sprite);
        World::FindObject("Hint")->Get<Image>()->sprite = Assets::Load<Sprite>(sprite);
        return Rendering::TakeSnapshot().pixels;
    };
    // The order counts: both sprites are left showing key_w, which under the French layout must
    // look like z.
    const auto z = pictureOf("Glyphs/key_z"), w = pictureOf("Glyphs/key_w");
    // If the two pictures were equal, the comparisons below would prove nothing.
    EXPECT_NE(w, z);
    KeyLetters::SetLayout(Typing("WZ", U"zw")); // French
    EXPECT_EQ(Rendering::TakeSnapshot().pixels, z);
    KeyLetters::SetLayout(Typing("W", U"წ")); // no font has it, and the key shows W as well
    EXPECT_EQ(Rendering::TakeSnapshot().pixels, w);
}

} // namespace
} // namespace test
