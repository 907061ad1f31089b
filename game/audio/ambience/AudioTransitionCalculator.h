// The band around an AudioZoneTrigger, in which its bed fades with the truck's distance. It works only while enabled;
// its trigger and the zone switch it.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/Game.h"

namespace game {

class AudioZoneTrigger;

class AudioTransitionCalculator : public Component {
    DESCRIBED(AudioTransitionCalculator)

    // A box fades along its depth, a sphere around the zone's sphere, a hemisphere on the side that it faces.
    enum class TransitionType { Box, Sphere, Hemisphere };

    void InitializeTransition();
    bool IsOutsideZone() const;
    bool IsInsideTrigger() const;

    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

    Ref<Object> zoneObject;
    Ref<SoundSource> audioSource; // none: the first beside it
    TransitionType transitionType = TransitionType::Box;
    float minimumDistance = 5;   // m: the inner edge of the fade
    float transitionMinimum = 0; // m by which a sphere's fade is moved outwards
    bool isMovable = false;
    bool isReverse = false; // the bed disappears towards the zone

    bool isInside = false;

private:
    void OnFrame() override;
    void FadeInBox();
    void FadeInSphere();
    void FadeInHemisphere();
    void SetBlend(float spatialBlend);
    void StartBed();

    Ref<AudioZoneTrigger> audioZoneTrigger;
    Vec3 transitionPosition;
    float triggerSize = 0, transitionSize = 0; // m: of the zone's sphere; of the band
    float baseVolume = 1;
    bool isActive = false; // the bed has been heard in a hemisphere
    bool isSet = false;
};

DESCRIBE_ENUM(AudioTransitionCalculator::TransitionType, Box, Sphere, Hemisphere)

} // namespace game
