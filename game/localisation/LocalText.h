// A translation together with the direction in which it runs, for texts that code puts on the screen and that may wrap.
#pragma once

#include "game/Game.h"

namespace engine {
class Text;
}

namespace game {

struct LocalText {
    // What is no key stays as it is written. Several keys with "\n" between them become as many lines. The arguments,
    // keys or not, fill "{0}" and so on.
    static LocalText Of(std::string_view textId, std::vector<std::string> arguments = {});
    // An id with its arguments, for whoever takes nothing but ids.
    static std::string Filled(std::string_view textId, std::vector<std::string> arguments);

    // In the language of now.
    LocalText Anew() const { return key.empty() ? *this : Of(key, arguments); }
    // With the glyphs of the device that the player holds now. The label follows the language until it shows another
    // text.
    void ShowIn(Text& label) const;
    static void FollowLanguage();

    std::string text;
    bool rightToLeft = false;
    std::string key; // empty for a ready-made text
    std::vector<std::string> arguments;
};

} // namespace game
