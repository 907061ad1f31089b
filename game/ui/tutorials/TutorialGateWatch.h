// What a gated bubble knows of the journal: when it may show, which control leads on, and whether the player has done
// what it asks.
#pragma once

#include "game/ui/tutorials/TutorialGate.h"

namespace engine {
class Rectangle;
}

namespace game {

struct TutorialGateWatch {
    static bool IsContextActive(TutorialGate gate);
    // Whether the screen that a shown bubble speaks of has given way to another, or to a pop-up.
    static bool IsContextLost(TutorialGate gate);
    static bool IsSatisfied(TutorialGate gate);
    // While all other input is muted.
    static void SetLeadingControlsEnabled(TutorialGate gate, bool isEnabled);
    // What to highlight if the request names nothing.
    static Ref<Rectangle> DefaultHighlight(TutorialGate gate);
};

} // namespace game
