// A stretch of country with a sound of its own. While the truck is inside, its bed plays, short sounds are scattered
// around the truck, and one loop keeps its distance. Zones know nothing of each other.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/audio/ambience/AmbientSettings.h"

namespace game {

class AudioTransitionCalculator;

class AudioZoneTrigger : public Component {
    DESCRIBED(AudioZoneTrigger)

    void InitAudioSource();
    void SpawnAuxAmbients();
    void StartSpawning();
    void StopSpawning() { isSpawning = false; }

    void OnCreate() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

    Ref<AmbientSettings> ambientSettings;
    Ref<AudioTransitionCalculator> transitionCalculator;
    float baseVolume = 1;   // unless the settings have one
    bool spatialize = true; // the zone and its band set the bed's spatial blend
    bool isReverse = false; // the bed plays around the zone, and not in it
    bool is2d = false;      // only the fallback bed
    bool disableOnExit = false, disableAmbientSpawnsOnExit = true;
    float spawnDistanceMaxRandom = 10; // m

    bool isInside = false;

private:
    float StartVolume() const { return baseVolume * (ambientSettings ? ambientSettings->ambientVolume : 1); }
    Routine ContinouslySpawnAmbient();
    void Spawn3dAmbient();
    void SpawnLoopable3dAmbient();
    Routine CheckAmbientDistance(Ref<SoundSource> emitter);
    Ref<SoundSource> PlayAtPoint(const AmbientSettings::ListWrapper& sound, float distance, float volume, bool isLoop);

    Ref<SoundSource> audioSource;
    std::vector<AmbientSettings::ListWrapper> ambientSpawnableClipsClone; // those still to come
    RoutineHandle m_Spawning;
    bool isSpawning = false, isLoopAmbient3dSpawned = false;
};

} // namespace game
