// Turbocharger or supercharger: extra power that builds up with engine speed.
#pragma once

#include "game/Game.h"

namespace game {

enum class ForcedInductionType { Turbocharger, Supercharger };
DESCRIBE_ENUM(ForcedInductionType, Turbocharger, Supercharger)

class ForcedInduction {
    DESCRIBED(ForcedInduction)

    // `throttle` is what reaches the engine: none during a gear change.
    void Update(float rpmPercent, float throttle, float dt);

    // The factor on the engine's power now, and at full boost.
    float PowerGainMultiplier() const { return 1 + (PeakGainMultiplier() - 1) * Clamp01(boost); }
    float PeakGainMultiplier() const { return useForcedInduction ? powerGainMultiplier : 1; }

    bool useForcedInduction = true;
    ForcedInductionType forcedInductionType = ForcedInductionType::Turbocharger;
    bool hasWastegate = true;
    float powerGainMultiplier = 1.4f;
    float spoolUpTime = 0.3f; // s

    Event<float> onWastegateRelease; // with the boost that was let off
    float boost = 0;                 // 0..1

private:
    float _boostVelocity = 0;
};

} // namespace game
