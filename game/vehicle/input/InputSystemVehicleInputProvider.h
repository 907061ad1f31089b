// The source of vehicle controls that reads the player's actions. The newest one makes the actions; all read them.
#pragma once

#include "game/vehicle/input/VehicleInputActions.h"
#include "game/vehicle/input/VehicleInputProviderBase.h"

namespace game {

class InputSystemVehicleInputProvider : public VehicleInputProviderBase {
    DESCRIBED(InputSystemVehicleInputProvider)

    // Called with every new set of actions before it is enabled.
    static inline Delegate<void(ActionSet&)> ConfigureActions;

    static Ref<VehicleInputActions> SharedActions() { return vehicleInputActions.get(); }
    static bool InputEnabled() { return s_InputEnabled; }
    static void SetInputEnabled(bool inputEnabled);
    static void DisposeCurrentActions();
    static void ResetStaticState();

    float Throttle() const override { return _throttle; }
    float Brakes() const override { return _brakes; }
    float Steering() const override { return _steering; }
    float Handbrake() const override { return _handbrake; }
    int ShiftInto() const override;

    bool Horn() const override { return _horn.isSeenDown; }
    bool PrimarySkill() const override { return _primarySkill.isSeenDown; }
    bool SecondarySkill() const override { return _secondarySkill.isSeenDown; }
    bool TertiarySkill() const override { return _tertiarySkill.isSeenDown; }

    bool EngineStartStop() const override;
    bool LowBeamLights() const override;
    bool TrailerAttachDetach() const override;

    // While the action is held, gear `index` - 1 is asked for.
    void SetupGearShiftInput(InputAction& gearShiftAction, int index);

    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

    bool mouseInput = false; // pedals and steering follow the pointer's place on the screen

private:
    // A tap that was over before the frame looked is seen in one frame, and so is a release between two taps.
    struct HeldButton {
        bool isDown = false, hasMoved = false, isSeenDown = false;
        void Look() { isSeenDown = std::exchange(hasMoved, false) && isDown == isSeenDown ? !isSeenDown : isDown; }
    };
    void FollowHeldState(InputAction& action, HeldButton& button);

    static inline std::unique_ptr<VehicleInputActions> vehicleInputActions;
    static inline PerRun<bool> s_InputEnabled = true;

    std::array<HeldButton, 10> _shiftIntoHeld;
    float _throttle = 0, _brakes = 0, _steering = 0, _handbrake = 0;
    HeldButton _horn, _primarySkill, _secondarySkill, _tertiarySkill;
};

} // namespace game
