// What stands on the keys of the player's keyboard. Keys are read by their place, so each is known by the sign that an
// American keyboard has there; pictures of keys show the player's own (the stroke "n" in SpriteRecipe.h).
#pragma once

#include <map>

namespace engine {

class KeyLetters {
public:
    // From each key, as "W" or "-", to what it types alone, or to 0 for an accent that waits for a letter.
    using Layout = std::map<char, char32_t>;

    // What stands on it: the American sign, unless the player's layout is known.
    static char32_t On(char key);
    // An empty one is the American.
    static void SetLayout(Layout layout);
    // Changes whenever a letter does.
    static unsigned Version();
};

} // namespace engine
