// Sets the volume of its object's sources by their place (see Audibility). A sound controller keeps it enabled for as
// long as it plays.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/Game.h"

namespace game {

class Aux3dAmbient : public Component {
    DESCRIBED(Aux3dAmbient)

    // Enables it, and sets the volume at once: a one-shot keeps the volume that it starts with.
    void SwitchOn();
    void VolumeUpdate();

    void OnCreate() override;

    float ambientBaseVolume = 1;
    float playbackAngle = 360, transitionSoftness = 10; // degrees
    float auxVolumeScalar = 1;                          // counts only with a narrower angle

    float ambientVolume = 0;

private:
    void OnLateFrame() override { VolumeUpdate(); }

    std::vector<Ref<SoundSource>> audioSources;
};

} // namespace game
