// Keeps the shakes that were asked for, and plays the most important one through the virtual camera's noise.
#pragma once

#include "engine/animation/Tween.h"
#include "game/Game.h"

namespace game {

class CameraShakeEffect;
class CameraZoom;

class CameraShaker {
public:
    explicit CameraShaker(CameraZoom& camera) : m_Camera(camera) {}

    // Replaces an earlier request of the same effect. Without an effect, all requests are forgotten.
    void Request(Ref<CameraShakeEffect> effect, Ref<Object> source);
    void Stop(Ref<CameraShakeEffect> effect);
    Ref<CameraShakeEffect> Current() const { return m_CurrentShakeEffect; }

private:
    float WeightedPriority(Ref<CameraShakeEffect> effect) const;
    float Weight(Ref<CameraShakeEffect> effect) const;
    void Choose();
    void Play();
    Tween& StartSequence();
    void FadeOut();
    void RefreshGains();
    void Finish();

    CameraZoom& m_Camera;
    OrderedMap<Ref<CameraShakeEffect>, Ref<Object>> m_Requests; // each effect with the thing that shakes
    Ref<CameraShakeEffect> m_CurrentShakeEffect;
    Ref<Tween> m_CameraShakeSequence;
    float m_ShakeImpact = 0; // the fade's level, 0..1
};

} // namespace game
