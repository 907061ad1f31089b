/*
 * Enables the object's source for one-shots and disables it when their time is up. The playing
 * methods pick their clips first, then call PrepareSource, play, and leave a delayed
 * DisableAudioSource behind, which the next sound cancels. Scrapes go another way: the truck's
 * CrashComponent plays them, and this object lends a clip and its source's settings.
 */
#include "game/audio/impacts/DestructionAudioController.h"

#include "game/audio/Listening.h"
#include "game/audio/emitters/Aux3dAmbient.h"
#include "game/vehicle/sound/LowPassImpactFilterController.h"
#include "game/vehicle/sound/ground/CrashComponent.h"

namespace game {

DESCRIBE(DestructionAudioController) {
    BASE(Component);
    FIELD(basePitch);
    FIELD(ImpactSounds);
    FIELD(DestructionSounds);
    FIELD(ScrapeSounds);
    OPERATION(PlayCollisionImpactSound);
    OPERATION(PlayCollisionDestructionSound);
    OPERATION(StopScrape);
    OPERATION(RemoteDisableAudioSource);
    OPERATION(StopCoroutines);
}

void DestructionAudioController::PlayFrom(const AudioClipsWithVolume& sound, float volume) {
    const Ref<SoundClip> clip = PickRandom(sound.Clips);
    // Without a clip PrepareSource isn't called, so a sound still playing keeps its timed end.
    const Ref<SoundSource> source = clip ? PrepareSource() : nullptr;
    if (!source)
        return;
    source->PlayOnce(clip, sound.Volume * volume);
    RemoteDisableAudioSource(clip->Length());
}

void DestructionAudioController::PlayImpactAndDestructionSound(float volume, const SoundClips& destructionClips) {
    const Ref<SoundClip> destruction =
        PickRandom(destructionClips.empty() ? DestructionSounds.Clips : destructionClips);
    const Ref<SoundClip> impact = PickRandom(ImpactSounds.Clips);
    // Both clips are needed: when one is missing, neither plays.
    const Ref<SoundSource> source = destruction && impact ? PrepareSource() : nullptr;
    if (!source)
        return;
    source->PlayOnce(destruction, DestructionSounds.Volume * volume);
    source->PlayOnce(impact, ImpactSounds.Volume * volume);
    // Clips of 0.4 s and 1.2 s share the source, so it stays on for 1.2 s.
    RemoteDisableAudioSource(std::max(destruction->Length(), impact->Length()));
}

Ref<SoundSource> DestructionAudioController::PrepareSource() {
    // The pending end of an earlier sound would switch the source off in the middle of this one.
    // Whoever gets the source must set a new end, since the old one is gone.
    StopCoroutines();
    const Ref<SoundSource> source = Get<SoundSource>();
    if (!source || !GetObject().IsActive())
        return nullptr;
    source->SetEnabled(true);
    JitterPitch(*source, basePitch);
    if (const Ref<Aux3dAmbient> emitter = Get<Aux3dAmbient>())
        emitter->SwitchOn();
    return source;
}

void DestructionAudioController::DisableAudioSource() {
    if (const Ref<SoundSource> source = Get<SoundSource>())
        source->SetEnabled(false);
    if (const Ref<Aux3dAmbient> emitter = Get<Aux3dAmbient>())
        emitter->SetEnabled(false);
    if (const Ref<LowPassImpactFilterController> muffler = Get<LowPassImpactFilterController>())
        muffler->DestroyLowPass();
}

void DestructionAudioController::PlayScrape(const Collision& collision) {
    CrashComponent* crash = TruckCrashSound();
    if (!crash || ScrapeSounds.Clips.empty())
        return;
    // Each contact puts the time back to 0, which keeps the scrape going; the source's settings
    // are read only when one begins.
    crash->scrapeTime = 0;
    if (const Ref<SoundSource> source = crash->isScraping ? nullptr : Get<SoundSource>())
        crash->PlayScrape(collision, source->volume, source->pitch, source->bus, PickRandom(ScrapeSounds.Clips));
    crash->UpdateScrape(collision);
}

void DestructionAudioController::StopScrape() {
    if (CrashComponent* crash = TruckCrashSound())
        crash->StopScrape();
}

} // namespace game
