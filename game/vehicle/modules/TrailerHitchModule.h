// The coupling on a towing vehicle. It takes a trailer that is in range, and hands it the controls and lights.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/vehicle/modules/ModuleWrapper.h"
#include "game/vehicle/modules/PowerModule.h"

namespace engine {
class Joint;
}

namespace game {

class TrailerModule;
class TrailerModuleWrapper;

class TrailerHitchModule final : public PowerModule {
    DESCRIBED(TrailerHitchModule)

    void AttachTrailer(TrailerModuleWrapper& trailerWrapper);
    void DetachTrailer(VehicleController& vc);
    // In every physics step, also while the vehicle is carried, when its modules rest: by a teleport, or by whoever
    // carries it.
    void LetGoIfTornApart();
    float NoTrailerPowerModifier() const { return attached ? 1 : noTrailerPowerCoefficient; }

    // A trailer's coupling trigger has come into range, or is still there.
    void OnTriggerEnter(Collider& other);
    void OnTriggerStay(Collider& other);

    void VC_Update() override;
    void VC_FixedUpdate() override;

    Ref<Object> attachmentPoint;
    float attachmentTriggerRadius = 0.4f;
    Layer attachmentLayer = Layer::Default; // of the trailers' coupling triggers
    bool attachOnEnable = false;            // couples a trailer that comes into range without being asked
    bool detachable = true;
    bool useHingeJoint = false;    // the trailer can't roll against the vehicle
    float breakForce = k_Infinity; // N
    float noTrailerPowerCoefficient = 1;
    WiredEvent<> onTrailerAttach, onTrailerDetach;

    bool attached = false;
    bool trailerInRange = false;
    Ref<TrailerModule> attachedTrailerModule;

private:
    void VC_Initialize() override;
    PowerModifier Modifier() override { return {this, &TrailerHitchModule::NoTrailerPowerModifier}; }
    void Join(Object& trailer);

    Ref<Joint> _configurableJoint;  // on the trailer
    Ref<Collider> _triggerCollider; // in range in the last step
};

class TrailerHitchModuleWrapper final : public ModuleWrapperOf<TrailerHitchModule> {
    DESCRIBED(TrailerHitchModuleWrapper)

    void OnCreate() override;
    void OnPhysicsStep() override;
};

} // namespace game
