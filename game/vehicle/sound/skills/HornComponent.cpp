/*
 * Runs the horn's loop on its own source and sends the start, end and big horn clips to the hub's
 * auxHornComponent, so they sound over the loop. PlayHorn clears isFadingOut and StopHorn sets it,
 * which makes a second StopHorn do nothing until the horn is played again.
 */
#include "game/vehicle/sound/skills/HornComponent.h"

#include "game/vehicle/sound/SoundManager.h"

namespace game {

DESCRIBE(HornComponent) {
    BASE(SoundComponent);
    FIELD(HornStart);
    FIELD(HornEnd);
    FIELD(bigHornClip);
    STATE(isFadingOut);
    OPERATION(PlayHorn);
    OPERATION(StopHorn);
    OPERATION(PlayBigHorn);
}

HornComponent::HornComponent() : SoundComponent({.priority = 200, .loop = true, .defaultClip = "Horn"}) {}

void HornComponent::PlayHorn() {
    if (!source)
        return;
    if (m_HornLoop)
        source->SetClip(m_HornLoop);
    exitCoroutine = true;
    isFadingOut = false;
    Stop();
    // With a start clip the loop keeps the volume it was left with; only without one is it set to
    // baseVolume here.
    if (HornStart) {
        Hub().auxHornComponent.SetVolume(baseVolume);
        Hub().auxHornComponent.PlayHornStart(HornStart);
    } else {
        SetVolume(baseVolume);
    }
    Play();
}

void HornComponent::StopHorn() {
    if (isFadingOut || !IsPlaying())
        return;
    exitCoroutine = false;
    isFadingOut = true;
    if (HornEnd) {
        Hub().auxHornComponent.SetVolume(baseVolume);
        Hub().auxHornComponent.PlayHornEnd(HornEnd);
        return;
    }
    // The fade is not to stop the source; StopAfterDelay does that, after the same 0.1 s.
    shouldStop = false;
    StartRoutine(FadeOut(baseVolume, 0.1f));
    StartRoutine(StopAfterDelay(0.1f));
}

void HornComponent::PlayBigHorn() {
    if (source)
        Hub().auxHornComponent.PlayHornStart(bigHornClip);
}

void HornComponent::SetFadeVolume(float fadePercentage, bool isFadeIn) {
    // At 0.25 a fade in gives a quarter of baseVolume, a fade out three quarters.
    SetVolume(baseVolume * (isFadeIn ? fadePercentage : 1 - fadePercentage));
}

void HornComponent::SetHornLoopClip(Ref<SoundClip> clip, float clipVolume) {
    // Kept even without a source; PlayHorn puts it on the source at each start.
    m_HornLoop = clip;
    if (!source)
        return;
    source->SetClip(clip);
    baseVolume = clipVolume;
}

void HornComponent::SetDefaultClip() {
    if (source && !clips.empty())
        source->SetClip(Clip());
}

} // namespace game
