// Muffles the sound on its object by the distance to the player's vehicle: clear close by, dull far away.
#pragma once

#include "game/Game.h"

namespace engine {
class SoundLowPass;
class SoundSource;
} // namespace engine

namespace game {

class VehicleController;

class LowPassImpactFilterController : public Component {
    DESCRIBED(LowPassImpactFilterController)

    // Gives the object a filter and a controller for it.
    static void AddTo(Object& object, Ref<VehicleController> player, bool isLooping);
    void DestroyLowPass();
    static float Expo01(float t, float exponent) { return std::pow(t, exponent); }

    void OnFrame() override;

    Ref<VehicleController> player;
    Ref<SoundLowPass> lowpassFilter;
    float minDistance = 15; // m
    float maxDistance = 100;
    bool isLooping = false; // otherwise it removes itself and the filter when the clip is over

    float time = 0; // s for which it has been at work
    float clipLength = 0;

private:
    Ref<SoundSource> _source;
};

} // namespace game
