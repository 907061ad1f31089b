/*
 * Describes the wheel's own fields and a choice of its read-only queries; no setter is among them,
 * and their values come from whichever class implements the interface.
 */
#include "game/vehicle/wheel/WheelInterface.h"

namespace game {

DESCRIBE(WheelInterface) {
    BASE(Component);
    FIELD(SlipModifier);
    FIELD(LiquidSurface);
    FIELD(SpinningDirection);
    OPERATION(IsGrounded);
    OPERATION(AngularVelocity);
    OPERATION(Radius);
    OPERATION(Load);
    OPERATION(SpringLength);
    OPERATION(SpringMaxLength);
    OPERATION(LongitudinalSlip);
    OPERATION(LateralSlip);
    OPERATION(LongitudinalFrictionGrip);
    OPERATION(LateralFrictionGrip);
    OPERATION(ForcedTerrainIndex);
}

} // namespace game
