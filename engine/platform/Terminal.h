// The terminal that the game was started from.
#pragma once

namespace engine {

class Terminal {
public:
    // When it closes, the game quits as by the menu. If only its streams end, the game goes on.
    static void Outlive();
};

} // namespace engine
