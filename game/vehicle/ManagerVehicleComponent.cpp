/*
 * Fans calls from a parent component out to the children in _components. The list is filled on
 * first need, at the latest when the controller is set, and later calls run over what it then
 * holds. Setup calls reach active and inactive children alike, updates only active ones, and
 * enabling or disabling goes further only if the base class reports success.
 */
#include "game/vehicle/ManagerVehicleComponent.h"

#include "game/vehicle/VehicleController.h"

namespace game {

DESCRIBE(ManagerVehicleComponent) {
    BASE(VehicleComponent);
}

// By index, because a child may add another.
template <class Action>
void ManagerVehicleComponent::ForEachChild(Action action) {
    // The size is read anew in each pass, so a child added meanwhile gets the call too; empty
    // references are skipped.
    for (size_t i = 0; i < _components.size(); ++i)
        if (VehicleComponent* child = _components[i].Get())
            action(*child);
}

const ManagerVehicleComponent::ComponentList& ManagerVehicleComponent::Components() {
    if (_components.empty())
        FillComponentList();
    return _components;
}

// Call it only after VC_SetVehicleController, since the component receives this one's controller.
void ManagerVehicleComponent::AddAndOnboardNewComponent(VehicleComponent& component) {
    // Fills the list first: with the new component in it, the list would no longer be empty and
    // Components would not fetch the others.
    Components();
    _components.push_back(&component);
    component.VC_SetVehicleController(*vehicleController);
    component.VC_LoadStateFromStateSettings();
    component.UpdateLOD();
}

void ManagerVehicleComponent::VC_SetVehicleController(VehicleController& vc) {
    VehicleComponent::VC_SetVehicleController(vc);
    Components();
    ForEachChild([&](VehicleComponent& child) { child.VC_SetVehicleController(vc); });
}

void ManagerVehicleComponent::VC_LoadStateFromStateSettings() {
    VehicleComponent::VC_LoadStateFromStateSettings();
    ForEachChild([](VehicleComponent& child) { child.VC_LoadStateFromStateSettings(); });
}

void ManagerVehicleComponent::VC_Update() {
    ForEachChild([](VehicleComponent& child) {
        if (child.IsActive())
            child.VC_Update();
    });
}

void ManagerVehicleComponent::VC_FixedUpdate() {
    ForEachChild([](VehicleComponent& child) {
        if (child.IsActive())
            child.VC_FixedUpdate();
    });
}

bool ManagerVehicleComponent::VC_Enable(bool calledByParent) {
    if (!VehicleComponent::VC_Enable(calledByParent))
        return false;
    // The children's answers are ignored, so one that refuses doesn't hold up the rest.
    ForEachChild([](VehicleComponent& child) { child.VC_Enable(true); });
    return true;
}

bool ManagerVehicleComponent::VC_Disable(bool calledByParent) {
    if (!VehicleComponent::VC_Disable(calledByParent))
        return false;
    ForEachChild([](VehicleComponent& child) { child.VC_Disable(true); });
    return true;
}

void ManagerVehicleComponent::VC_SetDefaults() {
    ForEachChild([](VehicleComponent& child) { child.VC_SetDefaults(); });
}

void ManagerVehicleComponent::VC_Validate(VehicleController& vc, Validation& validation) {
    ForEachChild([&](VehicleComponent& child) {
        if (child.state.isEnabled)
            child.VC_Validate(vc, validation);
    });
}

void ManagerVehicleComponent::UpdateLOD() {
    VehicleComponent::UpdateLOD();
    ForEachChild([](VehicleComponent& child) { child.UpdateLOD(); });
}

} // namespace game
