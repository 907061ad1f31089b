// The gearbox: its ratios and the timed change from one to another. AutomaticShifter decides when to change.
#pragma once

#include "game/vehicle/powertrain/AutomaticShifter.h"
#include "game/vehicle/powertrain/PowertrainComponent.h"

namespace game {

class TransmissionGearingProfile;

enum class TransmissionShiftType { Manual, Automatic, AutomaticSequential_Obsolete, CVT, External };
DESCRIBE_ENUM(TransmissionShiftType, Manual, Automatic, AutomaticSequential_Obsolete, CVT, External)

// How an automatic box moves between drive, neutral and reverse.
enum class AutomaticTransmissionDNRShiftType { Auto, RequireShiftInput, RepeatInput };
DESCRIBE_ENUM(AutomaticTransmissionDNRShiftType, Auto, RequireShiftInput, RepeatInput)

class TransmissionComponent final : public PowertrainComponent {
    DESCRIBED(TransmissionComponent)

    using Shift = Delegate<void(VehicleController&)>;

    // Begins a change, unless the box is busy, wrecked or lacks that gear. Into and out of neutral takes no time.
    void ShiftInto(int targetGear, bool instant = false);

    // Negative is reverse, 0 is neutral.
    int Gear() const { return IndexToGear(gearIndex); }
    void SetGear(int gear) { gearIndex = GearToIndex(gear); }
    std::string GearName() const;
    int IndexToGear(int index) const { return index - reverseGearCount; }
    int GearToIndex(int gear) const { return gear + reverseGearCount; }
    // With the final ratio; 0 for a gear that the box lacks.
    float GetGearRatio(int gear) const { return HasGear(gear) ? gears[GearToIndex(gear)] * finalGearRatio : 0; }
    // The engine speed that wheels at `inputRPM` give in that gear.
    float ReverseTransmitRPM(float inputRPM, int gear) const { return std::abs(inputRPM * GetGearRatio(gear)); }
    // The engine speed that the vehicle's speed would give without any slip.
    float ReferenceShiftRPM() const { return _referenceShiftRPM; }

    float UpshiftRPM() const { return _upshiftRPM; }
    void SetUpshiftRPM(float rpm) { _upshiftRPM = std::max(rpm, 0.0f); }
    float DownshiftRPM() const { return _downshiftRPM; }
    void SetDownshiftRPM(float rpm) { _downshiftRPM = std::max(rpm, 0.0f); }
    // The shift points in force, after throttle and incline.
    float TargetUpshiftRPM() const { return _automatic.UpshiftRPM(); }
    float TargetDownshiftRPM() const { return _automatic.DownshiftRPM(); }

    float QueryAngularVelocity(float angularVelocity, float dt) override;
    float QueryInertia() override;
    float ForwardStep(float torque, float inertiaSum, float dt) override;

    bool VC_Disable(bool calledByParent) override;
    void VC_Validate(VehicleController& vc, Validation& validation) override;

    TransmissionShiftType transmissionType = TransmissionShiftType::Automatic;
    std::vector<float> gears;                       // reverse (negative), 0, forward
    Ref<TransmissionGearingProfile> gearingProfile; // fills `gears` where they are not listed
    float finalGearRatio = 6;
    float shiftDuration = 0.2f; // s
    float postShiftBan = 0.5f;  // s after an automatic shift without another
    bool holdToKeepInGear = false;

    AutomaticTransmissionDNRShiftType automaticTransmissionDNRShiftType = AutomaticTransmissionDNRShiftType::Auto;
    float dnrSpeedThreshold = 0.4f; // m/s
    bool variableShiftPoint = true;
    float variableShiftIntensity = 0.3f; // full throttle raises the shift points by this share
    float inclineEffectCoeff = 0;
    bool isSequential = false;
    bool allowUpshiftGearSkipping = false;
    bool allowDownshiftGearSkipping = true;

    Event<> onUpshift, onDownshift, onShift;
    Shift shiftDelegate; // the logic of TransmissionShiftType::External

    int gearIndex = 0;
    int forwardGearCount = 0, reverseGearCount = 0;
    float currentGearRatio = 0;
    bool isShifting = false;
    bool isPostShiftBanActive = false;
    float shiftProgress = 0; // 0..1

protected:
    void VC_Initialize() override;

private:
    bool HasGear(int gear) const { return GearToIndex(gear) >= 0 && GearToIndex(gear) < std::ssize(gears); }
    void CountGears();
    void UpdateRatio(float dt);
    void UpdateReferenceShiftRPM();
    void RunShiftLogic(float dt);
    void ShiftManually(float dt);
    Routine ChangeGear(int targetGear, bool instant);
    void Engage(int gear);

    float _upshiftRPM = 2800;
    float _downshiftRPM = 1400;

    AutomaticShifter _automatic;
    float _referenceShiftRPM = 0;
    float _slipOutOfGearTimer = -999; // s since a gear was last held
    RoutineHandle _shiftCoroutine;
};

} // namespace game
