/*
 * Turns each use of the skill into a timed effect and keeps a factor from 0 to 1 for its strength.
 * A use schedules its own start and end, and the count of running effects decides when the factor
 * ramps up or down. In its first frame the skill enters itself in the car as StickyTiresEffect,
 * through which the factor and the settings are read.
 */
#include "game/truck/skills/sticky/StickyTiresSkill.h"

#include "engine/animation/Tween.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/skills/sticky/StickyCargoSkill.h"
#include "game/vehicle/sound/SoundManager.h"

namespace game {

DESCRIBE(StickyTiresSkill) {
    BASE(BaseSkill);
    FIELD(m_StickyCargo);
    FIELD(m_DefaultRampInTime);
    FIELD(m_DefaultRampOutTime);
    OPERATION(EffectFactor);
    OPERATION(IsEffectActive);
}

void StickyTiresSkill::OnFirstFrame() {
    BaseSkill::OnFirstFrame();
    m_Car = GetObject().FindInParents<PlayerCar>();
    if (m_Car)
        m_Car->StickyTiresEffect = this;
}

void StickyTiresSkill::OnDestroy() {
    // If another effect has been entered since, that entry must stay.
    if (m_Car && m_Car->StickyTiresEffect.Get() == this)
        m_Car->StickyTiresEffect = nullptr;
}

bool StickyTiresSkill::SkillUsed(Ref<SkillSetting> skillSetting) {
    if (!BaseSkill::SkillUsed(skillSetting))
        return false;
    m_LastUsedSetting = skillSetting;
    if (m_StickyCargo)
        m_StickyCargo->AddStickyCargoForExternalSkill(skillSetting->EffectDuration);
    CallLater(0, {this, &StickyTiresSkill::StartStickyTires});
    CallLater(skillSetting->EffectDuration, {this, &StickyTiresSkill::EndStickyTires});
    return true;
}

float StickyTiresSkill::EffectValue(float SkillSetting::* value, float withoutSetting) const {
    const Ref<SkillSetting> setting = m_LastUsedSetting ? m_LastUsedSetting : m_CurrentSkillSetting;
    return setting ? (*setting).*value : withoutSetting;
}

void StickyTiresSkill::StartStickyTires() {
    if (m_ActiveCount++ == 0)
        RampTo(1, m_DefaultRampInTime);
    if (SoundManager* sounds = CarSounds())
        sounds->stickyTiresComponent.PlayStickyTires();
}

void StickyTiresSkill::EndStickyTires() {
    // Only the end of the last running effect starts the way down.
    if (m_ActiveCount-- == 1)
        RampTo(0, m_DefaultRampOutTime);
    if (SoundManager* sounds = CarSounds())
        sounds->stickyTiresComponent.StopStickyTires();
}

void StickyTiresSkill::RampTo(float target, float fullRampTime) {
    // The old tween would go on writing to the same factor.
    if (m_RampTween)
        m_RampTween->Kill();
    // Only the remaining way takes time, so the slope is the same from any start: from 0.5 down to
    // 0 it is 0.5 * 0.6 = 0.3 s.
    const float seconds = std::abs(target - m_EffectFactor) * fullRampTime;
    m_RampTween = Tween::Start(*this, TweenClock::PhysicsStep).To(m_EffectFactor, target, seconds, Ease::Linear);
}

} // namespace game
