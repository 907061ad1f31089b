/*
 * Couples a trailer by a joint when asked to, and can let go when asked again, when the joint is
 * gone or when the two are torn apart. A sensor on the coupling point notes a trailer's trigger,
 * and VC_FixedUpdate combines that note with the request from the input, then clears it.
 * AttachTrailer aligns the vehicles, joins them and tells the trailer, and DetachTrailer undoes
 * the coupling. In between, VC_Update passes on the input and light states.
 */
#include "game/vehicle/modules/TrailerHitchModule.h"

#include "engine/physics/Joint.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/SphereCollider.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/effects/EffectManager.h"
#include "game/vehicle/input/VehicleInputHandler.h"
#include "game/vehicle/modules/CouplingPoint.h"
#include "game/vehicle/modules/TrailerModule.h"

namespace game {

namespace {

// On the coupling point, because the vehicle's own object also hears of what its bumpers and wheels touch.
struct HitchSensor : Component {
    DESCRIBED(HitchSensor)

    void OnTriggerEnter(Collider& other) override {
        // Solid colliders are ignored, because a trailer shows itself by a trigger.
        if (hitch && other.IsTrigger())
            hitch->OnTriggerEnter(other);
    }
    void OnTriggerStay(Collider& other) override {
        if (hitch && other.IsTrigger())
            hitch->OnTriggerStay(other);
    }

