// A sub-system that owns further vehicle components and passes every call on to them, in list order.
#pragma once

#include "game/vehicle/VehicleComponent.h"

namespace game {

class ManagerVehicleComponent : public VehicleComponent {
    DESCRIBED(ManagerVehicleComponent)

    using ComponentList = std::vector<Ref<VehicleComponent>>;

    const ComponentList& Components();
    void UpdateComponentList() { FillComponentList(); }
    // For a component that is made at run time. Whoever made it keeps owning it.
    void AddAndOnboardNewComponent(VehicleComponent& component);

    void VC_SetVehicleController(VehicleController& vc) override;
    void VC_LoadStateFromStateSettings() override;
    void VC_Update() override;
    void VC_FixedUpdate() override;
    bool VC_Enable(bool calledByParent) override;
    bool VC_Disable(bool calledByParent) override;
    void VC_SetDefaults() override;
    void VC_Validate(VehicleController& vc, Validation& validation) override;
    void UpdateLOD() override;

protected:
    // Builds `_components` anew.
    virtual void FillComponentList() = 0;

    ComponentList _components;

private:
    template <class Action>
    void ForEachChild(Action action);
};

} // namespace game
