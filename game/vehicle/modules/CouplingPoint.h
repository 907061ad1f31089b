// What hitch and trailer have in common: a trigger on the point at which they couple.
#pragma once

#include "engine/physics/SphereCollider.h"
#include "game/vehicle/VehicleController.h"

namespace game {

// False, with an error in the log, if that side can never couple.
template <class Module>
bool PrepareCouplingPoint(const Component& wrapper, Module& side) {
    const Ref<VehicleController> vehicle = wrapper.GetObject().FindInParents<VehicleController>();
    if (!vehicle) {
        Log::Error("No VehicleController attached to the TrailerModule {}", wrapper.Name());
        return false;
    }
    const Ref<Object> point = side.attachmentPoint;
    if (!point) {
        Log::Error("{}: {} attachmentPoint is null.", wrapper.Name(), side.Type()->Name());
        return false;
    }
    if (!point->Get<SphereCollider>()) {
        point->SetLayer(side.attachmentLayer);
        point->Add<SphereCollider>([&](SphereCollider& sphere) {
            sphere.SetRadius(side.attachmentTriggerRadius);
            sphere.SetTrigger(true);
        });
    }
    side.VC_SetVehicleController(*vehicle);
    return true;
}

} // namespace game
