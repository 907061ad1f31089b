// An area of mud or liquid, whose level is the height of its object. The deeper a wheel, the more it sticks and drags.
#pragma once

#include "game/Game.h"

namespace game {

class WheelPhysicsModifier : public Component {
    DESCRIBED(WheelPhysicsModifier)

    // The liquid that the player's truck is in, if any. It acts on wheels whose ground has no modifier of its own.
    static Ref<WheelPhysicsModifier> AreaLiquidSettings;
    static float AreaLiquidLevel;

    // Leaves the results for this wheel in StuckValue and ExtraSlippage.
    void ComputeCollision(Object& wheel);

    // Metres of the wheel's anchor below the level. That rides about 0.57 m above the ground, so for a shallow pit both
    // are negative. A MaxDepth of 1000 or more makes depth count for nothing.
    float MinDepth = 0, MaxDepth = 1;
    float MinSlippage = 0, MaxSlippage = 0; // 1/s of the body's damping, for each wheel
    float MinMudSpeed = 0;                  // km/h
    float MudDecelLimit = 0;                // km/h a second

    Delegate<void(Object& wheel, float depth)> BelowColliderLevelCallback;

    float StuckValue = 0; // 0..1
    float ExtraSlippage = 0;
};

} // namespace game
