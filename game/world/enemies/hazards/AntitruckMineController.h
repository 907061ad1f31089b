// A mine: once set off it rings for a while, twice as long for a slow truck, and then blasts it and is gone.
#pragma once

#include "game/foundation/saving/PotentialStoredId.h"

namespace game {

class CameraShakeEffect;

class AntitruckMineController final : public PotentialStoredId {
    DESCRIBED(AntitruckMineController)

    void Explode();

    void OnFirstFrame() override;

    float ExplosionForce = 300; // N for each kg of the truck
    float ExplosionRadius = 7;
    float ExplosionDelay = 1.5f;
    float ArmingSpeedThreshold = 4; // m/s

private:
    void Detonate();

    Ref<CameraShakeEffect> m_ShakeEffect;
    Ref<Object> m_ExplosionPrefab;

    bool m_ExplosionTriggered = false;
};

} // namespace game
