/*
 * Requests a camera shake while Strength is positive and repeats the request before the effect
 * runs out. Dropping to zero or being disabled stops it through Unregister.
 */
#include "game/truck/camera/AnimatedCameraShake.h"

#include "game/truck/camera/CameraShakeEffect.h"
#include "game/truck/camera/CameraZoom.h"

namespace game {

DESCRIBE(AnimatedCameraShake) {
    BASE(Component);
    FIELD(Effect);
    FIELD(Strength);
}

void AnimatedCameraShake::OnEnable() {
    if (Effect && Effect->Modifier != CameraShakeEffect::EffectModifier::AnimatedStrength)
        Log::Warning("AnimatedCameraShake: effect '{}' does not use Modifier = AnimatedStrength, so Strength will be "
                     "ignored.",
                     Effect->Name());
}

void AnimatedCameraShake::OnFrame() {
    const Ref<CameraZoom> camera = CameraZoom::ActiveInstance();
    if (!Effect || !camera)
        return;
    if (Strength <= 0) {
        Unregister();
    } else if (!m_Registered || Clock::GameTime() >= m_NextRefreshTime) {
        // With a duration of 2 and a fade of 0.5 the next request comes 1.4 later. A very short
        // effect still waits at least 0.1.
        camera->RequestCameraShake(Effect, &GetObject());
        // Again just before it would begin to fade.
        m_NextRefreshTime =
            Clock::GameTime() + std::max(Effect->EffectDuration - Effect->FadeInOutDuration - 0.1f, 0.1f);
        m_Registered = true;
    }
}

void AnimatedCameraShake::Unregister() {
    const Ref<CameraZoom> camera = CameraZoom::ActiveInstance();
    // The exchange comes first, so the flag is cleared even without a camera and a second call
    // stops nothing.
    if (std::exchange(m_Registered, false) && camera)
        camera->StopCameraShake(Effect);
}

} // namespace game
