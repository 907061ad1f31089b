/*
 * Merges the horn button and the skill slot into one press, and works on it frame by frame. The
 * start of a press decides whether it is charged, tells the truck and announces the use; its end
 * lowers the truck's flags and finishes the effect. Apart from that, the horn's volume is faded in
 * while the press lasts and faded out after it. The cooldown runs on game time, the fades on
 * unscaled time.
 */
#include "game/truck/skills/horn/HornModdedSkill.h"

#include "game/foundation/GameplayMediator.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"
#include "game/truck/skills/horn/InputManagement.h"
#include "game/vehicle/sound/skills/HornComponent.h"

namespace game {

DESCRIBE(HornModdedSkill) {
    BASE(HornSkillBase);
    FIELD(fadeOutDuration);
    STATE(fadePercentage);
    OPERATION(IsCharged);
}

namespace {

void TellTruck(bool isPressed, bool isCharged) {
    if (const Ref<PlayerCar> car = PlayerCar::ActiveInstance()) {
        car->SetBigHornChargedPressActive(isCharged);
        car->IsModdedHornPressActive = isPressed;
    }
}

} // namespace

void HornModdedSkill::SetActiveInSetup(bool isActiveInSetup, Ref<SkillSetting> setting, Ref<Object> skillInstance) {
    constexpr float k_Volume = 0.2f;
    BaseSkill::SetActiveInSetup(isActiveInSetup, setting, skillInstance);
    if (isActiveInSetup)
        return LendClips(setting, k_Volume);
    ForgetPress(); // unfitted, it would never see the release
    if (HornComponent* horn = Horn())
        horn->SetDefaultClip();
}

bool HornModdedSkill::SkillUsed(Ref<SkillSetting> skillSetting) {
    return skillSetting && skillSetting->GrantedSkill == SkillType::HornModded && IsChargedFor(skillSetting);
}

// Without a setting or a cooldown every press is charged. The last use starts at minus infinity,
// so the first press is charged too; after a use at 100 s with a cooldown of 10 s, the next charge
// comes at 110 s.
bool HornModdedSkill::IsChargedFor(Ref<SkillSetting> setting) const {
    return !setting || !setting->HasCooldown() ||
           Clock::HasCome(m_LastChargedUseTime + setting->Cooldown, Clock::ExactGameTime());
}

void HornModdedSkill::OnEnable() {
    GameplayMediator::SkillInputDetected.Subscribe(this, &HornModdedSkill::OnSkillInputDetected);
}

void HornModdedSkill::OnDisable() {
    GameplayMediator::SkillInputDetected.UnsubscribeAllOf(this);
    // With the subscription gone a slot's release would go unheard, and the press would still be
    // held at the next enabling.
    ForgetPress();
}

void HornModdedSkill::ForgetPress() {
    m_HornIsPressed = m_SkillSlotPressed = isHoldingInput = false;
    TellTruck(false, false);
}

void HornModdedSkill::OnSkillInputDetected(SkillSlot slot, bool isPressed) {
    // The event arrives for any slot, so the fitted part decides whether it concerns this horn.
    const Ref<SkillSetting> part =
        PlayerCar::ActiveSetup() ? PlayerCar::ActiveSetup()->Configuration.GetSkill(slot) : nullptr;
    if (part && part->GrantedSkill == SkillType::HornModded)
        m_SkillSlotPressed = isPressed;
}

void HornModdedSkill::OnFrame() {
    if (!m_IsActiveInSetup)
        return;
    // The slots fall silent with the engine, without a last release.
    if (const Ref<PlayerCar> car = PlayerCar::ActiveInstance(); car && !car->EngineIsRunning)
        m_SkillSlotPressed = false;

    const bool pressed = InputManagement::IsHornActive() || m_SkillSlotPressed;
    // Acts only when the merged state changes: letting go of one button while the other is held
    // neither ends the press nor begins a new one.
    if (std::exchange(m_HornIsPressed, pressed) != pressed) {
        if (pressed) {
            BeginPress();
        } else {
            TellTruck(false, false);
            InvokeOnSkillEffectFinished();
        }
    }
    HornComponent* horn = Horn();
    if (!horn || !IsModdedHornFitted())
        return;
    if (pressed)
        FadeIn(*horn);
    else
        FadeOut(*horn);
}

void HornModdedSkill::BeginPress() {
    // Asked before the use is stamped below, because the stamp starts the cooldown and would turn
    // the answer to false.
    const bool charged = IsCharged();
    if (charged) {
        m_LastChargedUseTime = Clock::ExactGameTime();
        if (HornComponent* horn = Horn())
            horn->PlayBigHorn();
    }
    // Set before FadeIn runs later in the same frame and reads them. A charged press stays silent
    // for 0.15 s and is full at 0.45 s, leaving room for the big horn; a plain one is full at 0.23
    // s.
    fadeInDelay = charged ? 0.15f : 0.08f;
    fadeInDuration = charged ? 0.3f : 0.15f;
    TellTruck(true, charged);
    AnnouncePress();
}

void HornModdedSkill::FadeIn(HornComponent& horn) {
    const float now = Clock::UnscaledTime();
    // Only the first frame of a press starts the clip, at volume 0, and fixes the two times; later
    // frames just move the volume.
    if (!std::exchange(isHoldingInput, true)) {
        isFadingOut = false;
        horn.PlayHorn();
        horn.SetVolume(0);
        m_FadeInTime = now + fadeInDelay;
        m_TimeToStop = now + m_MinDuration;
    }
    if (now >= m_FadeInTime) {
        fadePercentage = Clamp01((now - m_FadeInTime) / fadeInDuration);
        horn.SetFadeVolume(fadePercentage, true);
    }
}

void HornModdedSkill::FadeOut(HornComponent& horn) {
    const float now = Clock::UnscaledTime();
    isHoldingInput = false;
    // A short tap waits here until its minimum time is over, and a horn that has already stopped
    // needs no more fading.
    if (now < m_TimeToStop || !horn.IsPlaying())
        return;
    // The end of the fade is fixed once per press; renewed each frame, it would never be reached.
    if (!std::exchange(isFadingOut, true))
        m_FadeOutTimeStop = now + fadeOutDuration;
    horn.StopHorn();
    // This counts up from 0 to 1 like the fade-in, and the false below marks the direction. With
    // 0.2 s in all and 0.15 s left, it is 1 - 0.75 = 0.25.
    fadePercentage = Clamp01(1 - (m_FadeOutTimeStop - now) / fadeOutDuration);
    horn.SetFadeVolume(fadePercentage, false);
    if (now >= m_FadeOutTimeStop)
        horn.Stop();
}

} // namespace game
