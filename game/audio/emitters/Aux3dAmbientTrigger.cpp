/*
 * Stays disabled until the truck enters the sphere, then works out the sound anew each late frame
 * until it leaves. UpdateVolume turns distance and view into ambientVolume, and CalculateAngle
 * narrows that by direction before it reaches the sources or the mixer. The steps hand results on
 * through distance, ambientVolume and occlusionPercentage, so their order matters.
 */
#include "game/audio/emitters/Aux3dAmbientTrigger.h"

#include "engine/core/Random.h"
#include "engine/physics/SphereCollider.h"
#include "game/audio/AudioManager.h"
#include "game/audio/Listening.h"
#include "game/audio/emitters/Audibility.h"
#include "game/audio/music/Music.h"

namespace game {

DESCRIBE(Aux3dAmbientTrigger) {
    BASE(Component);
    FIELD(ambientBaseVolume);
    FIELD(hasController);
    FIELD_AS("Music", m_Music);
    FIELD(audioMixer);
    FIELD(minMovingElementVolume);
    FIELD(isZombieTruck);
    FIELD(playbackAngle);
    FIELD(transitionSoftness);
    FIELD(transitionDistanceFromSourceFalloff);
    FIELD(auxVolumeScalar);
    FIELD(minLowPassCuttoff);
    FIELD(maxLowPassCuttoff);
    FIELD(setRolloff);
    FIELD(minDistance);
    FIELD(maxDistance);
    FIELD(rolloffCurve);
    FIELD(randomLoopOffset);
    FIELD(loopOffset);
    STATE(ambientVolume);
    STATE(inTheZone);
    OPERATION(UpdateVolume);
}

void Aux3dAmbientTrigger::OnCreate() {
    audioSources = GetObject().GetAll<SoundSource>();
    lowPassFilter = Get<SoundLowPass>();
    if (setRolloff)
        SetAudioSources();
    // The trigger has to reach as far as the sound does. With a mixer and no setRolloff the sphere
    // keeps the radius it has.
    if (const Ref<SphereCollider> sphere = Get<SphereCollider>()) {
        if (setRolloff)
            sphere->SetRadius(maxDistance);
        else if (!audioMixer && !audioSources.empty())
            sphere->SetRadius(audioSources.front()->maxDistance);
    }
    if (m_Music)
        ambientBaseVolume = m_Music->baseVolume;
    SetEnabled(false);
}

void Aux3dAmbientTrigger::SetAudioSources() {
    for (const Ref<SoundSource>& source : audioSources) {
        // A clip without length would make fmod divide by zero. An offset of 25 s into a clip of
        // 10 s moves it 5 s on; a random offset is drawn for each source.
        if (const float length = LengthOf(source->Clip()); length > 0) {
            if (randomLoopOffset)
                loopOffset = Random::Range(0.0f, length);
            source->SetTime(source->Time() + std::fmod(loopOffset, length));
        }
        source->minDistance = minDistance;
        source->maxDistance = maxDistance;
        source->rolloff = Rolloff::Custom;
        source->rolloffCurve = rolloffCurve;
    }
}

void Aux3dAmbientTrigger::OnTriggerEnter(Collider& other) {
    if (!IsPlayer(other))
        return;
    SetEnabled(true);
    // The exchange lets a second entry without an exit pass without restarting the sources.
    if (std::exchange(inTheZone, true) || hasController)
        return;
    for (const Ref<SoundSource>& source : audioSources) {
        source->SetEnabled(true);
        source->Play();
    }
}

void Aux3dAmbientTrigger::OnTriggerExit(Collider& other) {
    if (!IsPlayer(other))
        return;
    SetEnabled(false);
    if (std::exchange(inTheZone, false) && !hasController)
        for (const Ref<SoundSource>& source : audioSources)
            source->SetEnabled(false);
}

void Aux3dAmbientTrigger::UpdateVolume() {
    const Vec3 position = GetObject().Position();
    // CalculateLowPass and CalculateFalloffDistance both read distance, so it comes first. With an
    // angle other than 360, CalculateAngle sets the cutoff again, over the open one set below.
    distance = Distance(position, TruckPosition());
    const bool isInView = Audibility::IsInView(position);
    if (!isInView)
        CalculateLowPass();
    if (isInView && audioMixer)
        audioMixer->SetParameter("lowPassCuttoff", k_OpenCutoff);
    if (isInView && lowPassFilter)
        lowPassFilter->cutoff = maxLowPassCuttoff;

    const float audibility = Audibility::OfPlace(position, isInView);
    // From -80 dB, an audibility of 0.5 gives -40 dB, or -35 dB for a zombie truck, whose upper
    // end is 10.
    ambientVolume =
        audioMixer ? Lerp(minMovingElementVolume, isZombieTruck ? 10 : 0, audibility) : ambientBaseVolume * audibility;
    CalculateAngle();
}

void Aux3dAmbientTrigger::CalculateLowPass() {
    const float nearness = 1 - AudioManager::scale(minDistance, maxDistance, 0, 1, distance);
    // A product of 0.5 between the default limits gives 8000 + 14000 * 0.5 = 15000 Hz.
    const float cutoff =
        Lerp(minLowPassCuttoff, maxLowPassCuttoff, AudioManager::Expo01(nearness, 4) * occlusionPercentage);
    if (audioMixer)
        audioMixer->SetParameter("lowPassCuttoff", cutoff);
    else if (lowPassFilter)
        lowPassFilter->cutoff = cutoff;
}

void Aux3dAmbientTrigger::CalculateAngle() {
    occlusionPercentage = Audibility::OfAngle(GetObject(), playbackAngle, transitionSoftness);
    // Nearness makes up for a bad angle: a share of 0.2 at a falloff of 0.5 becomes 0.6.
    if (transitionDistanceFromSourceFalloff > 0)
        occlusionPercentage = Lerp(occlusionPercentage, 1, CalculateFalloffDistance());

    const bool isDirected = playbackAngle != 360;
    if (isDirected)
        CalculateLowPass();
    // Sources pair with the music's entries by index. A source past the last entry uses the
    // auxVolumeScalar that is left from before.
    for (size_t i = 0; i < audioSources.size(); ++i) {
        if (isDirected && m_Music && i < m_Music->musicAudioSources.size())
            auxVolumeScalar = m_Music->musicAudioSources[i].auxVolume;
        if (!audioMixer)
            audioSources[i]->volume = ambientVolume * (isDirected ? Clamp01(occlusionPercentage * auxVolumeScalar) : 1);
    }
    if (audioMixer)
        audioMixer->SetParameter("attenuation",
                                 Lerp(minMovingElementVolume, ambientVolume, occlusionPercentage * auxVolumeScalar));
}

float Aux3dAmbientTrigger::CalculateFalloffDistance() const {
    return 1 - AudioManager::scale(0, transitionDistanceFromSourceFalloff * maxDistance, 0, 1, distance);
}

} // namespace game
