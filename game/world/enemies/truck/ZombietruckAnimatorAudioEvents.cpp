/*
 * Each operation is an entry point that can be called by name. Most of them ask Hub() for the
 * vehicle's SoundManager and hand the call to one of its components, or do nothing if there is
 * none. The music stingers go straight to AudioManager instead. ResetSpikeCount stores
 * slamPosition, which PlayKillzoneExpansion and its routine Travel read later, so the reset has to
 * come first for the sound to start at the current slam.
 */
#include "game/world/enemies/truck/ZombietruckAnimatorAudioEvents.h"

#include "game/audio/AudioManager.h"
#include "game/audio/Listening.h"
#include "game/audio/music/Music.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/powertrain/Powertrain.h"
#include "game/vehicle/sound/SoundManager.h"

namespace game {

DESCRIBE(ZombietruckAnimatorAudioEvents) {
    BASE(Component);
    FIELD(vehicleController);
    OPERATION(PlayChargeCooldown);
    OPERATION(PlayChargeCooldownEnd);
    OPERATION(PlayEngineStalling);
    OPERATION(StopEngineStalling);
    OPERATION(TurnOffTheEngine);
    OPERATION(PlayKillzoneBuildup);
    OPERATION(PlayKillzoneBuildup2);
    OPERATION(PlayKillzoneHorn);
    OPERATION(PlayKillzoneImpact);
    OPERATION(PlayKillzoneSpike);
    OPERATION(ResetSpikeCount);
    OPERATION(PlayKillzoneExpansion);
    OPERATION(PlayKillzoneMusicStinger);
    OPERATION(PlayKillzoneEndMusicStinger);
}

// Null both without a vehicle and when the vehicle has no sound manager, so callers need one test.
// A result that isn't null also proves that vehicleController is set, and callers then use it
// untested.
SoundManager* ZombietruckAnimatorAudioEvents::Hub() const {
    return vehicleController ? vehicleController->soundManager.get() : nullptr;
}

void ZombietruckAnimatorAudioEvents::PlayChargeCooldown() const {
    if (SoundManager* hub = Hub())
        hub->chargeComponent.PlayChargeCooldown();
}

void ZombietruckAnimatorAudioEvents::PlayChargeCooldownEnd() const {
    if (SoundManager* hub = Hub())
        hub->chargeComponent.PlayChargeCooldownEnd();
}

void ZombietruckAnimatorAudioEvents::PlayEngineStalling() const {
    if (SoundManager* hub = Hub())
        hub->chargeAuxComponent.PlayEngineStalling();
}

void ZombietruckAnimatorAudioEvents::StopEngineStalling() const {
    if (SoundManager* hub = Hub())
        hub->chargeAuxComponent.StopEngineStalling();
}

void ZombietruckAnimatorAudioEvents::TurnOffTheEngine() const {
    // Goes past Hub(), so the engine stops even when the vehicle has no sound manager.
    if (vehicleController)
        vehicleController->powertrain->engine.StopEngine();
}

void ZombietruckAnimatorAudioEvents::PlayKillzoneBuildup() const {
    if (SoundManager* hub = Hub())
        hub->killzoneComponent.PlayKillzoneBuildup(0);
}

void ZombietruckAnimatorAudioEvents::PlayKillzoneBuildup2() const {
    SoundManager* hub = Hub();
    if (!hub)
        return;
    KillzoneComponent& sounds = hub->killzoneComponent;
    sounds.PlayKillzoneBuildup(1);
    sounds.PlayAtPoint(sounds.killzone2dAthmosferic, vehicleController->GetObject().Position(), 0.4f, 1,
                       AudioManager::WorldBus(), /*addLowPass*/ false, /*isLoop*/ false, 100, 0, 1);
}

void ZombietruckAnimatorAudioEvents::PlayKillzoneHorn() const {
    if (SoundManager* hub = Hub())
        hub->killzoneComponent.PlayKillzoneHorn();
}

void ZombietruckAnimatorAudioEvents::PlayKillzoneImpact() const {
    if (SoundManager* hub = Hub())
        hub->killzoneComponent.PlayKillzoneImpact();
}

void ZombietruckAnimatorAudioEvents::ResetSpikeCount() {
    // Without a hub slamPosition keeps its last value, which is the world's origin before the
    // first slam.
    if (SoundManager* hub = Hub()) {
        hub->killzoneComponent.currentSpike = 0;
        slamPosition = vehicleController->GetObject().Position();
    }
}

void ZombietruckAnimatorAudioEvents::PlayKillzoneExpansion() {
    // An empty result, from a missing hub or from the component, starts no routine.
    if (const Ref<Object> sound = Hub() ? Hub()->killzoneComponent.PlayKillzoneExpansion(slamPosition) : nullptr)
        StartRoutine(Travel(sound));
}

// Takes the Ref by value because the routine outlives the caller's local variable: its own copy
// has to last across the waits.
Routine ZombietruckAnimatorAudioEvents::Travel(Ref<Object> sound) {
    constexpr float k_Interval = 0.1f, k_Reach = 34;
    const float length = LengthOf(sound->Get<SoundSource>()->Clip());
    // The object can be destroyed during a wait, so it is tested again before each step. Elapsed
    // adds the nominal interval and not measured time: a clip of 2 s takes about 20 steps.
    for (float elapsed = 0; sound && elapsed < length; elapsed += k_Interval) {
        // Worked out anew at each step, so the path bends after a moving truck. The direction is
        // normalized before it is flattened, so a difference in height shortens the reach: a truck
        // 4 along and 3 up gives 0.8 * 34 = 27.2.
        const Vec3 way = ProjectOnPlane(Normalized(TruckPosition() - slamPosition), k_Up) * k_Reach;
        sound->SetPosition(slamPosition + way * (elapsed / length));
        co_await Seconds{k_Interval};
    }
    if (sound)
        sound->Destroy();
}

void ZombietruckAnimatorAudioEvents::PlayKillzoneMusicStinger() const {
    AudioManager::ForceSequence("Killzone", true, false);
}

void ZombietruckAnimatorAudioEvents::PlayKillzoneEndMusicStinger() const {
    // The end sequence is forced only over music that is running; the null test has to come first.
    if (const Ref<Music> music = AudioManager::_Music(); music && music->_running())
        AudioManager::ForceSequence("End", true, false);
}

} // namespace game
