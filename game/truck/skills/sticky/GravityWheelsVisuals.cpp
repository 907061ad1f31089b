/*
 * Mirrors the state of the car's sticky tyres effect on one wheel. In OnFrame the effect is read
 * and passed on in three parts: equipped switches the root object, the factor scales the emission
 * rates, and active plays or stops the particles. Each part remembers what it applied last and
 * returns early if nothing changed. OnCreate has to come first, because it records the authored
 * rates that are scaled later.
 */
#include "game/truck/skills/sticky/GravityWheelsVisuals.h"

#include "engine/render/particles/ParticleSystem.h"
#include "game/truck/PlayerCar.h"
#include "game/vehicle/wheel/WheelController.h"

namespace game {

DESCRIBE(GravityWheelsVisuals) {
    BASE(Component);
    FIELD(m_ActivatedRoot);
    FIELD(m_ParticleSystems);
    FIELD(m_TargetWheel);
    FIELD(m_RequireGrounded);
}

std::vector<Ref<Drawable>> GravityWheelsVisuals::GetExtraRenderers() const {
    if (!m_ActivatedRoot)
        return {};
    return m_ActivatedRoot->FindAllInChildren<Drawable>(Search::IncludeInactive);
}

void GravityWheelsVisuals::OnCreate() {
    m_Car = GetObject().FindInParents<PlayerCar>();
    // Empty slots go before the rates are read, so that m_BaseRates[i] belongs to
    // m_ParticleSystems[i] from here on.
    std::erase_if(m_ParticleSystems, [](const Ref<ParticleSystem>& system) { return !system; });
    for (const Ref<ParticleSystem>& system : m_ParticleSystems)
        m_BaseRates.push_back({system->rateOverTime, system->rateOverDistance});
    StopAndClear();
    // The applied factor starts at -1, so this 0 counts as a change and the rates really drop to
    // zero.
    ApplyFactor(0);
}

void GravityWheelsVisuals::OnFrame() {
    const Ref<IStickyTiresEffect> effect = m_Car ? m_Car->StickyTiresEffect : nullptr;
    // Without a target wheel the wheel counts as grounded.
    const bool isInTheAir = m_RequireGrounded && m_TargetWheel && !m_TargetWheel->IsGrounded();
    ApplyRoot(effect && effect->IsEquipped());
    ApplyFactor(effect && !isInTheAir ? Clamp01(effect->EffectFactor()) : 0);
    ApplyPlayback(effect && effect->IsEffectActive());
}

void GravityWheelsVisuals::ApplyRoot(bool isEquipped) {
    if (std::exchange(m_AppliedRoot, isEquipped) == isEquipped || !m_ActivatedRoot)
        return;
    m_ActivatedRoot->SetActive(isEquipped);
    if (isEquipped)
        StopAndClear();
}

void GravityWheelsVisuals::ApplyFactor(float factor) {
    if (Near(factor, m_AppliedFactor))
        return;
    m_AppliedFactor = factor;
    for (size_t i = 0; i < m_ParticleSystems.size(); ++i) {
        // Scaled from the authored rate, or the factors would pile up: 20 at factor 0.5 gives 10,
        // and at 1 it is 20 again.
        m_ParticleSystems[i]->rateOverTime = m_BaseRates[i].overTime * factor;
        m_ParticleSystems[i]->rateOverDistance = m_BaseRates[i].overDistance * factor;
    }
}

void GravityWheelsVisuals::ApplyPlayback(bool isActive) {
    if (std::exchange(m_AppliedActive, isActive) == isActive)
        return;
    for (const Ref<ParticleSystem>& system : m_ParticleSystems) {
        if (isActive)
            system->Play(ParticleSystem::Children::Untouched);
        else
            system->Stop(ParticleSystem::Children::Untouched);
    }
}

void GravityWheelsVisuals::StopAndClear() const {
    for (const Ref<ParticleSystem>& system : m_ParticleSystems) {
        system->Stop();
        system->Clear();
    }
}

} // namespace game
