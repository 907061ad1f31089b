/*
 * Weighs a shake by the truck's distance from its source, or by a strength animated on an object
 * found through the source's parents.
 */
#include "game/truck/camera/CameraShakeEffect.h"

#include "game/truck/PlayerCar.h"
#include "game/truck/camera/AnimatedCameraShake.h"

namespace game {

DESCRIBE(CameraShakeEffect) {
    BASE(Asset);
    FIELD(Preset);
    FIELD(Priority);
    FIELD(FadeInOutDuration);
    FIELD(EffectDuration);
    FIELD(PeakAmplitudeGain);
    FIELD(PeakFrequencyGain);
    FIELD(Modifier);
    FIELD(MinDistanceToSource);
    FIELD(MaxDistanceToSource);
}

float CameraShakeEffect::ComputeModifierEffect(Ref<Object> source) const {
    if (Modifier == EffectModifier::None)
        return 1;
    if (!source)
        return 0;
    if (Modifier == EffectModifier::AnimatedStrength) {
        const Ref<AnimatedCameraShake> animated = source->FindInParents<AnimatedCameraShake>();
        return animated ? Clamp01(animated->Strength) : 0;
    }
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    if (!truck)
        return 0;
    const float distance = Distance(truck->GetObject().Position(), source->Position());
    // Equal distances leave no range to interpolate over, so the weight gets a hard edge: full up
    // to that distance, none beyond.
    if (MinDistanceToSource == MaxDistanceToSource)
        return distance <= MinDistanceToSource ? 1 : 0;
    // With the defaults of 5 and 20 m, a truck 11 m away gets 1 - 6 / 15 = 0.6.
    return 1 - InverseLerp(MinDistanceToSource, MaxDistanceToSource, distance);
}

} // namespace game