    Ref<TrailerHitchModule> hitch;
};

DESCRIBE(HitchSensor) {
    BASE(Component);
}

} // namespace

DESCRIBE(TrailerHitchModule) {
    BASE(VehicleComponent);
    FIELD(attachmentPoint);
    FIELD(attachmentTriggerRadius);
    FIELD(attachmentLayer);
    FIELD(attachOnEnable);
    FIELD(detachable);
    FIELD(useHingeJoint);
    FIELD(breakForce);
    FIELD(noTrailerPowerCoefficient);
    FIELD(onTrailerAttach);
    FIELD(onTrailerDetach);
    STATE(attached);
}

DESCRIBE(TrailerHitchModuleWrapper) {
    BASE(Component);
    FIELD(module);
}

void TrailerHitchModule::VC_Initialize() {
    attachedTrailerModule = nullptr;
    attached = false;
    PowerModule::VC_Initialize();
}

void TrailerHitchModule::OnTriggerEnter(Collider& other) {
    if (other.GetObject().GetLayer() != attachmentLayer)
        return;
    _triggerCollider = &other;
    if (attachOnEnable && !attached) // while coupled, the request would uncouple
        vehicleController->input->SetTrailerAttachDetach(true);
}

void TrailerHitchModule::OnTriggerStay(Collider& other) {
    if (other.GetObject().GetLayer() != attachmentLayer)
        return;
    _triggerCollider = &other;
    trailerInRange = true;
}

// One request serves for both directions: it uncouples while attached, and otherwise couples the
// trailer whose trigger was noted.
void TrailerHitchModule::VC_FixedUpdate() {
    VehicleInputHandler& input = *vehicleController->input;
    if (input.TrailerAttachDetach() && attached) {
        DetachTrailer(*vehicleController);
    } else if (input.TrailerAttachDetach() && _triggerCollider) {
        if (const auto wrapper = _triggerCollider->GetObject().FindInParents<TrailerModuleWrapper>())
            AttachTrailer(*wrapper);
    }
    // The joint can vanish without DetachTrailer, as when it breaks, and the state must then
    // follow.
    if (attached && !_configurableJoint)
        DetachTrailer(*vehicleController);

    // A request made with no trailer in range is dropped, or it would couple the next one that
    // came near.
    if (!std::exchange(trailerInRange, false))
        input.SetTrailerAttachDetach(false);
    // The note holds for one step, and the sensor has to renew it.
    _triggerCollider = nullptr;
}

void TrailerHitchModule::LetGoIfTornApart() {
    constexpr float k_Furthest = 1;
    if (!attached || !attachedTrailerModule)
        return;
    // AttachTrailer refuses a trailer without a coupling point, so the gap can be measured here.
    const float gap = Distance(attachmentPoint->Position(), attachedTrailerModule->attachmentPoint->Position());
    if (gap > k_Furthest || vehicleController->vehicleRigidbody->IsKinematic())
        DetachTrailer(*vehicleController);
}

void TrailerHitchModule::VC_Update() {
    if (!attachedTrailerModule)
        return;
    VehicleController& trailer = *attachedTrailerModule->vehicleController;
    // The states are copied whole, so whatever the trailer's own input held is overwritten in
    // every update.
    trailer.input->states = vehicleController->input->states;
    trailer.effectsManager->lightsManager.SetStateFromInt(
        vehicleController->effectsManager->lightsManager.GetIntState());
}

void TrailerHitchModule::AttachTrailer(TrailerModuleWrapper& trailerWrapper) {
    TrailerModule* trailer = trailerWrapper.module.get();
    if (!trailer)
        return Log::Warning("Trying to attach a null trailer.");
    if (!attachmentPoint || !trailer->attachmentPoint || !trailer->vehicleController)
        return; // its wrapper has said what is missing

    attachedTrailerModule = trailer;
    trailer->vehicleController->SetEnabled(true);
    Object& object = trailer->vehicleController->GetObject();
    // The trailer is shifted, not turned, until the coupling points meet: with the hitch at x = 10
    // and the trailer's point at 10.3, an object at 13 moves to 12.7. Join relies on this, for it
    // takes the hitch's position as the anchor on the trailer.
    object.SetPosition(object.Position() + attachmentPoint->Position() - trailer->attachmentPoint->Position());
    // At the same speed, or the jerk would break the joint.
    trailer->vehicleController->vehicleRigidbody->SetVelocity(vehicleController->vehicleRigidbody->Velocity());
    Join(object);

    // Left set, the request would uncouple the trailer in the next step.
    vehicleController->input->SetTrailerAttachDetach(false);
    attached = true;
    trailer->OnAttach(*this);
    onTrailerAttach.Raise();
}

void TrailerHitchModule::Join(Object& trailer) {
    // A joint that the trailer already has is reused, and its settings below are overwritten.
    _configurableJoint = trailer.Get<Joint>();
    if (!_configurableJoint)
        _configurableJoint = trailer.Add<Joint>();
    _configurableJoint->Connect(vehicleController->vehicleRigidbody, trailer.PointToLocal(attachmentPoint->Position()));
    JointSettings& joint = _configurableJoint->settings;
    // Locking all three offsets holds the points together.
    joint.x = joint.y = joint.z = JointAxis::Locked();
    joint.angularZ = useHingeJoint ? JointAxis::Locked() : JointAxis{};
    joint.breakForce = breakForce;
}

void TrailerHitchModule::DetachTrailer(VehicleController& vc) {
    // A trailer that is gone lets go of any hitch.
    if (!attached || (attachedTrailerModule && !detachable))
        return;
    // The state is cleared before anyone is told, so a handler that calls DetachTrailer again
    // returns at once.
    attached = false;
    if (const Ref<Joint> joint = std::exchange(_configurableJoint, nullptr))
        joint->Destroy();
    if (const Ref<TrailerModule> trailer = std::exchange(attachedTrailerModule, nullptr))
        trailer->OnDetach();
    vc.input->SetTrailerAttachDetach(false);
    onTrailerDetach.Raise();
}

void TrailerHitchModuleWrapper::OnCreate() {
    // The sensor is added just when the coupling point could be prepared.
    if (module && PrepareCouplingPoint(*this, *module))
        module->attachmentPoint->Add<HitchSensor>()->hitch = module.get();
}

void TrailerHitchModuleWrapper::OnPhysicsStep() {
    if (module)
        module->LetGoIfTornApart();
}

} // namespace game
