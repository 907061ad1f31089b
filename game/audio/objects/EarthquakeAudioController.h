// A rumble that swells and dies away in steps of real time, and then switches its object off.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/Game.h"

namespace game {

class EarthquakeAudioController : public Component {
    DESCRIBED(EarthquakeAudioController)

    void PlayEarthquake();
    void StopEarthquake();

    void OnCreate() override;

    Ref<SoundSource> audioSource; // none: its object's

private:
    Routine FadeIn();
    Routine FadeOut();

    float baseVolume = 1; // the source's, as it was authored
};

} // namespace game
