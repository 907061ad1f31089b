// Worn sticks and triggers neither come to rest at 0 nor reach 1: what a pad says, and the position that is meant.
#pragma once

#include "engine/maths/Maths.h"

namespace engine {

class PadWear {
public:
    // A stick is named as its control is.
    static Vec2 StickPosition(std::string_view stick, Vec2 said);
    static float TriggerPosition(float said);

    // The other way round: what such a pad says while it is held there.
    static Vec2 SaidByStick(std::string_view stick, Vec2 position);
    static float SaidByTrigger(float position);
};

} // namespace engine
