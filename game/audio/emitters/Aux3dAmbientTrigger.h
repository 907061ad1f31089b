// A sound that stands somewhere, such as a waterfall or a boss's engine. While the truck is inside its sphere it plays
// its object's sources, sets their volume by their place (see Audibility), and muffles them when they are unseen or
// far.
#pragma once

#include "engine/maths/Curve.h"
#include "engine/sound/SoundLowPass.h"
#include "engine/sound/SoundSource.h"
#include "game/Game.h"

namespace game {

class Music;

class Aux3dAmbientTrigger : public Component {
    DESCRIBED(Aux3dAmbientTrigger)

    void UpdateVolume();
    float CalculateFalloffDistance() const; // 1 at the source, 0 where only the angle counts

    void OnCreate() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

    float ambientBaseVolume = 1;
    bool hasController = false; // another component starts and stops the sources

    // With a mixer it sets that one's "attenuation" and "lowPassCuttoff", and leaves the sources alone.
    Ref<SoundMixer> audioMixer;
    float minMovingElementVolume = 0; // dB where it can't be heard
    bool isZombieTruck = false;       // a vehicle's mixer is open at +10 dB

    float playbackAngle = 360, transitionSoftness = 10; // degrees
    float transitionDistanceFromSourceFalloff = 0;      // the share of maxDistance within which the angle counts less
    float auxVolumeScalar = 1;                          // counts only with a narrower angle, or a mixer
    float minLowPassCuttoff = 8000, maxLowPassCuttoff = 22000; // Hz

    // These are given to the sources and the sphere if setRolloff is.
    bool setRolloff = false;
    float minDistance = 15, maxDistance = 100; // m
    Curve rolloffCurve{{0, 1}, {1, 0}};
    bool randomLoopOffset = false;
    float loopOffset = 0; // s

    float ambientVolume = 0; // dB with a mixer
    float occlusionPercentage = 1;
    bool inTheZone = false;

private:
    void SetAudioSources();
    void OnLateFrame() override { UpdateVolume(); }
    void CalculateLowPass();
    void CalculateAngle();

    Ref<Music> m_Music; // on the same object; its transitions fade the sources

    std::vector<Ref<SoundSource>> audioSources;
    Ref<SoundLowPass> lowPassFilter;
    float distance = 0; // to the truck
};

} // namespace game
