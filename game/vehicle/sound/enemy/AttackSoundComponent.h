// What an enemy's attacks share: one clip at a time on the source, which can be faded away.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class AttackSoundComponent : public SoundComponent {
    DESCRIBED(AttackSoundComponent)

    float newVolume = 0; // of the current clip

protected:
    AttackSoundComponent();

    // Nothing without a clip.
    void StartClip(Ref<SoundClip> clip, float volumeFactor);
    // May be called every frame. It never harms a clip that is started afterwards.
    void FadeClip();

private:
    Routine Fade();

    RoutineHandle _fade;
};

} // namespace game
