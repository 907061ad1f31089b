/*
 * Decides which gear an automatic gearbox should be in, and leaves the shifting to the caller.
 * ChooseGear first updates the shift points and then what it remembers of the pedals, since the
 * decision reads both. After that, one method each handles neutral, the forward gears and reverse.
 * Smoothed throttle, wedging, sinking and the held brake carry over between calls, so it has to be
 * called steadily with the time that has passed.
 */
#include "game/vehicle/powertrain/AutomaticShifter.h"

#include "game/vehicle/VehicleController.h"
#include "game/vehicle/input/VehicleInputHandler.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

namespace {

constexpr float k_PedalThreshold = 0.05f;
// At or below this speed the vehicle counts as standing, and forward gears are chosen by pedal or
// lever instead of by revs.
constexpr float k_RollingSpeed = 0.4f;  // m/s
constexpr float k_CrawlingSpeed = 1.2f; // m/s
constexpr float k_FullThrottle = 0.7f;
constexpr float k_SinkingSpeed = 0.08f; // m/s
// Reverse gears are negative, and -2 is the one above -1.
constexpr int k_Reverse = -1, k_Neutral = 0, k_First = 1;

} // namespace

// The inputs of one decision, read once so that all the methods judge the same moment.
struct AutomaticShifter::Situation {
    const TransmissionComponent& box;
    const VehicleInputStates& lever;
    int gear;
    float speed, forwardSpeed, throttle, brake;

    bool NeedsLever() const {
        return box.automaticTransmissionDNRShiftType == AutomaticTransmissionDNRShiftType::RequireShiftInput;
    }
    bool IsSlow() const { return speed < box.dnrSpeedThreshold; }
    // Dividing by the present ratio takes the gear out of the revs, and the box then converts them
    // for the other gear. The ratio must not be zero, so this isn't for use in neutral.
    float EngineRpmIn(int otherGear) const {
        return box.ReverseTransmitRPM(box.ReferenceShiftRPM() / box.currentGearRatio, otherGear);
    }
};

int AutomaticShifter::ChooseGear(const VehicleController& vehicle, float dt) {
    UpdateShiftPoints(vehicle, dt);
    const TransmissionComponent& box = vehicle.powertrain->transmission;
    const VehicleInputHandler& input = *vehicle.input;
    const Situation now{.box = box,
                        .lever = input.states,
                        .gear = box.Gear(),
                        .speed = vehicle.Speed(),
                        .forwardSpeed = vehicle.SpeedSigned(),
                        .throttle = input.InputSwappedThrottle(),
                        .brake = input.InputSwappedBrakes()};
    UpdateRepeatInput(now, dt);
    if (now.gear == k_Neutral)
        return FromNeutral(now);
    return now.gear > 0 ? FromForward(now) : FromReverse(now);
}

void AutomaticShifter::UpdateShiftPoints(const VehicleController& vehicle, float dt) {
    const TransmissionComponent& box = vehicle.powertrain->transmission;
    const EngineComponent& engine = vehicle.powertrain->engine;
    float up = box.UpshiftRPM(), down = box.DownshiftRPM();
    if (box.variableShiftPoint) {
        // At a dt of 0.02 s it closes 4% of the gap, so a short stab at the pedal hardly moves the
        // shift points.
        _smoothedThrottleInput = Lerp(_smoothedThrottleInput, vehicle.input->InputSwappedThrottle(), Clamp01(2 * dt));
        const float raise = 1 + Clamp01(_smoothedThrottleInput * box.variableShiftIntensity);
        const float lowest = 1.1f * engine.idleRPM;
        // Throttle can raise the upshift point but never lower it. With a point of 5000, a
        // smoothed throttle of 0.5 and an intensity of 0.4, the raise is 1.2 and the point 6000,
        // if the limiter allows.
        up = std::max(up, std::min(up * raise, 0.97f * engine.revLimiterRPM));
        // The floor keeps the engine above idle. The cap at 0.7 of the upshift point keeps the two
        // apart, or the box would hunt between gears.
        down = down * raise < lowest ? lowest : std::min(down * raise, 0.7f * up);

        // The forward vector's y is the sine of the slope, so downhill adds nothing. A slope of
        // 0.1 with a coefficient of 1 and a limiter at 7000 adds 700 to both points, after the
        // caps.
        const float climb = engine.revLimiterRPM * Clamp01(box.inclineEffectCoeff * vehicle.GetObject().Forward().y);
        up += climb;
        down += climb;
    }
    _targetUpshiftRPM = up;
    _targetDownshiftRPM = down;
}

// The brake asks for reverse if it was pressed in neutral or at a standstill. One that has stopped the vehicle doesn't,
// nor one that is to hold a vehicle on a bank that it couldn't climb.
void AutomaticShifter::UpdateRepeatInput(const Situation& now, float dt) {
    // This must come first, because UpdateWedged reads the new _isBraking.
    const bool isNew = !std::exchange(_isBraking, now.brake > k_PedalThreshold);
    UpdateWedged(now);
    UpdateSinking(now, dt);
    const bool isInDrive = now.gear != k_Neutral && now.speed > k_RollingSpeed && !_isWedged;
    const bool isRollingBack = _sinking > k_SinkingSpeed && now.forwardSpeed < -k_SinkingSpeed;
    // The flag can rise only in the step in which the brake goes down, and then holds while the
    // brake does. Pressed at 5 m/s, it starts false and stays so after the stop; pressed at a
    // standstill, it is true until released or under way.
    _repeatInputFlag = _isBraking && !isInDrive && !isRollingBack && (isNew || _repeatInputFlag);
    if (_isBraking)
        _sinking = 0; // the next press reverses
}

