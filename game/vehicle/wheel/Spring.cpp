/*
 * Keeps the wheel's travel within the spring and derives the compression speed that the damper
 * works from.
 */
#include "game/vehicle/wheel/Spring.h"

namespace game {

DESCRIBE(Spring) {
    FIELD(maxLength);
    FIELD(maxForce);
    FIELD(forceCurve);
    STATE(length);
    STATE(force);
}

void Spring::MoveTo(float wantedLength, float dt) {
    if (wantedLength <= 0 || maxLength == 0)
        extensionState = ExtensionState::BottomedOut;
    else
        extensionState = wantedLength >= maxLength ? ExtensionState::OverExtended : ExtensionState::Normal;
    // The speed comes from the clamped lengths, so a spring that stays at its stop reports 0
    // however far the wheel is pushed.
    const float prevLength = std::exchange(length, Clamp(wantedLength, 0, maxLength));
    compressionVelocity = (prevLength - length) / dt;
}

} // namespace game
