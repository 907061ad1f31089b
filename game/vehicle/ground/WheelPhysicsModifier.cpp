/*
 * Turns a wheel's depth below the object's height into a stuck value and an extra drag.
 */
#include "game/vehicle/ground/WheelPhysicsModifier.h"

namespace game {

Ref<WheelPhysicsModifier> WheelPhysicsModifier::AreaLiquidSettings;
float WheelPhysicsModifier::AreaLiquidLevel = 0;

DESCRIBE(WheelPhysicsModifier) {
    BASE(Component);
    FIELD(MinDepth);
    FIELD(MaxDepth);
    FIELD(MinSlippage);
    FIELD(MaxSlippage);
    FIELD(MinMudSpeed);
    FIELD(MudDecelLimit);
    STATE(StuckValue);
    STATE(ExtraSlippage);
}

void WheelPhysicsModifier::ComputeCollision(Object& wheel) {
    constexpr float k_Bottomless = 1000;
    if (!IsEnabled()) {
        // Clears what the previous wheel left, since callers read these fields afterwards.
        StuckValue = ExtraSlippage = 0;
        return;
    }
    const float depth = GetObject().Position().y - wheel.Position().y;
    // With limits of -0.5 and -0.1, a depth of -0.3 gives 0.5, and the slippage lands halfway
    // between its limits.
    StuckValue = MaxDepth < k_Bottomless ? InverseLerp(MinDepth, MaxDepth, depth) : 0;
    ExtraSlippage = Lerp(MinSlippage, MaxSlippage, StuckValue);
    if (BelowColliderLevelCallback)
        BelowColliderLevelCallback(wheel, depth);
}

} // namespace game
