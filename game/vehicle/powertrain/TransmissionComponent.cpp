/*
 * Converts speed, inertia and torque between the engine side and the wheel side by the current
 * ratio, and carries out gear changes. ForwardStep sets the pace: it updates the ratio, then the
 * reference engine speed that depends on it, then runs the shift logic. That logic calls
 * ShiftInto, which starts ChangeGear as a routine spread over physics steps. The gear is stored as
 * an index into the ratios, offset by the number of reverse gears, so the count must be right
 * before a gear is set or read.
 */
#include "game/vehicle/powertrain/TransmissionComponent.h"

#include "engine/scene/Validation.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/input/VehicleInputHandler.h"
#include "game/vehicle/powertrain/Powertrain.h"
#include "game/vehicle/powertrain/TransmissionGearingProfile.h"

namespace game {

namespace {

// To the nearest physics step, so that rounding in the sum never costs one more.
bool HasReached(float timer, float seconds) {
    // With a step of 0.02 s, a wait of 0.1 s ends once the timer reads 0.09 or more, so after five
    // steps even if the sum comes to 0.0999. A wait of 0 s ends at once.
    return timer + 0.5f * Clock::StepLength() >= seconds;
}

} // namespace

DESCRIBE(TransmissionComponent) {
    BASE(PowertrainComponent);
    FIELD(transmissionType);
    FIELD(gears);
    FIELD(gearingProfile);
    FIELD(finalGearRatio);
    FIELD(shiftDuration);
    FIELD(postShiftBan);
    FIELD(holdToKeepInGear);
    FIELD(automaticTransmissionDNRShiftType);
    FIELD(dnrSpeedThreshold);
    FIELD(variableShiftPoint);
    FIELD(variableShiftIntensity);
    FIELD(inclineEffectCoeff);
    FIELD(isSequential);
    FIELD(allowUpshiftGearSkipping);
    FIELD(allowDownshiftGearSkipping);
    FIELD(_upshiftRPM);
    FIELD(_downshiftRPM);
    STATE(isShifting);
    OPERATION(Gear);
    OPERATION(GearName);
}

void TransmissionComponent::ShiftInto(int targetGear, bool instant) {
    const bool isNeutralShift = targetGear == 0 || Gear() == 0;
    // The shift logic may ask on every step, so a request for the present gear must do nothing.
    // The ban holds back changes between driving gears but not those into or out of neutral.
    // Damage is clamped to 0..1, so comparing with exactly 1 works.
    if (!vehicleController || targetGear == Gear() || !HasGear(targetGear) || _damage == 1 || isShifting ||
        (isPostShiftBanActive && !isNeutralShift))
        return;
    _shiftCoroutine.Stop(); // it can only be sitting out its ban, which begins anew
    _shiftCoroutine = vehicleController->StartRoutine(ChangeGear(targetGear, instant || isNeutralShift));
}

// Timed in physics steps, so that a change takes equally long at every frame rate.
Routine TransmissionComponent::ChangeGear(int targetGear, bool instant) {
    // Set before the change starts and kept until the wait after it is over; a manual box has no
    // ban.
    isPostShiftBanActive = transmissionType != TransmissionShiftType::Manual;
    isShifting = true;
    shiftProgress = 0;

    const float duration = instant ? 0 : shiftDuration;
    float timer = 0;
    // Two waits on one timer: at 0.2 s the new gear engages after 0.1 s and the change ends after
    // 0.2 s. With a duration of 0 neither wait runs, so the division by duration isn't reached.
    for (const float until : {0.5f * duration, duration}) {
        while (!HasReached(timer, until)) {
            co_await NextPhysicsStep{};
            timer += Clock::StepLength();
            shiftProgress = Clamp01(timer / duration);
        }
        // The second pass normally finds the gear in place, so the shift events aren't raised
        // twice.
        if (Gear() != targetGear)
            Engage(targetGear);
    }
    shiftProgress = 1;
    // Cleared before the ban is sat out, so that a shift to neutral can still get through.
    isShifting = false;

    for (timer = 0; isPostShiftBanActive && !HasReached(timer, postShiftBan); timer += Clock::StepLength())
        co_await NextPhysicsStep{};
    isPostShiftBanActive = false;
}

void TransmissionComponent::Engage(int gear) {
    // Must be compared before SetGear changes Gear(). Going from reverse to neutral counts as an
    // upshift, from first to neutral as a downshift. Listeners already see the new gear.
    const bool isUpshift = gear > Gear();
    SetGear(gear);
    (isUpshift ? onUpshift : onDownshift).Raise();
    onShift.Raise();
}

std::string TransmissionComponent::GearName() const {
    if (Gear() == 0)
        return "N";
    return Gear() > 0 ? std::to_string(Gear()) : "R" + std::to_string(-Gear());
}

// Speed is divided by the ratio on the way down and multiplied on the way up: at ratio 18, 360
// rad/s becomes 20 at the output, and wheels that answer 19 return 342. In neutral the engine side
// keeps its own speed.
float TransmissionComponent::QueryAngularVelocity(float angularVelocity, float dt) {
    inputAngularVelocity = angularVelocity;
    if (currentGearRatio == 0 || !_output) {
        outputAngularVelocity = 0;
        return angularVelocity;
    }
    outputAngularVelocity = angularVelocity / currentGearRatio;
    return _output->QueryAngularVelocity(outputAngularVelocity, dt) * currentGearRatio;
}

float TransmissionComponent::QueryInertia() {
    if (currentGearRatio == 0 || !_output)
        return inertia;
    // Seen through the gears, inertia shrinks with the square of the ratio: 32.4 kg m² behind
    // ratio 18 counts as 0.1.
    return inertia + _output->QueryInertia() / (currentGearRatio * currentGearRatio);
}

float TransmissionComponent::ForwardStep(float torque, float inertiaSum, float dt) {
    inputTorque = torque;
    inputInertia = inertiaSum;
    // `gears` is public and may change between steps, so the counts behind Gear() are taken
    // afresh.
    CountGears();
    if (!_output) {
        vehicleController->LogOnce(LogLevel::Warning, "Transmission output is null.");
        return torque;
    }
    UpdateRatio(dt);
    UpdateReferenceShiftRPM();
    // Runs after UpdateRatio, so a gear engaged here changes the ratio on the next step. The input
    // flags are reset only once the logic has read them.
    RunShiftLogic(dt);
    vehicleController->input->ResetShiftFlags();

    // In neutral the output is still stepped, with zero torque, because the wheels are simulated
    // inside this call. The threshold also catches a CVT whose ratio is still sliding towards 0.
    if (std::abs(currentGearRatio) < 0.00001f) {
        outputTorque = 0;
        outputInertia = inertiaSum;
        _output->ForwardStep(0, inertiaSum, dt);
        return torque;
    }
    // At ratio 18, 100 N m becomes 1800 at the output, and a reaction of 900 comes back as 50. A
    // negative ratio reverses the sign both ways.
    outputTorque = currentGearRatio * torque;
    outputInertia = currentGearRatio * currentGearRatio * (inertia + inertiaSum);
    return _output->ForwardStep(outputTorque, outputInertia, dt) / currentGearRatio;
}

void TransmissionComponent::CountGears() {
    forwardGearCount = static_cast<int>(std::ranges::count_if(gears, [](float ratio) { return ratio > 0; }));
    reverseGearCount = static_cast<int>(std::ranges::count_if(gears, [](float ratio) { return ratio < 0; }));
}

void TransmissionComponent::UpdateRatio(float dt) {
    const float ratio = GetGearRatio(Gear());
    if (transmissionType != TransmissionShiftType::CVT) {
        currentGearRatio = ratio;
        return;
    }
    // Slides from 40 times the gear's ratio, at low engine speed under throttle, down to the ratio itself.
    const EngineComponent& engine = vehicleController->powertrain->engine;
    // At full throttle and a quarter of the engine's speed range the blend is 0.25, giving 30.25
    // times the ratio; with no throttle it is the ratio itself. The next line closes a tenth of
    // the gap per step of 0.02 s.
    const float target = Lerp(40 * ratio, ratio, Clamp01(engine.RPMPercent() + 1 - engine.ThrottlePosition()));
    currentGearRatio = Lerp(currentGearRatio, target, Clamp01(5 * dt));
}

void TransmissionComponent::UpdateReferenceShiftRPM() {
    const auto& wheels = vehicleController->powertrain->wheels;
    float sum = 0;
    // Averages the speed each wheel would have if it rolled freely: 20 m/s on a radius of 0.4 m is
    // 50 rad/s, or about 2865 rpm at ratio 6.
    for (const auto& wheel : wheels)
        sum += vehicleController->SpeedSigned() / wheel->wheelInterface->Radius();
    const float wheelSpeed = wheels.empty() ? 0 : sum / static_cast<float>(wheels.size());
    _referenceShiftRPM = wheelSpeed * k_RadiansPerSecondToRpm * currentGearRatio;
}

void TransmissionComponent::RunShiftLogic(float dt) {
    if (transmissionType == TransmissionShiftType::Manual)
        ShiftManually(dt);
    else if (transmissionType != TransmissionShiftType::External)
        ShiftInto(_automatic.ChooseGear(*vehicleController, dt));
    else if (shiftDelegate)
        shiftDelegate(*vehicleController);
}

void TransmissionComponent::ShiftManually(float dt) {
    const VehicleInputStates& controls = vehicleController->input->states;
    if (controls.shiftUp) {
        ShiftInto(Gear() + 1);
    } else if (controls.shiftDown) {
        ShiftInto(Gear() - 1);
    } else if (controls.shiftInto >= -99) {
        ShiftInto(controls.shiftInto);
        _slipOutOfGearTimer = 0;
    } else if (holdToKeepInGear) {
        // A chosen gear must be requested again within 0.1 s or the box drops to neutral. The
        // timer starts at -999, so in practice nothing slips out before the first direct choice.
        _slipOutOfGearTimer += dt;
        if (_slipOutOfGearTimer > 0.1f)
            ShiftInto(0);
    }
}

void TransmissionComponent::VC_Initialize() {
    if (gears.empty() && gearingProfile)
        gears = gearingProfile->AllGears();
    // Must come before SetGear: with one reverse gear, neutral is index 1, not 0.
    CountGears();
    SetGear(0);
    if (transmissionType == TransmissionShiftType::AutomaticSequential_Obsolete)
        transmissionType = TransmissionShiftType::Automatic;
    PowertrainComponent::VC_Initialize();
}

bool TransmissionComponent::VC_Disable(bool calledByParent) {
    if (!PowertrainComponent::VC_Disable(calledByParent))
        return false;
    // A stopped routine can't clear its own flags, and a leftover isShifting would make ShiftInto
    // refuse all later requests, so both are cleared below.
    _shiftCoroutine.Stop();
    SetGear(0);
    currentGearRatio = 0;
    isShifting = isPostShiftBanActive = false;
    return true;
}

void TransmissionComponent::VC_Validate(VehicleController& vc, Validation& validation) {
    PowertrainComponent::VC_Validate(vc, validation);
    if (gears.empty() && !gearingProfile)
        validation.Error("The transmission lacks its gears.");
    // Only the signs must be in order, since the gear index counts reverse gears first: -5, 0, 8,
    // 4 passes and 0, -5, 8 fails.
    const auto direction = [](float ratio) { return (ratio > 0) - (ratio < 0); };
    if (!gears.empty() && (std::ranges::count(gears, 0.0f) != 1 || !std::ranges::is_sorted(gears, {}, direction)))
        validation.Error("The transmission's gears must be listed as reverse, one 0, forward.");
}

} // namespace game
