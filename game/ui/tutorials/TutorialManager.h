// The tutorial bubbles.
#pragma once

namespace game {

class TutorialManager {
public:
    // Whether a bubble is waiting for one particular input.
    static bool IsGateActive() { return false; }
    static void ResetShownTutorials() {}
};

} // namespace game
