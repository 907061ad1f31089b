/*
 * Starts attack clips on one source and fades them out over 0.3 s. Both paths share newVolume, the
 * level the fade starts from and puts back.
 */
#include "game/vehicle/sound/enemy/AttackSoundComponent.h"

namespace game {

DESCRIBE(AttackSoundComponent) {
    BASE(SoundComponent);
}

AttackSoundComponent::AttackSoundComponent()
    : SoundComponent({.priority = 100, .forEnemy = true, .defaultClip = "Horn"}) {}

void AttackSoundComponent::StartClip(Ref<SoundClip> clip, float volumeFactor) {
    if (!source || !clip)
        return;
    // A fade still under way would go on lowering the new clip's volume and then stop it.
    _fade.Stop();
    newVolume = baseVolume * volumeFactor;
    SetVolume(newVolume);
    Restart(clip);
}

void AttackSoundComponent::FadeClip() {
    // One-shots leave the time at 0.
    if (source && source->Time() > 0 && !_fade)
        _fade = StartRoutine(Fade());
}

Routine AttackSoundComponent::Fade() {
    constexpr float k_Seconds = 0.3f;
    for (float left = k_Seconds; left > 0; left -= Clock::FrameTime()) {
        SetVolume(newVolume * left / k_Seconds);
        co_await NextFrame{};
    }
    Stop();
    SetVolume(newVolume); // for the one-shots that follow
}

} // namespace game
