// Turns its object's source down, to a fifth at most, the further along the valley it is from a box.
#pragma once

#include "engine/physics/BoxCollider.h"
#include "engine/sound/SoundSource.h"
#include "game/Game.h"

namespace game {

class AttenuationaHackCalculator : public Component {
    DESCRIBED(AttenuationaHackCalculator)

    void SetAttenuationData(Ref<BoxCollider> box, float volume); // the volume is 0.2 at least
    void ResetAttenuationData() { _attenuationHackCollider = nullptr; }

private:
    void OnFrame() override;

    Ref<SoundSource> audioSource;
    Ref<BoxCollider> _attenuationHackCollider;
    float _originalVolume = 1;
};

} // namespace game
