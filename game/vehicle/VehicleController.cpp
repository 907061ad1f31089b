/*
 * Drives the nine sub-systems through the vehicle's life. The first frame gives them their
 * controller and their states and then enables them; after that, frames and physics steps reach
 * only the active ones. Disabling the vehicle marks them as switched off by their owner, which
 * lets the next enabling bring back just those.
 */
#include "game/vehicle/VehicleController.h"

#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Validation.h"
#include "game/vehicle/Brakes.h"
#include "game/vehicle/StateSettings.h"
#include "game/vehicle/Steering.h"
#include "game/vehicle/effects/EffectManager.h"
#include "game/vehicle/ground/GroundDetection.h"
#include "game/vehicle/input/VehicleInputHandler.h"
#include "game/vehicle/modules/ModuleManager.h"
#include "game/vehicle/powertrain/Powertrain.h"
#include "game/vehicle/sound/NPCInteractionComponent.h"
#include "game/vehicle/sound/SoundManager.h"

namespace game {

DESCRIBE(VehicleController) {
    BASE(Vehicle);
    FIELD(stateSettings);
    FIELD(input);
    FIELD(soundManager);
    FIELD(moduleManager);
    FIELD(steering);
    FIELD(powertrain);
    FIELD(effectsManager);
    FIELD(brakes);
    FIELD(groundDetection);
    FIELD(npcInteraction);
    FIELD(lateralSlipThreshold);
    FIELD(longitudinalSlipThreshold);
    FIELD(enginePosition);
    FIELD(exhaustPosition);
    FIELD(transmissionPosition);
    STATE(isFrozenInPlace);
    STATE(OverallUpgradeLevel);
    OPERATION(GroundedWheelCount);
    OPERATION(IsGrounded);
    OPERATION(IsSkidding);
    OPERATION(TurnOffEngine);
    OPERATION(DisableEngine);
    OPERATION(EnableEngine);
    OPERATION(DisableCarPhysics);
    OPERATION(EnableCarPhysics);
}

VehicleController::VehicleController()
    : input(std::make_unique<VehicleInputHandler>()), soundManager(std::make_unique<SoundManager>()),
      moduleManager(std::make_unique<ModuleManager>()), steering(std::make_unique<Steering>()),
      powertrain(std::make_unique<Powertrain>()), effectsManager(std::make_unique<EffectManager>()),
      brakes(std::make_unique<Brakes>()), groundDetection(std::make_unique<GroundDetection>()),
      npcInteraction(std::make_unique<NPCInteractionComponent>()) {}

// Defined here because the unique_ptr members need the complete types, which the header only
// declares.
VehicleController::~VehicleController() = default;

std::array<VehicleComponent*, 9> VehicleController::Components() const {
    // The order matters to every loop below: input comes before steering, and steering before
    // powertrain.
    return {input.get(),          soundManager.get(), moduleManager.get(),   steering.get(),      powertrain.get(),
            effectsManager.get(), brakes.get(),       groundDetection.get(), npcInteraction.get()};
}

void VehicleController::OnEnable() {
    Vehicle::OnEnable();
    // Before the first frame the components have no controller yet, so OnFirstFrame enables them
    // instead.
    if (_isInitialized)
        EnableComponents();
}

void VehicleController::OnFirstFrame() {
    // Must precede the rest, so that no later step meets a part without its wheel.
    powertrain->DropPartsWithoutWheel();
    LoadComponentStates();
    activeLODIndex = 0;
    _isInitialized = true;
    // Listeners run while the components have their states but aren't yet enabled by this method.
    onVehicleInitialized.Raise();
    EnableComponents();
    // Vehicle::OnEnable raises the same event, so a listener can hear it twice at the start. This
    // time the components have been enabled.
    onEnable.Raise();
}

void VehicleController::OnFrame() {
    deltaTime = Clock::FrameTime();
    realtimeSinceStartup = Clock::RealTime();
    // Activity is checked at each component's turn, so one that an earlier component switches off
    // is skipped in the same frame.
    for (VehicleComponent* component : Components())
        if (component->IsActive())
            component->VC_Update();
}

void VehicleController::OnPhysicsStep() {
    const RigidBody* body = vehicleRigidbody.Get();
    // A body that physics doesn't move gets no step at all, and the measured velocities keep their
    // last values.
    if (!body || body->IsKinematic() || body->Constraints() == Freeze::All || Physics::Mode() == PhysicsMode::Scripted)
        return;
    // Measured before the loop, so that all components work with the motion and step length of
    // this step.
    MeasureMotion(*body);
    fixedDeltaTime = Clock::StepLength();
    for (VehicleComponent* component : Components())
        if (component->IsActive())
            component->VC_FixedUpdate();
}

void VehicleController::OnDisable() {
    Vehicle::OnDisable();
    // Passing true lets EnableComponents switch them on again later. Those already off aren't
    // marked.
    for (VehicleComponent* component : Components())
        component->VC_Disable(true);
    // Comes last and also ends routines that components started here, such as the exhaust flash.
    StopAllRoutines();
}

void VehicleController::LoadComponentStates() {
    // A loop of its own, because loading a state reads stateSettings through the controller.
    for (VehicleComponent* component : Components())
        component->VC_SetVehicleController(*this);
    for (VehicleComponent* component : Components())
        component->VC_LoadStateFromStateSettings();
}

void VehicleController::EnableComponents() {
    for (VehicleComponent* component : Components())
        component->VC_Enable(true);
}

int VehicleController::GroundedWheelCount() const {
    return static_cast<int>(
        std::ranges::count_if(powertrain->wheels, [](const auto& part) { return part->wheelInterface->IsGrounded(); }));
}

bool VehicleController::IsFullyGrounded() const {
    return GroundedWheelCount() == powertrain->wheelCount();
}

bool VehicleController::IsSkidding() const {
    // One slipping wheel is enough; without wheels the answer is false.
    return std::ranges::any_of(powertrain->wheels, [](const auto& part) {
        return part->wheelInterface->IsSkiddingLaterally() || part->wheelInterface->IsSkiddingLongitudinally();
    });
}

Vec3 VehicleController::WorldEnginePosition() const {
    return GetObject().PointToWorld(enginePosition);
}

Vec3 VehicleController::WorldExhaustPosition() const {
    return GetObject().PointToWorld(exhaustPosition);
}

Vec3 VehicleController::WorldTransmissionPosition() const {
    return GetObject().PointToWorld(transmissionPosition);
}

void VehicleController::TurnOffEngine() {
    powertrain->engine.StopEngine();
}

void VehicleController::DisableEngine() {
    TurnOffEngine();
    // Switched off as by the owner, or the calls in EnableEngine would be refused.
    input->VC_Disable(true);
    steering->VC_Disable(true);
    powertrain->VC_Disable(true);
    isFrozenInPlace = true;
}

void VehicleController::EnableEngine() {
    // Before the first frame only the flag is cleared, as the components can't be initialised
    // without a controller.
    if (_isInitialized) {
        input->VC_Enable(true);
        steering->VC_Enable(true);
        powertrain->VC_Enable(true);
    }
    isFrozenInPlace = false;
}

void VehicleController::DisableCarPhysics() {
    // The speed is lost for good: EnableCarPhysics doesn't restore it. A kinematic body also makes
    // OnPhysicsStep return early, so the components' physics steps pause too.
    vehicleRigidbody->SetVelocity(Vec3(0));
    vehicleRigidbody->SetKinematic(true);
}

void VehicleController::EnableCarPhysics() {
    vehicleRigidbody->SetKinematic(false);
}

void VehicleController::SetDefaults() {
    for (VehicleComponent* component : Components()) {
        // Defaults may be set before the first frame, when the components don't know their
        // controller yet.
        component->VC_SetVehicleController(*this);
        component->VC_SetDefaults();
    }
}

void VehicleController::UpdateComponentLODs() {
    for (VehicleComponent* component : Components())
        component->UpdateLOD();
}

void VehicleController::LogOnce(LogLevel level, std::string_view text) {
    // The text alone is the key, so the same text at another level is dropped too. The set is
    // never emptied, so texts with changing numbers would each be logged and kept.
    if (_loggedTexts.contains(text))
        return;
    _loggedTexts.emplace(text);
    Log::Write(level, text);
}

void VehicleController::Validate(Validation& validation) {
    if (!Get<RigidBody>())
        validation.Error("The vehicle lacks its RigidBody.");
    if (!stateSettings)
        validation.Error("The vehicle lacks its stateSettings.");
    // Loads the states first, since isEnabled decides below which components are checked.
    LoadComponentStates();
    for (VehicleComponent* component : Components())
        if (component->state.isEnabled)
            component->VC_Validate(*this, validation);
}

} // namespace game
