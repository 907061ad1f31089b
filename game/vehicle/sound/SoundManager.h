// The hub of a vehicle's sounds: it owns them, and gives them their places on the vehicle and their mixer groups.
#pragma once

#include "game/vehicle/ManagerVehicleComponent.h"
#include "game/vehicle/sound/body/AirBrakeComponent.h"
#include "game/vehicle/sound/body/BlinkerComponent.h"
#include "game/vehicle/sound/body/HandbrakeComponent.h"
#include "game/vehicle/sound/body/HeadlightComponent.h"
#include "game/vehicle/sound/body/KeysComponent.h"
#include "game/vehicle/sound/body/RattleComponent.h"
#include "game/vehicle/sound/body/ReverseBeepComponent.h"
#include "game/vehicle/sound/body/SqueakComponent.h"
#include "game/vehicle/sound/body/VelocityWindComponent.h"
#include "game/vehicle/sound/drivetrain/EngineAuxStartStopComponent.h"
#include "game/vehicle/sound/drivetrain/EngineBurstsComponent.h"
#include "game/vehicle/sound/drivetrain/EngineFanComponent.h"
#include "game/vehicle/sound/drivetrain/EngineRunningComponent.h"
#include "game/vehicle/sound/drivetrain/EngineStartStopComponent.h"
#include "game/vehicle/sound/drivetrain/ExhaustPopComponent.h"
#include "game/vehicle/sound/drivetrain/GearChangeComponent.h"
#include "game/vehicle/sound/drivetrain/TransmissionWhineComponent.h"
#include "game/vehicle/sound/drivetrain/TurboFlutterComponent.h"
#include "game/vehicle/sound/drivetrain/TurboWhistleComponent.h"
#include "game/vehicle/sound/enemy/ChargeAuxComponent.h"
#include "game/vehicle/sound/enemy/ChargeComponent.h"
#include "game/vehicle/sound/enemy/KillzoneComponent.h"
#include "game/vehicle/sound/ground/AuxWheelTireNoiseComponent.h"
#include "game/vehicle/sound/ground/CrashComponent.h"
#include "game/vehicle/sound/ground/SuspensionBumpComponent.h"
#include "game/vehicle/sound/ground/WheelAuxSkidComponent.h"
#include "game/vehicle/sound/ground/WheelAuxStartSkidComponent.h"
#include "game/vehicle/sound/ground/WheelEndSkidComponent.h"
#include "game/vehicle/sound/ground/WheelSkidComponent.h"
#include "game/vehicle/sound/ground/WheelStartSkidComponent.h"
#include "game/vehicle/sound/ground/WheelTireNoiseComponent.h"
#include "game/vehicle/sound/liquid/AuxLiquidSplashesComponent.h"
#include "game/vehicle/sound/liquid/LiquidSplashesComponent.h"
#include "game/vehicle/sound/liquid/LiquidTurnComponent.h"
#include "game/vehicle/sound/skills/AuxHornComponent.h"
#include "game/vehicle/sound/skills/GloveSoundComponent.h"
#include "game/vehicle/sound/skills/HornComponent.h"
#include "game/vehicle/sound/skills/SoundMetalDetectorComponent.h"
#include "game/vehicle/sound/skills/SoundNitroAuxSkidComponent.h"
#include "game/vehicle/sound/skills/SoundNitroComponent.h"
#include "game/vehicle/sound/skills/SoundRadioComponent.h"
#include "game/vehicle/sound/skills/SoundRamComponent.h"
#include "game/vehicle/sound/skills/SoundSnorkelComponent.h"
#include "game/vehicle/sound/skills/SoundStickyCargoComponent.h"
#include "game/vehicle/sound/skills/SoundStickyTiresComponent.h"
#include "game/vehicle/sound/skills/SoundWinchComponent.h"

namespace game {

// The sounds are members held by value, and FillComponentList hands out their addresses, so a
// manager must not be moved or copied once that list is filled. A new sound needs three entries: a
// member here, a FIELD in the description and its address in FillComponentList.
class SoundManager : public ManagerVehicleComponent {
    DESCRIBED(SoundManager)

