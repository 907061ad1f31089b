// Short growls of the engine: under throttle on the player's truck, at random on an enemy.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class EngineBurstsComponent : public SoundComponent {
    DESCRIBED(EngineBurstsComponent)

    EngineBurstsComponent();

    void PlayBurst();
    void PlayBurstRandomly();

    void VC_Update() override;

    float firstThrottleDelay = 0.3f;    // s until a burst from idle
    float minimumTimeBetweenBursts = 2; // s, on an enemy

    float ThrottleDelay = 0;
    float minTime = 0;

protected:
    void OnEnabled() override;

private:
    void UpdateEnemy();
};

} // namespace game
