// On a vehicle's object: how all of its sounds fade with distance.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/Game.h"

namespace game {

class CustomSoundAttenuation : public Component {
    DESCRIBED(CustomSoundAttenuation)

    void ApplyTo(SoundSource& source) const;

    engine::Rolloff Rolloff = engine::Rolloff::Linear;
    float MinDistance = 40; // m
    float MaxDistance = 100;
};

} // namespace game
