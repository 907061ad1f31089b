// The engine, root of the drivetrain: it starts, idles, stalls, makes torque and drives the solve of the whole tree.
#pragma once

#include "engine/maths/Curve.h"
#include "game/vehicle/FactorList.h"
#include "game/vehicle/powertrain/ForcedInduction.h"
#include "game/vehicle/powertrain/PowertrainComponent.h"

namespace game {

enum class EngineType { ICE, Electric };
DESCRIBE_ENUM(EngineType, ICE, Electric)

class EngineComponent final : public PowertrainComponent {
    DESCRIBED(EngineComponent)

    using CalculateTorque = Delegate<float(float angularVelocity, float dt)>;
    using PowerModifier = FactorList::value_type;

    void StartEngine();
    void StopEngine();
    void StartStopEngine();
    // Running at idle at once, without the starter. Works before the vehicle is initialised.
    void FlyingStart();

    // One physics step of the engine and of all that it drives.
    void IntegrateDownwards(float dt);
    float CalculateTorqueICE(float angularVelocity, float dt);
    float CalculateTorqueElectric(float angularVelocity, float dt);
    float SumPowerModifiers() const { return Product(powerModifiers); }

    bool IsRunning() const { return _isRunning; }
    bool IsStalled() const;
    float RPMPercent() const { return _rpmPercent; } // of the rev limiter, 0..1
    float ThrottlePosition() const { return _throttlePosition; }
    float Load() const { return _load; } // share of the greatest power, 0..1

    void UpdatePeakPowerAndTorque();
    float EstimatedPeakPower() const { return _peakPower; } // kW
    float EstimatedPeakPowerRPM() const { return _peakPowerRpm; }
    float EstimatedPeakTorque() const { return _peakTorque; } // N m
    float EstimatedPeakTorqueRPM() const { return _peakTorqueRpm; }

    bool VC_Enable(bool calledByParent) override;
    bool VC_Disable(bool calledByParent) override;
    void VC_SetDefaults() override;
    void VC_Validate(VehicleController& vc, Validation& validation) override;

    EngineType engineType = EngineType::ICE;
    float maxPower = 120; // kW
    Curve powerCurve;     // share of maxPower over share of revLimiterRPM
    float engineLossPercent = 0.25f;
    float idleRPM = 900;
    float revLimiterRPM = 4700;
    float revLimiterCutoffDuration = 0; // s without fuel; 0 only caps the speed
    ForcedInduction forcedInduction;
    bool ignition = true;
    bool stallingEnabled = true;
    bool autoStartOnThrottle = true;
    bool flyingStartEnabled = false;
    float starterDelay = 1;     // s for which the throttle must be held before the starter runs
    float startDuration = 0.5f; // s for which the starter runs

    Event<> onStartAttempt, onStart, onStop, onThrottle, onRevLimiter;
    CalculateTorque calculateTorqueDelegate;
    FactorList powerModifiers;

    float generatedPower = 0; // kW
    bool throttlePressed = false;
    bool IsStartAttempt = false;
    bool starterActive = false;
    bool revLimiterActive = false;

protected:
    void VC_Initialize() override;

private:
    void ReadThrottle();
    void UpdateRunningState();
    void Solve(float dt);
    float GeneratedTorque(float angularVelocity);
    float LossTorque(float angularVelocity) const;
    bool IsShifting() const;

    Routine StartAttempt();
    Routine RunStarter();
    Routine CutFuel();
    void EndStarting();

    float IdleAngularVelocity() const { return idleRPM * k_RpmToRadiansPerSecond; }
    float StallAngularVelocity() const { return stallingEnabled ? 0.4f * IdleAngularVelocity() : -1e10f; }
    float RevLimiterAngularVelocity() const { return revLimiterRPM * k_RpmToRadiansPerSecond; }

    bool _isRunning = false;
    float _userThrottleInput = 0, _throttlePosition = 0;
    float _rpmPercent = 0, _load = 0;
    float _starterTorque = 0; // N m
    float _powerModifierSum = 1;
    float _prevDamage = 0;
    float _peakPower = 0, _peakPowerRpm = 0, _peakTorque = 0, _peakTorqueRpm = 0;
    RoutineHandle _starterCoroutine, _starterDelayCoroutine, _revLimiterCoroutine;
};

} // namespace game
