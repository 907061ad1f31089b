// Wears down the tyre on its object by slip under load, which costs grip.
#pragma once

#include "game/Game.h"

namespace game {

class WheelInterface;

class TyreWear final : public Component {
    DESCRIBED(TyreWear)

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override { _routine.Stop(); }

    float wearRate = 0.01f;
    float maxGripReduction = 0.4f;
    float loadWearContribution = 1;
    float lateralSlipWearContribution = 1;
    float longitudinalSlipWearContribution = 1;
    float updateRate = 0.1f; // s
    float wear = 0;          // 0 new .. 1 worn

private:
    Routine WearDown();
    float WearPerSecond() const;

    Ref<WheelInterface> _wc;
    float _initLatGrip = 1, _initLngGrip = 1;
    RoutineHandle _routine;
};

} // namespace game
