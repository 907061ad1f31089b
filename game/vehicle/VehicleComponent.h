// The base of a vehicle's sub-systems and their parts. They are no scene components: the controller drives them.
#pragma once

#include "game/Game.h"
#include "game/vehicle/StateDefinition.h"

namespace game {

class VehicleController;

// Every derived class is DESCRIBED: that name is the key of its entry in the StateSettings.
class VehicleComponent : public Entity {
    DESCRIBED(VehicleComponent)

    virtual void VC_SetVehicleController(VehicleController& vc) { vehicleController = &vc; }
    virtual void VC_LoadStateFromStateSettings();
    virtual void VC_Update() {}      // every frame while active
    virtual void VC_FixedUpdate() {} // every physics step while active

    // True when the component is on afterwards, also if it was before. Its owner can't switch on what it didn't
    // switch off itself, or what the state settings keep off.
    virtual bool VC_Enable(bool calledByParent);
    // True when the component was on.
    virtual bool VC_Disable(bool calledByParent);

    virtual void VC_SetDefaults() {}
    // The content check, for components that the state settings enable. Nothing is initialised when it runs.
    virtual void VC_Validate(VehicleController&, Validation&) {}
    virtual void UpdateLOD();
    virtual void ToggleState();

    bool IsActive() const { return state.isEnabled && state.initialized; }
    void LoadStateFromDefinitionsFile(std::string_view fullTypeName, StateDefinition& target) const;

    VehicleController* vehicleController = nullptr; // the owner; null before its first frame
    StateDefinition state;

protected:
    // Once, at the first enabling. Overrides call this last; one that doesn't stays disabled.
    virtual void VC_Initialize() { state.initialized = true; }

private:
    bool _wasDisabledByParent = false;
};

} // namespace game
