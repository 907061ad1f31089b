#include "game/vehicle/modules/CruiseControlModule.h"

#include "game/vehicle/VehicleController.h"
#include "game/vehicle/input/VehicleInputHandler.h"

namespace game {

DESCRIBE(CruiseControlModule) {
    BASE(VehicleComponent);
    FIELD(Kp);
    FIELD(Ki);
    FIELD(Kd);
    FIELD(deactivateOnBrake);
    FIELD(applyBrakesWhenSpeeding);
    FIELD(cruiseControlActive);
    FIELD(targetSpeed);
}

DESCRIBE(CruiseControlModuleWrapper) {
    BASE(Component);
    FIELD(module);
}

void CruiseControlModule::VC_FixedUpdate() {
    VehicleInputHandler& input = *vehicleController->input;
    const float speed = vehicleController->SpeedSigned();
    if (std::exchange(input.states.cruiseControl, false))
        Toggle(speed);
    if (!cruiseControlActive)
        return;
    if ((deactivateOnBrake && input.InputSwappedBrakes() > 0.25f) || speed <= 0)
        cruiseControlActive = false;
    else
        Regulate(speed, vehicleController->fixedDeltaTime);
}

void CruiseControlModule::Toggle(float speed) {
    cruiseControlActive = !cruiseControlActive;
    if (!cruiseControlActive || speed <= 0)
        return;
    if (std::abs(speed - targetSpeed) > 0.05f)
        _ei = 0;
    targetSpeed = speed;
}

void CruiseControlModule::Regulate(float speed, float dt) {
    const float before = std::exchange(_e, targetSpeed - speed);
    _ei = (std::abs(_e) < 0.5f ? 0 : _ei) + dt * _e;
    const float wanted = Clamp(Kp * _e + Ki * _ei + Kd * (_e - before) / dt, -1, 1);
    _output = Lerp(_output, wanted, 5 * dt);
    if (!applyBrakesWhenSpeeding)
        _output = std::max(_output, 0.0f);
}

void CruiseControlModule::SetOutput() {
    if (!cruiseControlActive)
        return;
    vehicleController->input->SetThrottle(_output);
    vehicleController->input->SetBrakes(-_output);
}

bool CruiseControlModule::VC_Enable(bool calledByParent) {
    if (!VehicleComponent::VC_Enable(calledByParent))
        return false;
    vehicleController->input->inputModifyCallback.UnsubscribeAllOf(this);
    vehicleController->input->inputModifyCallback.Subscribe(this, &CruiseControlModule::SetOutput);
    return true;
}

bool CruiseControlModule::VC_Disable(bool calledByParent) {
    if (!VehicleComponent::VC_Disable(calledByParent))
        return false;
    vehicleController->input->inputModifyCallback.UnsubscribeAllOf(this);
    return true;
}

} // namespace game
