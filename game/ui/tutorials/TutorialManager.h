// Shows the tutorial bubbles of a scene, one at a time and each once in a save. While one is up, time stands still and
// only what dismisses it is heard. Not built yet: requests are dropped.
#pragma once

#include "game/ui/tutorials/ShownTutorials.h"
#include "game/ui/tutorials/TutorialGate.h"

namespace engine {
class Rectangle;
}

namespace game {

class TutorialController;

class TutorialManager final : public Component, public ShownTutorials {
public:
    static Ref<TutorialManager> ActiveInstance() { return nullptr; }
    // Whether a bubble is waiting for one particular input.
    static bool IsGateActive() { return false; }

    void ShowTutorial(const std::string& textId, Ref<TutorialController> customTemplate = {},
                      Ref<Rectangle> highlightedPart = {}, TutorialGate gate = TutorialGate::None) {}
    void CancelTutorial(const std::string& textId) {}
};

} // namespace game