    static constexpr float k_DryCutoff = 18230; // Hz of the underwater filters once the vehicle has left the water

    // For a sound that is made elsewhere. Whoever made it keeps owning it.
    void RegisterExternalSoundComponent(SoundComponent& component) { AddAndOnboardNewComponent(component); }
    // Sets both filters in one call, the upper one first. Passing k_DryCutoff twice puts both at
    // 18230 Hz.
    void SetUnderwaterFilters(float upperHertz, float lowerHertz);
    // Acts through upperMixerGroup, which has to be assigned, since it is not looked up in the
    // mixer.
    void SetUpperUnderwaterFilter(float hertz);
    // The counterpart for lowerMixerGroup, which must be assigned in the same way.
    void SetLowerUnderwaterFilter(float hertz);

    // By wheel index.
    std::array<WheelTireNoiseComponent*, 4> TireNoises();
    // Position i is the same wheel as position i of TireNoises.
    std::array<AuxWheelTireNoiseComponent*, 4> AuxTireNoises();

    // Reaches only the suspension bump sound, and only while that is active.
    void VC_FixedUpdate() override;
    // Returns what the base class returns. For an enemy it also fills PlayerCar if that is still
    // empty.
    bool VC_Enable(bool calledByParent) override;
    // Loads the default mixer unless one is set, and logs a warning if that fails.
    void VC_SetDefaults() override;
    // Looks up the mixer groups itself before checking them, so it does not depend on
    // VC_Initialize having run.
    void VC_Validate(VehicleController& vc, Validation& validation) override;

    // Must be set before the vehicle is enabled, because VC_Enable reads it to decide whether to
    // look for the player's car.
    bool isEnemy = false;
    bool surfaceNoisePerWheel = false; // a voice for each surface under the wheels, not just for the dominant one
    Ref<VehicleController> PlayerCar;  // whose distance muffles an enemy's impacts
    float masterVolume = 1;
    float skidsVolume = 1;
    // The wind sound does not follow this value or the two below it: it writes its own spatial
    // blend of 0.5, no Doppler and no reverb to its source when it starts.
    float dopplerLevel = 0;
    float spatialBlend = 0.6f;
    float reverbZoneBlend = 0.5f;
    bool onDestroyDisable = true; // disabling a sound also stops it

    Ref<SoundMixer> mixer; // none: "Sound/VehicleAudioMixer"
    // Not looked up by name, so these have to be assigned. VC_Validate reports an error for each
    // one that is empty.
    SoundBus upperMixerGroup, lowerMixerGroup, auxMixerGroup;
    // Also has to be assigned, but VC_Validate does not check it, so it can stay empty without a
    // message.
    SoundBus alternativeImpactAudioMixer;

    // The sounds, in about the order in which they run.
    EngineStartStopComponent engineStartStopComponent;
    // Plays its own starter clip on a start attempt, and a second clip if the attempt fails.
    EngineAuxStartStopComponent engineAuxStartStopComponent;
    // Five separate instances of one class, each with its own entry in the description and in the
    // component list.
    EngineRunningComponent engineRunning1Component, engineRunning2Component, engineRunning3Component,
        engineRunning4Component, engineRunning5Component;
    EngineFanComponent engineFanComponent;
    EngineBurstsComponent engineBurstsComponent;
    ExhaustPopComponent exhaustPopComponent;
    TurboWhistleComponent turboWhistleComponent;
    TurboFlutterComponent turboFlutterComponent;
    TransmissionWhineComponent transmissionWhineComponent;
    GearChangeComponent gearChangeComponent;

    // Does not listen to the brakes: it plays when HandbrakeCheck sees a pull begin.
    HandbrakeComponent handbrakeComponent;
    // Listens to the release of the brakes, and needs its per-frame update to time the gap between
    // hisses.
    AirBrakeComponent airBrakeComponent;
    // This and the headlight sound listen to the first light of each group when they are enabled,
    // so they follow the lights and not the controls.
    BlinkerComponent blinkerComponent;
    HeadlightComponent headlightComponent;
    HornComponent hornComponent;
    AuxHornComponent auxHornComponent;

