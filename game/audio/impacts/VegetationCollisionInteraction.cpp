/*
 * Entry and exit count only for the collider named MAINCollider, while stay events refresh the
 * volume for any. Entry starts a loop if nothing plays, and adds a one-shot; exit swaps the loop
 * for another one-shot, or fades it. The fade and the timed end are routines that finish by
 * disabling the source, and the next entry stops them.
 */
#include "game/audio/impacts/VegetationCollisionInteraction.h"

#include "engine/physics/Collider.h"
#include "game/audio/Listening.h"
#include "game/rendering/foliage/GrassBehavior.h"

namespace game {

namespace {

constexpr float k_LoudestSpeed = 10; // m/s
constexpr float k_FadeInterval = 0.1f;
constexpr int k_FadeSteps = 3;

} // namespace

DESCRIBE(VegetationCollisionInteraction) {
    BASE(Component);
    FIELD(EnterSounds);
    FIELD(StaySounds);
    FIELD(ExitSounds);
    FIELD(updateVolume);
    FIELD(grassBehavior);
    FIELD(waitForAnimationEnd);
}

bool VegetationCollisionInteraction::IsMainCollider(const Collider& other) {
    if (!audioSource)
        audioSource = Get<SoundSource>();
    return audioSource && other.Name() == "MAINCollider";
}

void VegetationCollisionInteraction::OnTriggerEnter(Collider& other) {
    if (!IsMainCollider(other))
        return;
    StopAllRoutines(); // the end of the last visit would silence this one
    if (!StaySounds.Clips.empty() && !audioSource->IsPlaying()) {
        audioSource->SetEnabled(true);
        PlayClip(*audioSource, PickRandom(StaySounds.Clips));
    }
    UpdateVolume(); // a one-shot keeps the volume that it starts with
    EnableAndPlayOnce(audioSource, PickRandom(EnterSounds.Clips), EnterSounds.Volume);
}

void VegetationCollisionInteraction::OnTriggerExit(Collider& other) {
    if (!IsMainCollider(other))
        return;
    // This works only on a playing source, so it must come before the exit stops the loop; the
    // exit clip then starts at the volume for the present speed.
    UpdateVolume();
    PlayInteractionExitSound();
}

void VegetationCollisionInteraction::UpdateVolume() {
    // Stay events can come before IsMainCollider has found a source, hence the null test. A speed
    // of 5 m/s gives a volume of 0.5.
    if (updateVolume && audioSource && audioSource->IsPlaying())
        audioSource->volume = Clamp01(TruckSpeed() / k_LoudestSpeed);
}

void VegetationCollisionInteraction::PlayInteractionExitSound() {
    const Ref<SoundClip> clip = PickRandom(ExitSounds.Clips);
    if (clip) {
        audioSource->Stop();
        audioSource->PlayOnce(clip, ExitSounds.Volume);
    }
    // With waitForAnimationEnd the fade follows an exit clip too, once the bush is still;
    // otherwise the source goes off after the clip's length.
    if (updateVolume && (!clip || waitForAnimationEnd))
        StartRoutine(FadeOut());
    else if (clip)
        StartRoutine(DisableAudioSource(clip->Length()));
}

Routine VegetationCollisionInteraction::DisableAudioSource(float wait) {
    co_await Seconds{wait};
    audioSource->SetEnabled(false);
}

Routine VegetationCollisionInteraction::FadeOut() {
    // A volume of 0.6 drops by 0.2 three times, and is silent 0.3 s after the swing ends.
    const float step = audioSource->volume / k_FadeSteps;
    while (waitForAnimationEnd && IsSwinging())
        co_await Seconds{k_FadeInterval};
    for (int i = 0; i < k_FadeSteps; ++i) {
        co_await Seconds{k_FadeInterval};
        audioSource->volume = Clamp01(audioSource->volume - step);
    }
    audioSource->SetEnabled(false);
}

bool VegetationCollisionInteraction::IsSwinging() const {
    return grassBehavior && Angle(grassBehavior->GetObject().LocalRotation(), grassBehavior->m_OriginalRotation) > 1;
}

} // namespace game
