// Makes a vehicle a trailer. While coupled, it is enabled and shifts with the vehicle that tows it.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/vehicle/modules/ModuleWrapper.h"

namespace game {

class TrailerHitchModule;

class TrailerModule final : public VehicleComponent {
    DESCRIBED(TrailerModule)

    void OnAttach(TrailerHitchModule& hitch);
    void OnDetach();
    void EnableTrailer();
    void DisableTrailer();

    void VC_FixedUpdate() override;

    Ref<Object> attachmentPoint;
    float attachmentTriggerRadius = 0.2f;
    Layer attachmentLayer = Layer::Default;
    Ref<Object> trailerStand; // hidden while coupled
    bool resetInputStatesOnDetach = true;
    bool synchronizeGearShifts = false;
    WiredEvent<> onAttach, onDetach;

    bool attached = false;
    Ref<TrailerHitchModule> trailerHitch;

private:
    void VC_Initialize() override;
    void SetAttached(bool isAttached);
};

class TrailerModuleWrapper final : public ModuleWrapperOf<TrailerModule> {
    DESCRIBED(TrailerModuleWrapper)

    void OnCreate() override;
};

} // namespace game
