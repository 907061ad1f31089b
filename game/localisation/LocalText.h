// A translation together with the direction in which it runs, for texts that code puts on the screen and that may wrap.
#pragma once

#include "game/Game.h"

namespace engine {
class Text;
}

namespace game {

struct LocalText {
    // What is no key stays as it is written.
    static LocalText Of(std::string_view textId);

    // In the language of now.
    LocalText Anew() const { return key.empty() ? *this : Of(key); }
    // With the glyphs of the device that the player holds now.
    void ShowIn(Text& label) const;

    std::string text;
    bool rightToLeft = false;
    std::string key; // empty for a ready-made text
};

} // namespace game
