// Holds the speed at which it was switched on, by working the pedals.
#pragma once

#include "game/vehicle/modules/ModuleWrapper.h"

namespace game {

class CruiseControlModule final : public VehicleComponent {
    DESCRIBED(CruiseControlModule)

    void SetOutput();

    void VC_FixedUpdate() override;
    bool VC_Enable(bool calledByParent) override;
    bool VC_Disable(bool calledByParent) override;

    float Kp = 0.5f, Ki = 0.25f, Kd = 0.1f; // pedal travel for each m/s of error, its integral and its derivative
    bool deactivateOnBrake = false;
    bool applyBrakesWhenSpeeding = true;

    bool cruiseControlActive = false;
    float targetSpeed = 0; // m/s

private:
    void Toggle(float speed);
    void Regulate(float speed, float dt);

    float _e = 0, _ei = 0; // the error and its integral
    float _output = 0;     // -1 full brakes .. 1 full throttle
};

class CruiseControlModuleWrapper final : public ModuleWrapperOf<CruiseControlModule> {
    DESCRIBED(CruiseControlModuleWrapper)
};

} // namespace game
