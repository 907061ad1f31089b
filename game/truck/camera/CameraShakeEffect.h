// One kind of camera shake: its noise, how long and strong it is, and how it ranks against others.
#pragma once

#include "engine/render/camera/NoiseProfile.h"
#include "game/Game.h"

namespace game {

class CameraShakeEffect final : public Asset {
    DESCRIBED(CameraShakeEffect)

    enum class EffectModifier { None, DistanceToSource, AnimatedStrength };

    // The shake's weight, 0..1, when it comes from that object.
    float ComputeModifierEffect(Ref<Object> source) const;

    Ref<NoiseProfile> Preset;
    int Priority = 0;
    float FadeInOutDuration = 0; // s
    float EffectDuration = 1;    // s, with the fades
    float PeakAmplitudeGain = 1, PeakFrequencyGain = 1;
    EffectModifier Modifier = EffectModifier::None;
    float MinDistanceToSource = 5, MaxDistanceToSource = 20; // m from the truck: full strength, and none
};
DESCRIBE_ENUM(CameraShakeEffect::EffectModifier, None, DistanceToSource, AnimatedStrength)

} // namespace game
