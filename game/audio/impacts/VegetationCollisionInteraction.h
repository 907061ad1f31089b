// A bush that rustles as the truck pushes in, through and out.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/foundation/kinds/AudioClipsWithVolume.h"

namespace game {

class GrassBehavior;

class VegetationCollisionInteraction : public Component {
    DESCRIBED(VegetationCollisionInteraction)

    void OnTriggerEnter(Collider& other) override;
    void OnTriggerStay(Collider&) override { UpdateVolume(); }
    void OnTriggerExit(Collider& other) override;

    AudioClipsWithVolume EnterSounds, StaySounds, ExitSounds;
    bool updateVolume = true; // the loop follows the truck's speed, and fades out
    Ref<GrassBehavior> grassBehavior;
    bool waitForAnimationEnd = false; // it fades only when the bush has swung back

private:
    bool IsMainCollider(const Collider& other);
    void UpdateVolume();
    void PlayInteractionExitSound();
    Routine DisableAudioSource(float wait);
    Routine FadeOut();
    bool IsSwinging() const;

    Ref<SoundSource> audioSource;
};

} // namespace game
