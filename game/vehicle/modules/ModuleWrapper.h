// Modules are optional add-ons of a vehicle. Each is held by a wrapper, a component beside the VehicleController:
//
//   "ABSModuleWrapper": {"module": {"slipThreshold": 0.15}}
#pragma once

#include "game/vehicle/VehicleComponent.h"

namespace game {

class ModuleWrapper : public Component {
public:
    virtual VehicleComponent* GetModule() const = 0;
    // One of another type leaves the wrapper empty.
    virtual void SetModule(std::unique_ptr<VehicleComponent> newModule) = 0;

    int ExecutionOrder() const override { return 200; }
    // Takes the module's hooks and routines out of a vehicle that lives on.
    void OnDestroy() override { SwitchOffModule(); }

protected:
    void SwitchOffModule() const;
};

template <class Module>
class ModuleWrapperOf : public ModuleWrapper {
public:
    VehicleComponent* GetModule() const override { return module.get(); }
    void SetModule(std::unique_ptr<VehicleComponent> newModule) override {
        SwitchOffModule();
        module.reset(dynamic_cast<Module*>(newModule.get()) ? static_cast<Module*>(newModule.release()) : nullptr);
    }

    std::unique_ptr<Module> module = std::make_unique<Module>();
};

} // namespace game
