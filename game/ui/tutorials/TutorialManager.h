// The tutorial bubbles. Not built yet: none is ever shown.
#pragma once

namespace game {

class TutorialManager {
public:
    // Whether a bubble is waiting for one particular input.
    static bool IsGateActive() { return false; }
    static void ResetShownTutorials() {}
};

} // namespace game
