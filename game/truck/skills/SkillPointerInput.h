// Which of the on-screen skill, horn and lights buttons are held, for the truck's input filter.
#pragma once

#include "game/foundation/kinds/SkillType.h"

namespace game {

// A source is whatever presses, known only by its address. A button is held until all its sources have let go.
class SkillPointerInput {
public:
    static void SetPressed(SkillSlot slot, const void* source, bool pressed);
    static bool IsPressed(SkillSlot slot);

    static void SetHornPressed(const void* source, bool pressed);
    static bool IsHornPressed();

    static void RequestLightsToggle();
    // True once, however many requests were made since the last call.
    static bool ConsumeLightsToggle();
};

} // namespace game
