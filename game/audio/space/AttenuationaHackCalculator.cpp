/*
 * Sets the source's volume in each frame from the distance along z between this object and the box
 * it was given, and leaves it alone while there is no box.
 */
#include "game/audio/space/AttenuationaHackCalculator.h"

#include "game/audio/AudioManager.h"

namespace game {

DESCRIBE(AttenuationaHackCalculator) {
    BASE(Component);
    OPERATION(ResetAttenuationData);
}

void AttenuationaHackCalculator::SetAttenuationData(Ref<BoxCollider> box, float volume) {
    audioSource = Get<SoundSource>();
    _attenuationHackCollider = box;
    _originalVolume = volume;
}

void AttenuationaHackCalculator::OnFrame() {
    constexpr float k_LowestVolume = 0.2f;
    const Ref<BoxCollider> box = _attenuationHackCollider;
    if (!box || !audioSource)
        return;
    // With a volume of 1, an offset of 0 takes nothing off, and one as long as the box takes off
    // 0.8.
    const float offset = std::abs(box->GetObject().Position().z - GetObject().Position().z);
    audioSource->volume =
        _originalVolume - AudioManager::scale(0, box->Size().z, 0, _originalVolume - k_LowestVolume, offset);
}

} // namespace game
