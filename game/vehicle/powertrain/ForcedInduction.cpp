/*
 * Keeps the boost up to date: a supercharger follows engine speed at once, while a turbocharger
 * lags behind throttle times speed and may blow off.
 */
#include "game/vehicle/powertrain/ForcedInduction.h"

namespace game {

DESCRIBE(ForcedInduction) {
    FIELD(useForcedInduction);
    FIELD(forcedInductionType);
    FIELD(hasWastegate);
    FIELD(powerGainMultiplier);
    FIELD(spoolUpTime);
    STATE(boost);
}

void ForcedInduction::Update(float rpmPercent, float throttle, float dt) {
    if (!useForcedInduction)
        return;
    const float available = Clamp01(rpmPercent + 0.5f);
    if (forcedInductionType == ForcedInductionType::Supercharger) {
        boost = available;
        return;
    }
    const float target = throttle * available;
    boost = Clamp01(SmoothDamp(boost, target, _boostVelocity, spoolUpTime, dt));
    // Lifting off at high boost leads here: throttle 0 makes the target 0, and a boost still at
    // 0.8 is let off in one step.
    if (hasWastegate && target < 0.3f && boost > 0.7f) {
        onWastegateRelease.Raise(boost);
        boost = 0;
    }
}

} // namespace game
