/*
 * Runs one shake at a time out of those requested, and drives the virtual camera's noise gains by
 * a tween. Request and Stop change the list, then Choose picks by priority times weight and Play
 * restarts the sequence. When a sequence ends, Finish drops its effect through Stop, which brings
 * up the next.
 */
#include "game/truck/camera/CameraShaker.h"

#include "engine/render/camera/VirtualCamera.h"
#include "engine/scene/Scenes.h"
#include "game/truck/camera/CameraShakeEffect.h"
#include "game/truck/camera/CameraZoom.h"

namespace game {

void CameraShaker::Request(Ref<CameraShakeEffect> effect, Ref<Object> source) {
    if (effect) {
        m_Requests[effect] = source;
    } else {
        m_Requests.Clear();
        m_CurrentShakeEffect = nullptr;
    }
    Choose();
}

void CameraShaker::Stop(Ref<CameraShakeEffect> effect) {
    if (!m_Requests.Erase(effect))
        return;
    if (m_CurrentShakeEffect == effect)
        m_CurrentShakeEffect = nullptr;
    Choose();
}

float CameraShaker::WeightedPriority(Ref<CameraShakeEffect> effect) const {
    return float(effect->Priority) * Weight(effect);
}

float CameraShaker::Weight(Ref<CameraShakeEffect> effect) const {
    const Ref<Object>* source = m_Requests.Find(effect);
    return source ? effect->ComputeModifierEffect(*source) : 0;
}

// A playing shake stays while nothing beats it.
void CameraShaker::Choose() {
    // Weights count as they are now: priority 10 at weight 0.3 makes 3 and loses to priority 4 at
    // full weight. A tie keeps the current shake.
    for (const auto& [effect, source] : m_Requests)
        if (!m_CurrentShakeEffect || WeightedPriority(effect) > WeightedPriority(m_CurrentShakeEffect))
            m_CurrentShakeEffect = effect;
    Play();
}

// From the shake's beginning, and from the present level of the fade.
void CameraShaker::Play() {
    const Ref<VirtualCamera> camera = m_Camera.GetVirtualCamera();
    if (!camera || !Scenes::IsSceneLoaded(m_Camera.GetObject()))
        return;
    if (m_CameraShakeSequence)
        m_CameraShakeSequence->Kill();
    if (!m_CurrentShakeEffect) {
        m_ShakeImpact = 0;
        camera->noise = {};
        return;
    }

    const CameraShakeEffect& effect = *m_CurrentShakeEffect;
    camera->noise.enabled = true;
    camera->noise.profile = effect.Preset;
    // Without a fade the gains are set here at once, not left to the tween's first update.
    if (effect.FadeInOutDuration <= 1e-4f) {
        m_ShakeImpact = 1;
        RefreshGains();
        StartSequence().Wait(effect.EffectDuration).OnComplete([this] { Finish(); });
        return;
    }
    // A 1 s effect with 0.2 s fades rises for 0.2 s, holds for 0.6 s and falls for 0.2 s. If
    // others are waiting, the fall is left out and the next one rises from the level reached.
    StartSequence()
        .To(m_ShakeImpact, 1.0f, effect.FadeInOutDuration)
        .Wait(std::max(effect.EffectDuration - 2 * effect.FadeInOutDuration, 0.0f))
        .OnComplete([this] { m_Requests.size() > 1 ? Finish() : FadeOut(); });
}

Tween& CameraShaker::StartSequence() {
    Tween& sequence = Tween::Start(m_Camera).OnUpdate([this] { RefreshGains(); });
    m_CameraShakeSequence = sequence;
    return sequence;
}

void CameraShaker::FadeOut() {
    StartSequence().To(m_ShakeImpact, 0.0f, m_CurrentShakeEffect->FadeInOutDuration).OnComplete([this] { Finish(); });
}

void CameraShaker::RefreshGains() {
    const float level = m_ShakeImpact * Weight(m_CurrentShakeEffect);
    CameraNoise& noise = m_Camera.GetVirtualCamera()->noise;
    noise.amplitudeGain = m_CurrentShakeEffect->PeakAmplitudeGain * level;
    noise.frequencyGain = m_CurrentShakeEffect->PeakFrequencyGain * level;
}

void CameraShaker::Finish() {
    // Let go first, so that Play, reached through Stop, doesn't kill the sequence that is just
    // completing.
    m_CameraShakeSequence = nullptr;
    Stop(m_CurrentShakeEffect);
}

} // namespace game
