#include "game/audio/ambience/AudioZoneTrigger.h"

#include "engine/core/Random.h"
#include "game/audio/Listening.h"
#include "game/audio/ambience/AudioTransitionCalculator.h"
#include "game/audio/ambience/Beds.h"
#include "game/truck/PlayerCar.h"
#include "game/vehicle/sound/LowPassImpactFilterController.h"
#include "game/vehicle/sound/PlacedSound.h"

namespace game {

namespace {

constexpr float k_OneShotSpread = 10, k_OneShotReach = 50; // m
constexpr float k_LoopCheckInterval = 0.1f;                // s

} // namespace

DESCRIBE(AudioZoneTrigger) {
    BASE(Component);
    FIELD(ambientSettings);
    FIELD(transitionCalculator);
    FIELD(baseVolume);
    FIELD(spatialize);
    FIELD(isReverse);
    FIELD(is2d);
    FIELD(disableOnExit);
    FIELD(disableAmbientSpawnsOnExit);
    FIELD(spawnDistanceMaxRandom);
    STATE(isInside);
    STATE(isSpawning);
    OPERATION(StopSpawning);
}

void AudioZoneTrigger::OnCreate() {
    audioSource = Beds::FindBeside(GetObject());
    if (!audioSource) {
        Log::Warning("no set audiosource in: {}", Name());
        return;
    }
    if (ambientSettings)
        baseVolume = ambientSettings->baseVolume;
    audioSource->volume = StartVolume();
    if (ambientSettings && !audioSource->Clip()) {
        audioSource->SetClip(is2d ? ambientSettings->ambient2dFallbackClip : ambientSettings->ambientClip);
        audioSource->SetTime(Random::Range(0.0f, LengthOf(audioSource->Clip())));
    }
}

void AudioZoneTrigger::OnTriggerEnter(Collider& other) {
    if (!IsPlayer(other) || !audioSource)
        return;
    isInside = true;
    if (transitionCalculator && !transitionCalculator->isInside)
        transitionCalculator->SetEnabled(false);

    if (isReverse ? audioSource->IsEnabled() : !audioSource->IsPlaying()) {
        if (spatialize)
            audioSource->spatialBlend = isReverse ? 1 : 0;
        isReverse ? Beds::Silence(*audioSource) : InitAudioSource();
    }
    SpawnAuxAmbients();
}

void AudioZoneTrigger::OnTriggerExit(Collider& other) {
    if (!IsPlayer(other) || !audioSource)
        return;
    isInside = false;
    if (transitionCalculator)
        transitionCalculator->SetEnabled(true);
    if (disableOnExit && !(transitionCalculator && transitionCalculator->isInside))
        Beds::Stop(*audioSource);
    if (disableOnExit || disableAmbientSpawnsOnExit)
        StopSpawning();
}

void AudioZoneTrigger::InitAudioSource() {
    if (!audioSource)
        return;
    audioSource->SetEnabled(true);
    audioSource->volume = StartVolume();
    audioSource->Play();
}

void AudioZoneTrigger::SpawnAuxAmbients() {
    if (!ambientSettings || is2d || !audioSource)
        return;
    if (ambientSettings->ambientSpawnableClips.empty() && ambientSettings->ambientSpawnableLoopClips.empty())
        StopSpawning();
    else
        StartSpawning();
}

void AudioZoneTrigger::StartSpawning() {
    if (!ambientSettings->ambientSpawnableClips.empty() && !isSpawning) {
        isSpawning = true;
        m_Spawning.Stop(); // that of the last visit may still be waiting
        m_Spawning = StartRoutine(ContinouslySpawnAmbient());
    }
    if (!ambientSettings->ambientSpawnableLoopClips.empty() && !isLoopAmbient3dSpawned) {
        isSpawning = true;
        SpawnLoopable3dAmbient();
    }
}

Routine AudioZoneTrigger::ContinouslySpawnAmbient() {
    while (isSpawning) {
        Spawn3dAmbient();
        co_await Seconds{ambientSettings->spawnRate *
                         (1 + Random::Range(0.0f, ambientSettings->spawnRateRandomization))};
    }
}

void AudioZoneTrigger::Spawn3dAmbient() {
    auto& bag = ambientSpawnableClipsClone;
    if (bag.empty())
        bag = ambientSettings->ambientSpawnableClips;
    const auto drawn = bag.begin() + Random::Range(0, int(bag.size()));
    PlayAtPoint(*drawn, ambientSettings->spawnDistance + Random::Range(0.0f, k_OneShotSpread),
                ambientSettings->ambientSpawnableVolume, false);
    bag.erase(drawn);
}

void AudioZoneTrigger::SpawnLoopable3dAmbient() {
    const auto& loops = ambientSettings->ambientSpawnableLoopClips;
    const float distance = ambientSettings->spawnLoopableDistance + Random::Range(0.0f, 2 * spawnDistanceMaxRandom);
    const Ref<SoundSource> emitter = PlayAtPoint(loops[Random::Range(0, int(loops.size()))], distance, 1, true);
    isLoopAmbient3dSpawned = bool(emitter);
    if (emitter)
        StartRoutine(CheckAmbientDistance(emitter));
}

// The loop is never passed and never left behind.
Routine AudioZoneTrigger::CheckAmbientDistance(Ref<SoundSource> emitter) {
    const float nearest = ambientSettings->spawnDistance / 2;
    const float farthest = 2 * (ambientSettings->spawnDistance + spawnDistanceMaxRandom);
    while (isSpawning) {
        co_await Seconds{k_LoopCheckInterval};
        const Vec3 offset = emitter->GetObject().Position() - TruckPosition();
        if (Length(offset) >= farthest)
            break;
        emitter->dopplerLevel = Length(offset) < nearest ? 0 : 1;
        if (Length(offset) < nearest)
            emitter->GetObject().SetPosition(TruckPosition() + nearest * Normalized(offset));
    }
    emitter->GetObject().Destroy();
    isLoopAmbient3dSpawned = false;
    if (isSpawning)
        SpawnLoopable3dAmbient();
}

Ref<SoundSource> AudioZoneTrigger::PlayAtPoint(const AmbientSettings::ListWrapper& sound, float distance, float volume,
                                               bool isLoop) {
    if (!sound.clip)
        return nullptr;
    const Vec3 direction = AngleAxis(Random::Range(0.0f, 360.0f), k_Up) * k_Forward;
    const Ref<SoundSource> source = PlacedSound{.name = "One shot audio",
                                                .clip = sound.clip,
                                                .group = audioSource->bus,
                                                .position = TruckPosition() + distance * direction,
                                                .volume = sound.volume * volume * baseVolume,
                                                .pitch = sound.pitch * Random::Range(0.9f, 1.1f),
                                                .isLoop = isLoop}
                                        .Play();
    source->maxDistance = isLoop ? 2 * ambientSettings->spawnDistance : k_OneShotReach;
    if (sound.spawn2d && !isLoop)
        source->spatialBlend = source->dopplerLevel = 0;
    else
        LowPassImpactFilterController::AddTo(source->GetObject(), PlayerCar::ActiveVehicle(), isLoop);
    return source;
}

} // namespace game
