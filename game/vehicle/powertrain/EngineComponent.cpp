/*
 * Steps the engine and, through it, the drivetrain below. IntegrateDownwards reads the pedal,
 * settles whether the engine runs, updates the boost and then solves: inertia and speed are
 * queried down the chain, the delegate gives the engine's torque, and ForwardStep sends it down
 * and brings back the reaction that goes into the new speed. The starter, the delay before it and
 * the limiter's cut run as routines beside these steps and steer them through flags such as
 * starterActive.
 */
#include "game/vehicle/powertrain/EngineComponent.h"

#include "engine/scene/Validation.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/input/VehicleInputHandler.h"
#include "game/vehicle/powertrain/Powertrain.h"
#include "game/vehicle/sound/SoundManager.h"

namespace game {

namespace {

constexpr float k_PressedThrottle = 0.2f;
constexpr float k_WreckedDamage = 0.999f;
constexpr float k_StarterTickSeconds = 0.1f;

} // namespace

DESCRIBE(EngineComponent) {
    BASE(PowertrainComponent);
    FIELD(engineType);
    FIELD(maxPower);
    FIELD(powerCurve);
    FIELD(engineLossPercent);
    FIELD(idleRPM);
    FIELD(revLimiterRPM);
    FIELD(revLimiterCutoffDuration);
    FIELD(forcedInduction);
    FIELD(ignition);
    FIELD(stallingEnabled);
    FIELD(autoStartOnThrottle);
    FIELD(flyingStartEnabled);
    FIELD(starterDelay);
    FIELD(startDuration);
    STATE(generatedPower);
    STATE(IsStartAttempt);
    STATE(starterActive);
    OPERATION(IsRunning);
    OPERATION(StartEngine);
    OPERATION(StopEngine);
    OPERATION(FlyingStart);
}

void EngineComponent::StartEngine() {
    ignition = true;
    if (_damage >= 1)
        return;
    onStart.Raise();
    // An electric motor needs no more than the ignition: IsStalled is false for it, so
    // UpdateRunningState marks it as running in the next step.
    if (engineType == EngineType::Electric)
        return;
    if (flyingStartEnabled)
        FlyingStart();
    else if (!starterActive && vehicleController)
        _starterCoroutine = vehicleController->StartRoutine(RunStarter());
}

void EngineComponent::StopEngine() {
    ignition = false;
    _isRunning = false;
    onStop.Raise();
}

void EngineComponent::StartStopEngine() {
    if (_isRunning)
        StopEngine();
    else
        StartEngine();
}

void EngineComponent::FlyingStart() {
    EndStarting();
    ignition = true;
    _isRunning = true;
    if (vehicleController)
        vehicleController->soundManager->engineRunning1Component.PlayEngine();
    outputAngularVelocity = IdleAngularVelocity();
}

bool EngineComponent::IsStalled() const {
    return engineType == EngineType::ICE && outputAngularVelocity < StallAngularVelocity();
}

void EngineComponent::IntegrateDownwards(float dt) {
    if (dt == 0) {
        vehicleController->LogOnce(LogLevel::Error, "Dt is 0!");
        return;
    }
    ReadThrottle();
    UpdateRunningState();
    _powerModifierSum = SumPowerModifiers();
    if (engineType == EngineType::ICE)
        forcedInduction.Update(_rpmPercent, IsShifting() ? 0 : _throttlePosition, dt);
    if (_output)
        Solve(dt);
}

void EngineComponent::ReadThrottle() {
    _userThrottleInput = _throttlePosition = vehicleController->input->InputSwappedThrottle();
    const bool isDown = _userThrottleInput > k_PressedThrottle;
    if (isDown && !throttlePressed) {
        throttlePressed = true;
        if (_isRunning)
            onThrottle.Raise();
    }
    // Only a fully released pedal ends the press. Between 0 and 0.2 it still counts as held, so a
    // pedal hovering about the threshold raises onThrottle no more than once and does not break
    // off a start attempt.
    if (_userThrottleInput == 0)
        throttlePressed = false;

    // The two start flags keep a held pedal from launching a second routine while one is at work.
    if (isDown && autoStartOnThrottle && !_isRunning && !starterActive && !IsStartAttempt && _damage < k_WreckedDamage)
        _starterDelayCoroutine = vehicleController->StartRoutine(StartAttempt());
}

void EngineComponent::UpdateRunningState() {
    if (_prevDamage < k_WreckedDamage && _damage > k_WreckedDamage)
        StopEngine();
    _prevDamage = _damage;

    if (std::exchange(vehicleController->input->states.engineStartStop, false))
        StartStopEngine();

    const bool runs = ignition && !IsStalled();
    // A stall goes through StopEngine and so switches the ignition off; the engine then stays dead
    // until it is started anew. While the starter turns it up from rest _isRunning is still false,
    // so the low speed does not end the start.
    if (_isRunning && !runs)
        StopEngine();
    _isRunning = runs;
}

void EngineComponent::Solve(float dt) {
    const float drivelineInertia = _output->QueryInertia();
    const float inertiaSum = drivelineInertia + inertia;
    if (inertiaSum == 0) {
        vehicleController->LogOnce(LogLevel::Error, "Inertia Sum can not be 0!");
        return;
    }
    const float speed = outputAngularVelocity;
    const float drivelineSpeed = QueryAngularVelocity(speed, dt);
    const float torque = calculateTorqueDelegate(speed, dt);
    generatedPower = TorqueToPowerInKW(speed, torque);

    // The torque that takes the engine to the inertia-weighted mean of both speeds in one step.
    const float meanSpeed = (inertia * speed + drivelineInertia * drivelineSpeed) / inertiaSum;
    // With inertias of 0.25 and 0.75 at 100 and 80 rad/s the mean is 85, so over 0.02 s the engine
    // gives up 0.25 * 15 / 0.02 = 187.5 N m. The driveline receives that on top of the engine's
    // torque.
    const float couplingTorque = inertia * (meanSpeed - speed) / dt;
    const float reaction = ForwardStep(torque - couplingTorque, 0, dt);

    const float newSpeed = speed + dt * (torque + reaction + couplingTorque) / inertiaSum;
    // The lower bound keeps the engine from turning backwards; the upper one holds even when no
    // fuel cut is set.
    outputAngularVelocity = std::max(0.0f, std::min(newSpeed, 1.05f * RevLimiterAngularVelocity()));
    _rpmPercent = InverseLerp(0, RevLimiterAngularVelocity(), outputAngularVelocity);
    const float peakPower = maxPower * forcedInduction.PeakGainMultiplier();
    _load = peakPower > 0 ? Clamp01(generatedPower / peakPower) : 0;
}

float EngineComponent::CalculateTorqueICE(float angularVelocity, float) {
    const float idle = IdleAngularVelocity();
    if (starterActive || (IsShifting() && angularVelocity > idle))
        _throttlePosition = 0;
    // Holds the idle, even during a gear change: right at an idle of 900 rpm, about 94 rad/s, it
    // opens the throttle by 0.08 * 94 * 0.01 = 0.075, and wider the further the speed falls.
    // GeneratedTorque reads the result, so this must come first.
    if (!starterActive && ignition && angularVelocity < 1.1f * idle)
        _throttlePosition = std::max(_userThrottleInput, Clamp01((1.08f * idle - angularVelocity) * 0.01f));

    if (angularVelocity >= RevLimiterAngularVelocity() && !revLimiterActive && revLimiterCutoffDuration > 0)
        _revLimiterCoroutine = vehicleController->StartRoutine(CutFuel());

    if (starterActive)
        return _starterTorque;
    return GeneratedTorque(angularVelocity) + LossTorque(angularVelocity) * (revLimiterActive ? 0.25f : 1);
}

float EngineComponent::GeneratedTorque(float angularVelocity) {
    if (!ignition || angularVelocity < StallAngularVelocity())
        return 0;
    if (revLimiterActive) {
        _throttlePosition = 0.2f;
        return 0;
    }
    // The curve gives net power, so the losses that are taken off later are added here.
    const float grossPower = powerCurve.Evaluate(_rpmPercent) * maxPower * (1 + engineLossPercent);
    const float share = _throttlePosition * _powerModifierSum * forcedInduction.PowerGainMultiplier();
    return PowerInKWToTorque(angularVelocity, grossPower * share);
}

float EngineComponent::LossTorque(float angularVelocity) const {
    // Power divided by a speed near 0 would give a huge torque, so the drag is linear here and
    // fades out at rest: with a maxPower of 120 it is 18 N m at 5 rad/s.
    if (angularVelocity < 10)
        return -0.03f * maxPower * angularVelocity;
    const float place = InverseLerp(0, RevLimiterAngularVelocity(), std::max(angularVelocity, StallAngularVelocity()));
    // From half throttle on the clamped factor is 1. At full throttle, without boost or modifiers,
    // this takes off just the share that GeneratedTorque added and leaves the curve's net power.
    const float power = maxPower * powerCurve.Evaluate(place) * Clamp01(_userThrottleInput + 0.5f) * engineLossPercent;
    return PowerInKWToTorque(angularVelocity, -power);
}

float EngineComponent::CalculateTorqueElectric(float angularVelocity, float) {
    if (IsShifting())
        _throttlePosition = 0;
    // A released pedal brakes: at half the limiter speed by 0.3 * 0.5 = 0.15 of maxPower, or 18 kW
    // of 120. At rest nothing is regenerated.
    const float regeneration = 0.3f * (1 - _throttlePosition) * _rpmPercent;
    const float power = maxPower * (_throttlePosition - regeneration);
    // Power grows from a tenth at rest to its full value at 10 percent of the limiter speed.
    // Together with the floor of 10 rad/s below, this bounds the torque when pulling away.
    const float softStart = 0.1f + 0.9f * Clamp01(10 * _rpmPercent);
    return PowerInKWToTorque(std::max(std::abs(angularVelocity), 10.0f), power * softStart);
}

bool EngineComponent::IsShifting() const {
    return vehicleController->powertrain->transmission.isShifting;
}

void EngineComponent::UpdatePeakPowerAndTorque() {
    constexpr int k_Samples = 20;
    _peakPower = _peakTorque = _peakTorqueRpm = 0;
    _peakPowerRpm = revLimiterRPM;
    // The samples end at 95 percent of the limiter, 4465 of 4700 rpm. The results are stored, so a
    // change to the curve, maxPower or the gain needs another call.
    for (int sample = 0; sample < k_Samples; ++sample) {
        const float place = static_cast<float>(sample) / k_Samples;
        const float rpm = place * revLimiterRPM;
        const float power = powerCurve.Evaluate(place) * maxPower * forcedInduction.PeakGainMultiplier();
        if (power > _peakPower) {
            _peakPower = power;
            _peakPowerRpm = rpm;
        }
        const float torque = PowerInKWToTorque(rpm * k_RpmToRadiansPerSecond, power);
        if (sample > 0 && rpm >= idleRPM && torque > _peakTorque) {
            _peakTorque = torque;
            _peakTorqueRpm = rpm;
        }
    }
}

Routine EngineComponent::StartAttempt() {
    IsStartAttempt = true;
    onStartAttempt.Raise();
    for (float timer = 0; timer <= starterDelay; timer += k_StarterTickSeconds) {
        if (!throttlePressed) {
            IsStartAttempt = false;
            co_return;
        }
        co_await Seconds{k_StarterTickSeconds};
    }
    IsStartAttempt = false;
    StartEngine();
}

Routine EngineComponent::RunStarter() {
    starterActive = true;
    startDuration = std::max(startDuration, k_StarterTickSeconds);
    // Enough to bring the engine's own inertia from rest to idle in time: 94 rad/s * 0.25 / 0.5 s
    // gives about 47 N m. The floor set above keeps the divisor from being 0.
    _starterTorque = (IdleAngularVelocity() - outputAngularVelocity) * inertia / startDuration;
    for (float timer = 0; timer <= startDuration; timer += k_StarterTickSeconds)
        co_await Seconds{k_StarterTickSeconds};
    _starterTorque = 0;
    starterActive = false;
}

Routine EngineComponent::CutFuel() {
    revLimiterActive = true;
    onRevLimiter.Raise();
    co_await Seconds{revLimiterCutoffDuration};
    revLimiterActive = false;
}

void EngineComponent::EndStarting() {
    _starterDelayCoroutine.Stop();
    _starterCoroutine.Stop();
    // A routine stopped midway never reaches the lines that clear its flags and torque, and a
    // starterActive left on would hold CalculateTorqueICE at the starter's torque.
    IsStartAttempt = starterActive = false;
    _starterTorque = 0;
}

void EngineComponent::VC_Initialize() {
    UpdatePeakPowerAndTorque();
    if (engineType == EngineType::ICE) {
        calculateTorqueDelegate = {this, &EngineComponent::CalculateTorqueICE};
    } else {
        // The settings below take idle, stall and starter out of play; with flyingStartEnabled
        // set, a successful VC_Enable also starts the motor.
        calculateTorqueDelegate = {this, &EngineComponent::CalculateTorqueElectric};
        forcedInduction.useForcedInduction = false;
        stallingEnabled = starterActive = false;
        flyingStartEnabled = true;
        idleRPM = revLimiterCutoffDuration = 0;
        startDuration = 0.001f;
    }
    PowertrainComponent::VC_Initialize();
}

bool EngineComponent::VC_Enable(bool calledByParent) {
    if (!PowertrainComponent::VC_Enable(calledByParent))
        return false;
    // A start that began while the engine was disabled may have been cut off together with the vehicle.
    if (!_starterCoroutine && !_starterDelayCoroutine)
        EndStarting();
    if (flyingStartEnabled)
        StartEngine();
    return true;
}

bool EngineComponent::VC_Disable(bool calledByParent) {
    if (!PowertrainComponent::VC_Disable(calledByParent))
        return false;
    if (_isRunning)
        StopEngine();
    // The routines end with the vehicle; a flag left behind would keep the engine from ever starting again.
    EndStarting();
    // Left on, revLimiterActive would keep GeneratedTorque at 0 and bar CalculateTorqueICE from
    // beginning a new cut that could clear it.
    _revLimiterCoroutine.Stop();
    revLimiterActive = false;
    return true;
}

void EngineComponent::VC_SetDefaults() {
    inertia = 0.25f;
    powerCurve = Curve::Line(0, 0, 1, 1);
    SetOutput(&vehicleController->powertrain->clutch);
}

void EngineComponent::VC_Validate(VehicleController& vc, Validation& validation) {
    PowertrainComponent::VC_Validate(vc, validation);
    if (engineType == EngineType::ICE && powerCurve.keys.empty())
        validation.Error("The engine lacks its powerCurve.");
}

} // namespace game
