/*
 * Prepares a vehicle's sounds for the base class, which runs them as components. VC_Initialize
 * first creates the objects that carry the audio sources and looks up the mixer's buses, then
 * hands over to the base class. FillComponentList gives the wheel and skid sounds their indices
 * and collects the addresses of the member sounds in the shared _components list. FindMixerGroups
 * fills the buses for both initialisation and validation, so validation can run without
 * initialisation before it. The remaining methods push the underwater filter frequencies to two of
 * the buses and find the player's car for enemies.
 */
#include "game/vehicle/sound/SoundManager.h"

#include "engine/scene/Assets.h"
#include "engine/scene/Validation.h"
#include "game/vehicle/VehicleController.h"

namespace game {

namespace {

// Used when no mixer has been assigned, both by FindMixerGroups and by VC_SetDefaults.
constexpr std::string_view k_DefaultMixer = "Sound/VehicleAudioMixer";

} // namespace

// The buses and source objects that VC_Initialize fills are not listed here. The upper, lower, aux
// and alternative impact groups are, since no lookup in this class fills them.
DESCRIBE(SoundManager) {
    BASE(ManagerVehicleComponent);
    FIELD(isEnemy);
    FIELD(surfaceNoisePerWheel);
    FIELD(PlayerCar);
    FIELD(masterVolume);
    FIELD(skidsVolume);
    FIELD(dopplerLevel);
    FIELD(spatialBlend);
    FIELD(reverbZoneBlend);
    FIELD(onDestroyDisable);
    FIELD(mixer);
    FIELD(upperMixerGroup);
    FIELD(lowerMixerGroup);
    FIELD(auxMixerGroup);
    FIELD(alternativeImpactAudioMixer);
    FIELD(engineStartStopComponent);
    FIELD(engineAuxStartStopComponent);
    FIELD(engineRunning1Component);
    FIELD(engineRunning2Component);
    FIELD(engineRunning3Component);
    FIELD(engineRunning4Component);
    FIELD(engineRunning5Component);
    FIELD(engineFanComponent);
    FIELD(engineBurstsComponent);
    FIELD(exhaustPopComponent);
    FIELD(turboWhistleComponent);
    FIELD(turboFlutterComponent);
    FIELD(transmissionWhineComponent);
    FIELD(gearChangeComponent);
    FIELD(handbrakeComponent);
    FIELD(airBrakeComponent);
    FIELD(blinkerComponent);
    FIELD(headlightComponent);
    FIELD(hornComponent);
    FIELD(auxHornComponent);
    FIELD(wheelSkidComponent);
    FIELD(wheelStartSkidComponent);
    FIELD(wheelEndSkidComponent);
    FIELD(wheelAuxSkidComponent);
    FIELD(wheelAuxStartSkidComponent);
    FIELD(wheelSkidComponent2);
    FIELD(wheelStartSkidComponent2);
    FIELD(wheelEndSkidComponent2);
    FIELD(wheelAuxSkidComponent2);
    FIELD(wheelAuxStartSkidComponent2);
    FIELD(wheelTireNoiseComponent1);
    FIELD(auxWheelTireNoiseComponent1);
    FIELD(wheelTireNoiseComponent2);
    FIELD(auxWheelTireNoiseComponent2);
    FIELD(wheelTireNoiseComponent3);
    FIELD(auxWheelTireNoiseComponent3);
    FIELD(wheelTireNoiseComponent4);
    FIELD(auxWheelTireNoiseComponent4);
    FIELD(liquidSplashesComponent);
    FIELD(liquidTurnComponent);
    FIELD(auxLiquidSplashesComponent);
    FIELD(crashComponent);
    FIELD(suspensionBumpComponent);
    FIELD(velocityWindComponent);
    FIELD(squeakComponent);
    FIELD(rattleComponent);
    FIELD(reverseBeepComponent);
    FIELD(keysComponent);
    FIELD(nitroComponent);
    FIELD(nitroAuxSkidComponent);
    FIELD(metalDetectorComponent);
    FIELD(snorkelComponent);
    FIELD(stickyCargoComponent);
    FIELD(stickyTiresComponent);
    FIELD(radioComponent);
    FIELD(ramComponent);
    FIELD(winchComponent);
    FIELD(gloveComponent);
    FIELD(chargeComponent);
    FIELD(chargeAuxComponent);
    FIELD(killzoneComponent);
}

// Asking some sixty sounds in every step would cost more than the drivetrain does.
void SoundManager::VC_FixedUpdate() {
    // The base class is not called from this override, so a sound that needs work in the fixed
    // step has to be called here by name. An inactive bump sound skips its wheel checks.
    if (suspensionBumpComponent.IsActive())
        suspensionBumpComponent.WatchWheels();
}

// Stores pointers to members, so the list is good only while this manager stays alive and in
// place. A sound left out of it is not among the components this method hands to the base class.
void SoundManager::FillComponentList() {
    // Goes through the two accessors, so their order alone decides which wheel a sound belongs to.
    // Position i of both arrays gets the same index.
    for (int i = 0; i < 4; ++i)
        TireNoises()[i]->wheelIndex = AuxTireNoises()[i]->wheelIndex = i;
    // These two are of the same class and are told apart by this index. The start, end and aux
    // skid sounds are given none here.
    wheelSkidComponent.skidIndex = 0;
    wheelSkidComponent2.skidIndex = 1;

    // clang-format off
    _components = {
        &engineStartStopComponent, &engineAuxStartStopComponent, &engineRunning1Component, &engineRunning2Component,
        &engineRunning3Component, &engineRunning4Component, &engineRunning5Component, &engineFanComponent,
        &engineBurstsComponent, &exhaustPopComponent, &turboWhistleComponent, &turboFlutterComponent,
        &transmissionWhineComponent, &gearChangeComponent,
        &handbrakeComponent, &airBrakeComponent, &blinkerComponent, &headlightComponent, &hornComponent,
        &auxHornComponent,
        &wheelSkidComponent, &wheelStartSkidComponent, &wheelEndSkidComponent, &wheelAuxSkidComponent,
        &wheelAuxStartSkidComponent, &wheelSkidComponent2, &wheelStartSkidComponent2, &wheelEndSkidComponent2,
        &wheelAuxSkidComponent2, &wheelAuxStartSkidComponent2, &wheelTireNoiseComponent1,
        &auxWheelTireNoiseComponent1, &wheelTireNoiseComponent2, &auxWheelTireNoiseComponent2,
        &wheelTireNoiseComponent3, &auxWheelTireNoiseComponent3, &wheelTireNoiseComponent4,
        &auxWheelTireNoiseComponent4,
        &liquidSplashesComponent, &liquidTurnComponent, &auxLiquidSplashesComponent,
        &crashComponent, &suspensionBumpComponent, &velocityWindComponent, &squeakComponent, &rattleComponent,
        &reverseBeepComponent, &keysComponent,
        &nitroComponent, &nitroAuxSkidComponent, &metalDetectorComponent, &snorkelComponent, &stickyCargoComponent,
        &stickyTiresComponent, &radioComponent, &ramComponent, &winchComponent, &gloveComponent,
        &chargeComponent, &chargeAuxComponent, &killzoneComponent,
    };
    // clang-format on
}

// The array is a copy, but its pointers lead to the members, so writing through them changes this
// manager's sounds. FillComponentList turns each position into a wheelIndex, so reordering the
// entries moves sounds to other wheels.
std::array<WheelTireNoiseComponent*, 4> SoundManager::TireNoises() {
    return {&wheelTireNoiseComponent1, &wheelTireNoiseComponent2, &wheelTireNoiseComponent3, &wheelTireNoiseComponent4};
}

// Must keep the same wheel order as TireNoises, because FillComponentList gives both arrays their
// indices in one loop.
std::array<AuxWheelTireNoiseComponent*, 4> SoundManager::AuxTireNoises() {
    return {&auxWheelTireNoiseComponent1, &auxWheelTireNoiseComponent2, &auxWheelTireNoiseComponent3,
            &auxWheelTireNoiseComponent4};
}

// The containers and buses come before the base class's initialisation, so that they exist by the
// time it runs. vehicleController must already be set, because three of the positions and the
// parent object come from it.
void SoundManager::VC_Initialize() {
    engineSourceGO = CreateSourceGO("EngineAudioSources", vehicleController->enginePosition);
    crashSourceGO = CreateSourceGO("CrashAudioSources", Vec3(0));
    transmissionSourceGO = CreateSourceGO("TransmissionAudioSources", vehicleController->transmissionPosition);
    exhaustSourceGO = CreateSourceGO("ExhaustAudioSources", vehicleController->exhaustPosition);
    // A fixed offset of 0.2 along the local y axis, where the engine, transmission and exhaust
    // containers take their positions from the vehicle.
    otherSourceGO = CreateSourceGO("OtherAudioSources", {0, 0.2f, 0});
    FindMixerGroups();
    ManagerVehicleComponent::VC_Initialize();
}

// The position is in the vehicle's local space, so what is passed in must be relative to the
// vehicle and not to the world.
Ref<Object> SoundManager::CreateSourceGO(std::string name, const Vec3& localPosition) const {
    const Ref<Object> container = Object::Create(std::move(name), &vehicleController->GetObject());
    container->SetLocalPosition(localPosition);
    return container;
}

// Can be called repeatedly: a mixer that is already set is kept, and the buses are looked up again
// in it. It does not touch the upper, lower, aux or alternative impact groups.
void SoundManager::FindMixerGroups() {
    if (!mixer)
        mixer = Assets::Load<SoundMixer>(k_DefaultMixer);
    // If the default cannot be loaded either, the buses keep what they held before, which on a new
    // manager is nothing. VC_Validate then reports them.
    if (!mixer)
        return;
    // The names must match the buses in the mixer asset, so renaming a bus there means changing it
    // here as well.
    masterMixerGroup = mixer->FindBus("Master");
    engineMixerGroup = mixer->FindBus("Engine");
    transmissionMixerGroup = mixer->FindBus("Transmission");
    surfaceNoiseMixerGroup = mixer->FindBus("SurfaceNoise");
    collisionMixerGroup = mixer->FindBus("Collision");
    otherMixerGroup = mixer->FindBus("Other");
}

// The result is the base class's alone; whether a player's car was found does not affect it.
bool SoundManager::VC_Enable(bool calledByParent) {
    const bool isEnabled = ManagerVehicleComponent::VC_Enable(calledByParent);
    // A car that was assigned beforehand is kept. If none is found, the field stays empty and the
    // next enabling tries again.
    if (isEnemy && !PlayerCar)
        PlayerCar = Vehicle::PlayerCar().As<VehicleController>();
    return isEnabled;
}

// SetUnderwaterFilters(800, 400) sends 800 Hz to the upper group and 400 Hz to the lower one.
void SoundManager::SetUnderwaterFilters(float upperHertz, float lowerHertz) {
    SetUpperUnderwaterFilter(upperHertz);
    SetLowerUnderwaterFilter(lowerHertz);
}

// The parameter belongs to the upper group and carries its own name, so the lower filter keeps its
// frequency.
void SoundManager::SetUpperUnderwaterFilter(float hertz) {
    upperMixerGroup.SetParameter("underwaterUpperFilterFrequency", hertz);
}

void SoundManager::SetLowerUnderwaterFilter(float hertz) {
    lowerMixerGroup.SetParameter("underwaterLowerFilterFrequency", hertz);
}

void SoundManager::VC_SetDefaults() {
    ManagerVehicleComponent::VC_SetDefaults();
    // An assigned mixer is left alone. A failed load only logs a warning, and FindMixerGroups
    // tries the same path again later.
    if (!mixer)
        mixer = Assets::Load<SoundMixer>(k_DefaultMixer);
    if (!mixer)
        Log::Warning("VehicleAudioMixer resource could not be loaded from resources.");
}

// Looks up the buses first, because they are otherwise filled only at initialisation and would all
// be reported as lacking before it. As a side effect, an unset mixer may be filled with the
// default.
void SoundManager::VC_Validate(VehicleController& vc, Validation& validation) {
    FindMixerGroups();
    // Holds references to the members, not copies, paired with the names shown in the messages.
    const std::pair<const char*, const SoundBus&> groups[] = {{"Engine", engineMixerGroup},
                                                              {"Transmission", transmissionMixerGroup},
                                                              {"SurfaceNoise", surfaceNoiseMixerGroup},
                                                              {"Collision", collisionMixerGroup},
                                                              {"Other", otherMixerGroup},
                                                              {"upper", upperMixerGroup},
                                                              {"lower", lowerMixerGroup},
                                                              {"aux", auxMixerGroup}};
    // Goes on after a missing group, so one run reports them all. On a new manager with no mixer
    // to load and no groups assigned, that makes eight errors.
    for (const auto& [name, group] : groups)
        if (!group)
            validation.Error("The vehicle's sound lacks its {0} mixer group.", name);
    ManagerVehicleComponent::VC_Validate(vc, validation);
}

} // namespace game