    // The first gets skidIndex 0 and the second 1, so the number in the name is not the index.
    WheelSkidComponent wheelSkidComponent, wheelSkidComponent2;
    WheelStartSkidComponent wheelStartSkidComponent, wheelStartSkidComponent2;
    WheelEndSkidComponent wheelEndSkidComponent, wheelEndSkidComponent2;
    WheelAuxSkidComponent wheelAuxSkidComponent, wheelAuxSkidComponent2;
    WheelAuxStartSkidComponent wheelAuxStartSkidComponent, wheelAuxStartSkidComponent2;
    // Named from 1 but indexed from 0: wheelTireNoiseComponent3 gets wheelIndex 2, as does
    // auxWheelTireNoiseComponent3.
    WheelTireNoiseComponent wheelTireNoiseComponent1, wheelTireNoiseComponent2, wheelTireNoiseComponent3,
        wheelTireNoiseComponent4;
    AuxWheelTireNoiseComponent auxWheelTireNoiseComponent1, auxWheelTireNoiseComponent2, auxWheelTireNoiseComponent3,
        auxWheelTireNoiseComponent4;

    LiquidSplashesComponent liquidSplashesComponent;
    LiquidTurnComponent liquidTurnComponent;
    AuxLiquidSplashesComponent auxLiquidSplashesComponent;

    CrashComponent crashComponent;
    // The one sound with work in the fixed step. It also drives velocityWindComponent, so the wind
    // depends on it.
    SuspensionBumpComponent suspensionBumpComponent;
    VelocityWindComponent velocityWindComponent;
    // Shares its ways of playing with rattleComponent through BodyNoiseComponent, and both begin
    // on an attempt to start the engine.
    SqueakComponent squeakComponent;
    RattleComponent rattleComponent;
    // Runs on a routine of its own that checks once a second whether the vehicle is reversing.
    ReverseBeepComponent reverseBeepComponent;
    KeysComponent keysComponent;

    SoundNitroComponent nitroComponent;
    SoundNitroAuxSkidComponent nitroAuxSkidComponent;
    SoundMetalDetectorComponent metalDetectorComponent;
    SoundSnorkelComponent snorkelComponent;
    SoundStickyCargoComponent stickyCargoComponent;
    SoundStickyTiresComponent stickyTiresComponent;
    SoundRadioComponent radioComponent;
    SoundRamComponent ramComponent;
    SoundWinchComponent winchComponent;
    GloveSoundComponent gloveComponent;

    ChargeComponent chargeComponent;
    ChargeAuxComponent chargeAuxComponent;
    KillzoneComponent killzoneComponent;

    // Found in the mixer, and made, at initialisation.
    SoundBus masterMixerGroup, engineMixerGroup, transmissionMixerGroup;
    // Empty if no mixer could be loaded. These three are among the groups that VC_Validate checks.
    SoundBus surfaceNoiseMixerGroup, collisionMixerGroup, otherMixerGroup;
    // Empty until VC_Initialize creates them. The crash sources sit at the vehicle's origin, the
    // others at an offset from it.
    Ref<Object> engineSourceGO, crashSourceGO, otherSourceGO, exhaustSourceGO, transmissionSourceGO;

protected:
    // Needs vehicleController, and ends with the base class's own initialisation.
    void VC_Initialize() override;
    // Also sets the wheel and skid indices, so those are not to be relied on before it has run.
    void FillComponentList() override;

private:
    // Const because it changes the vehicle's object and leaves the manager alone; the caller has
    // to store the result.
    Ref<Object> CreateSourceGO(std::string name, const Vec3& localPosition) const;
    // Keeps a mixer that is already set, and returns early if none can be had.
    void FindMixerGroups();
};

} // namespace game
