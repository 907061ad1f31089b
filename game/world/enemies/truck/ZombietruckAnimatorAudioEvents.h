// The sounds that the truck boss's animations call for. Without a vehicle only those of the music do anything.
#pragma once

#include "game/Game.h"

namespace game {

class SoundManager;
class VehicleController;

class ZombietruckAnimatorAudioEvents final : public Component {
    DESCRIBED(ZombietruckAnimatorAudioEvents)

    void PlayChargeCooldown() const;
    void PlayChargeCooldownEnd() const;
    void PlayEngineStalling() const;
    void StopEngineStalling() const;
    void TurnOffTheEngine() const;

    void PlayKillzoneBuildup() const;
    void PlayKillzoneBuildup2() const;
    void PlayKillzoneHorn() const;
    void PlayKillzoneImpact() const;
    void PlayKillzoneSpike() const {}
    void ResetSpikeCount(); // also marks the place of the slam
    // Its sound travels from there towards the truck, and past it.
    void PlayKillzoneExpansion();
    void PlayKillzoneMusicStinger() const;
    void PlayKillzoneEndMusicStinger() const;

    Ref<VehicleController> vehicleController;

private:
    SoundManager* Hub() const;
    Routine Travel(Ref<Object> sound);

    Vec3 slamPosition{0};
};

} // namespace game