// Wedged is what something has stopped at full throttle, though it trembles, or scrapes along at a crawl. What has only
// just set off uphill is as slow, but was never faster.
void AutomaticShifter::UpdateWedged(const Situation& now) {
    const bool isPushing = now.throttle > k_FullThrottle && !_isBraking;
    // Remembers that this push once exceeded the crawling speed, and forgets it when the push
    // ends.
    _wasUnderWay = isPushing && (_wasUnderWay || now.forwardSpeed > k_CrawlingSpeed);
    const bool isStopped = _wasUnderWay && now.speed <= k_RollingSpeed;
    // Two speeds keep it from flickering: falling from 1.5 to 0.3 m/s sets it, and trembling at
    // 0.9 doesn't clear it. Braking keeps it too, so that the brake can ask for reverse. A step
    // with neither full throttle nor brake clears it.
    _isWedged = (isPushing || _isBraking) && now.speed <= k_CrawlingSpeed && (_isWedged || isStopped);
}

// It fades slowly, for the finger that leaves the throttle may be the one that brakes.
void AutomaticShifter::UpdateSinking(const Situation& now, float dt) {
    // A smoothed speed of rolling backwards against full throttle. From 0.2 m/s it is still about
    // 0.09 half a second after the pedal is released, which is above the sinking threshold.
    if (now.gear > 0 && now.throttle > k_FullThrottle)
        _sinking = Lerp(_sinking, std::max(-now.forwardSpeed, 0.0f), Clamp01(5 * dt));
    else
        _sinking *= 1 - Clamp01(1.5f * dt);
}

int AutomaticShifter::FromNeutral(const Situation& now) const {
    if (now.NeedsLever()) {
        if (now.lever.shiftUp || now.lever.shiftInto == k_First)
            return k_First;
        return now.lever.shiftDown || now.lever.shiftInto == k_Reverse ? k_Reverse : k_Neutral;
    }
    // With both pedals down, the throttle wins.
    if (now.throttle > k_PedalThreshold)
        return k_First;
    if (now.brake <= k_PedalThreshold)
        return k_Neutral;
    const bool reversesAtOnce = now.box.automaticTransmissionDNRShiftType == AutomaticTransmissionDNRShiftType::Auto;
    return reversesAtOnce || _repeatInputFlag ? k_Reverse : k_Neutral;
}

// Above rolling speed the revs decide, and the lever isn't read.
int AutomaticShifter::FromForward(const Situation& now) const {
    if (now.speed > k_RollingSpeed) {
        if (now.gear < now.box.forwardGearCount && now.box.ReferenceShiftRPM() > _targetUpshiftRPM)
            return HigherGear(now);
        return now.box.ReferenceShiftRPM() < _targetDownshiftRPM ? LowerGear(now) : now.gear;
    }
    if (!now.NeedsLever())
        return now.throttle < k_PedalThreshold ? k_Neutral : now.gear;
    if (now.lever.shiftDown || now.lever.shiftInto == k_Neutral)
        return k_Neutral;
    // Reverse straight from a forward gear needs a low speed, while neutral was granted above
    // without that check.
    return now.lever.shiftInto == k_Reverse && now.IsSlow() ? k_Reverse : now.gear;
}

int AutomaticShifter::FromReverse(const Situation& now) const {
    if (now.NeedsLever()) {
        if (now.lever.shiftUp || now.lever.shiftInto == k_Neutral)
            return k_Neutral;
        if (now.lever.shiftInto == k_First)
            return k_First;
    } else if (now.IsSlow() && (now.throttle < k_PedalThreshold || now.brake > k_PedalThreshold)) {
        return k_Neutral;
    }
    // Climbing through the reverse gears counts downwards, so -1 becomes -2 if there are two.
    if (now.box.ReferenceShiftRPM() > _targetUpshiftRPM && -now.gear < now.box.reverseGearCount)
        return now.gear - 1;
    // Falling revs lead back to -1 at most, never on into neutral.
    return now.box.ReferenceShiftRPM() < _targetDownshiftRPM && now.gear != k_Reverse ? now.gear + 1 : now.gear;
}

int AutomaticShifter::HigherGear(const Situation& now) const {
    if (now.box.isSequential || !now.box.allowUpshiftGearSkipping)
        return now.gear + 1;
    // The margin allows for the speed that is lost during the change.
    const float lowestRpm = Lerp(_targetDownshiftRPM, _targetUpshiftRPM, 0.25f * Clamp01(now.box.shiftDuration));
    int gear = now.gear;
    // With a lowest of 2200 and revs of 4500 in third, 3000 in fourth and 2100 in fifth, it takes
    // fourth. If even the next gear would turn too slowly, the present one stays.
    while (gear < now.box.forwardGearCount && now.EngineRpmIn(gear + 1) >= lowestRpm)
        ++gear;
    return gear;
}

int AutomaticShifter::LowerGear(const Situation& now) const {
    const bool skips = !now.box.isSequential && now.box.allowDownshiftGearSkipping;
    if (now.gear == k_First) {
        // A box that doesn't skip gears stays in first while the brake is pressed.
        const bool pedalsAllow = now.throttle < k_PedalThreshold && (skips || now.brake < k_PedalThreshold);
        return now.IsSlow() && pedalsAllow && !now.NeedsLever() ? k_Neutral : k_First;
    }
    if (!skips)
        return now.gear - 1;
    int gear = now.gear;
    // Takes the lowest gear that wouldn't call for an upshift at once. With that point at 6000 and
    // revs of 3400 in third, 5200 in second and 8000 in first, it is second.
    while (gear > k_First && now.EngineRpmIn(gear - 1) <= _targetUpshiftRPM)
        --gear;
    return gear;
}

} // namespace game
