/*
 * Plays the train's sounds through three sources: engine, horn and surface. Scrapes, the derailing
 * and the gravel share the surface source, so each of them has to set the loop and clip that it
 * needs. Engine changes are stored and applied in the next OnFrame, while the other sounds start
 * at once. At the end the sources leave the train together and fade out.
 */
#include "game/world/enemies/train/ZombieTrainAudioController.h"

#include "game/audio/Listening.h"
#include "game/vehicle/sound/PlacedSound.h"
#include "game/world/enemies/MixerHandover.h"

namespace game {

DESCRIBE(ZombieTrainAudioController) {
    BASE(Component);
    FIELD(outputMixerCopy);
    FIELD(spawnClips);
    FIELD(engineAudioSource);
    FIELD(engineLowRpmClip);
    FIELD(engineMediumRpmClip);
    FIELD(engineHighRpmClip);
    FIELD(hornAudioSource);
    FIELD(hornClip);
    FIELD(scaredHornClips);
    FIELD(surfaceAudioSource);
    FIELD(offRailClip);
    FIELD(railScrapes);
    FIELD(gravelStartClip);
    FIELD(gravelClip);
    FIELD(gravelEndClip);
    FIELD(exposedParameters);
    STATE(curEngineLayer);
    OPERATION(PlaySpawn);
    OPERATION(PlayEngine);
    OPERATION(ChangeEngineLayer);
    OPERATION(SetEngineLayer);
    OPERATION(PlayHorn);
    OPERATION(PlayEscape);
    OPERATION(PlayScared);
    OPERATION(PlayRailScrape);
    OPERATION(PlayOffRail);
    OPERATION(PlayGravelSurface);
    OPERATION(StopSurface);
    OPERATION(ReparentAudioController);
}

void ZombieTrainAudioController::OnFirstFrame() {
    PlaySpawn();
    PlayEngine(0);
}

void ZombieTrainAudioController::OnFrame() {
    // Only the last request of a frame is heard, and an unchanged level does not restart its clip:
    // 0, then 2, then 1 within one frame plays just 1.
    if (std::exchange(curEngineLayer, newEngineLayer) != newEngineLayer)
        PlayEngine(curEngineLayer);
}

void ZombieTrainAudioController::PlaySpawn() const {
    const Ref<SoundClip> clip = PickRandom(spawnClips);
    if (!clip)
        return;
    // A source of its own leaves the horn free. It borrows the horn's bus, so hornAudioSource must
    // be set.
    const auto source = PlacedSound{"One shot audio", clip, hornAudioSource->bus, GetObject().Position()}.Play();
    source->maxDistance = 200;
    source->dopplerLevel = 0;
}

void ZombieTrainAudioController::PlayEngine(int rpmLevel) const {
    // Levels other than 1 and 2 fall back to low. If the clip is missing, the engine source is
    // left as it is.
    if (const auto clip = rpmLevel == 2 ? engineHighRpmClip : rpmLevel == 1 ? engineMediumRpmClip : engineLowRpmClip)
        PlayClip(*engineAudioSource, clip);
}

void ZombieTrainAudioController::PlayHorn() const {
    EnableAndPlayOnce(hornAudioSource, hornClip);
}

void ZombieTrainAudioController::PlayScared() const {
    // Without scared clips the scrape is left out as well.
    if (scaredHornClips.empty())
        return;
    EnableAndPlayOnce(hornAudioSource, PickRandom(scaredHornClips));
    PlayRailScrape();
}

void ZombieTrainAudioController::PlayRailScrape() const {
    if (railScrapes.empty())
        return;
    // Gravel leaves this source looping, which would repeat the scrape endlessly.
    surfaceAudioSource->loop = false;
    PlayClip(*surfaceAudioSource, PickRandom(railScrapes));
}

void ZombieTrainAudioController::PlayOffRail() {
    // Without this clip the gravel does not start either.
    if (!offRailClip)
        return;
    EnableAndPlayOnce(surfaceAudioSource, offRailClip);
    PlayGravelSurface();
}

void ZombieTrainAudioController::PlayGravelSurface() {
    EnableAndPlayOnce(surfaceAudioSource, gravelStartClip);
    // The loop is prepared now but started only after the length of the start clip, so a start of
    // 1.2 s is followed by the loop 1.2 s later.
    surfaceAudioSource->SetClip(gravelClip);
    surfaceAudioSource->loop = true;
    m_GravelStart = StartRoutine(PlayAfterDelay(surfaceAudioSource, LengthOf(gravelStartClip)));
}

Routine ZombieTrainAudioController::PlayAfterDelay(Ref<SoundSource> source, float delay) {
    co_await Seconds{delay};
    source->Play();
}

void ZombieTrainAudioController::StopSurface(int surfaceID) {
    // Without this, a stop during the start clip would be followed by the gravel loop all the
    // same.
    m_GravelStart.Stop();
    surfaceAudioSource->Stop();
    if (surfaceID == 1)
        EnableAndPlayOnce(surfaceAudioSource, gravelEndClip);
}

void ZombieTrainAudioController::ReparentAudioController() {
    constexpr float k_FadeSeconds = 2;
    // Detached first, so that the sounds no longer depend on the train's object during the fade.
    GetObject().SetParent(nullptr);
    const MixerHandover handover(engineAudioSource->bus.mixer, outputMixerCopy, exposedParameters);
    for (const Ref<SoundSource>& source : {engineAudioSource, hornAudioSource, surfaceAudioSource})
        handover.Reroute(*source);
    StartRoutine(handover.FadeOut(k_FadeSeconds, UseRealtimeFade, {&GetObject()}));
}

} // namespace game
