#include "game/audio/ambience/AudioTransitionCalculator.h"

#include "engine/physics/BoxCollider.h"
#include "game/audio/AudioManager.h"
#include "game/audio/Listening.h"
#include "game/audio/ambience/AudioZoneTrigger.h"
#include "game/audio/ambience/Beds.h"

namespace game {

DESCRIBE(AudioTransitionCalculator) {
    BASE(Component);
    FIELD(zoneObject);
    FIELD(audioSource);
    FIELD(transitionType);
    FIELD(minimumDistance);
    FIELD(transitionMinimum);
    FIELD(isMovable);
    FIELD(isReverse);
    STATE(isInside);
}

void AudioTransitionCalculator::InitializeTransition() {
    if (std::exchange(isSet, true))
        return;
    audioZoneTrigger = zoneObject ? zoneObject->Get<AudioZoneTrigger>() : nullptr;
    if (!audioSource)
        audioSource = Beds::FindBeside(GetObject());
    transitionPosition = GetObject().Position();
    baseVolume = audioZoneTrigger ? audioZoneTrigger->baseVolume : 1;
    transitionSize =
        transitionType == TransitionType::Box ? Get<BoxCollider>()->Size().z : Beds::SphereRadius(&GetObject());
    if (transitionType == TransitionType::Sphere)
        triggerSize = Beds::SphereRadius(zoneObject);
}

bool AudioTransitionCalculator::IsOutsideZone() const {
    return Beds::IsTruckOutside(GetObject(), isReverse);
}

bool AudioTransitionCalculator::IsInsideTrigger() const {
    return Distance(transitionPosition, TruckPosition()) < triggerSize;
}

void AudioTransitionCalculator::OnTriggerEnter(Collider& other) {
    if (!IsPlayer(other))
        return;
    isInside = true;
    InitializeTransition();
    if (!audioSource)
        return;

    const bool isSphere = transitionType == TransitionType::Sphere;
    if (isSphere && isReverse) {
        if (audioZoneTrigger)
            audioZoneTrigger->StopSpawning();
        SetEnabled(true);
    } else if (!isSphere || !IsInsideTrigger()) {
        SetEnabled(true);
        audioSource->SetEnabled(true);
        if (!audioSource->IsPlaying() && (isSphere || IsOutsideZone()))
            StartBed();
    }
}

void AudioTransitionCalculator::StartBed() {
    if (transitionType != TransitionType::Sphere)
        audioSource->GetObject().SetPosition(transitionPosition);
    if (audioZoneTrigger)
        audioZoneTrigger->InitAudioSource();
}

void AudioTransitionCalculator::OnTriggerExit(Collider& other) {
    if (!IsPlayer(other) || !audioSource)
        return;
    isInside = false;
    SetEnabled(false);

    if (transitionType != TransitionType::Sphere) {
        if (audioSource->IsPlaying() && IsOutsideZone() && std::exchange(isActive, false))
            Beds::Stop(*audioSource);
    } else if (isReverse) {
        audioSource->volume = baseVolume;
        SetBlend(0);
        if (audioZoneTrigger)
            audioZoneTrigger->SpawnAuxAmbients();
    } else if (audioSource->IsPlaying() && !IsInsideTrigger()) {
        Beds::Stop(*audioSource);
    }
}

void AudioTransitionCalculator::OnFrame() {
    InitializeTransition();
    if (!audioSource)
        return;
    if (isMovable)
        transitionPosition = GetObject().Position();
    switch (transitionType) {
    case TransitionType::Box:
        return FadeInBox();
    case TransitionType::Sphere:
        return FadeInSphere();
    case TransitionType::Hemisphere:
        return FadeInHemisphere();
    }
}

void AudioTransitionCalculator::FadeInBox() {
    const float depth = GetObject().PointToLocal(TruckPosition()).z;
    const float far = AudioManager::scale(minimumDistance, transitionSize, 0, 1, depth);
    audioSource->volume = baseVolume * (1 - far);
    SetBlend(1 - far);
}

void AudioTransitionCalculator::FadeInSphere() {
    const float distance =
        std::max(Distance(transitionPosition, TruckPosition()) - std::max(transitionMinimum, 0.0f), 0.0f);
    const float margin = transitionMinimum > 0 ? transitionMinimum : minimumDistance;
    const float outer = Clamp(transitionSize - margin, 0, transitionSize);
    const float far = AudioManager::scale(triggerSize + minimumDistance, outer, 0, 1, distance);
    audioSource->volume = baseVolume * (isReverse ? far : 1 - far);
    if (isReverse) {
        if (far > 0)
            Beds::Start(*audioSource); // the zone has stopped it
        return;
    }
    SetBlend(far);
    const Vec3 centre = zoneObject ? zoneObject->Position() : transitionPosition;
    audioSource->GetObject().SetPosition(Beds::NearestToTruck(centre, triggerSize));
}

void AudioTransitionCalculator::FadeInHemisphere() {
    if (!Beds::IsTruckOnBandsSide(GetObject()))
        return;
    isActive |= audioSource->volume > Beds::k_AudibleVolume;
    if (!audioSource->IsPlaying())
        return;
    const float distance = Distance(transitionPosition, TruckPosition());
    const float far = AudioManager::scale(minimumDistance, transitionSize, 0, 1, distance);
    const float faded = isReverse ? 1 - far : far;
    audioSource->volume = baseVolume * (1 - faded);
    SetBlend(faded);
}

void AudioTransitionCalculator::SetBlend(float spatialBlend) {
    if (audioZoneTrigger && audioZoneTrigger->spatialize)
        audioSource->spatialBlend = spatialBlend;
}

} // namespace game
