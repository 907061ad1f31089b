// Plays one clip, and any one-shots over it, at its object's place. It follows the sound clock, not game time.
// What is changed during a frame is heard from the end of that frame on. A disabled source plays nothing.
#pragma once

#include "engine/maths/Curve.h"
#include "engine/scene/Component.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundMixer.h"

namespace engine {

class SoundLowPass;
struct VoiceOrder;

// How the volume falls from 1 at the minimum distance. Neither changes beyond the maximum distance.
enum class Rolloff {
    Logarithmic, // minimum distance / distance
    Linear,      // to silence
    Custom       // by a curve over distance / maximum distance
};
DESCRIBE_ENUM(Rolloff, Logarithmic, Linear, Custom)

class SoundSource : public Component {
    DESCRIBED(SoundSource)

    Ref<SoundClip> Clip() const { return m_Clip; }
    void SetClip(Ref<SoundClip> clip); // a different one stops the source

    void Play(); // from the beginning, or from the time just set, also when it is playing
    void Stop(); // one-shots go on
    // Keeps the volume and pitch that the source has now, and ends early only if the source is disabled.
    void PlayOnce(Ref<SoundClip> clip, float volumeScale = 1);
    bool IsPlaying() const { return (m_Main && !m_Main->isPaused) || !m_OneShots.empty(); }

    // On the sample, at times of Sound::Now. While it waits it counts as playing; a start in the past is caught up
    // with.
    void PlayAt(double clockTime);
    void StopAt(double clockTime); // what it plays or waits for now
    // Neither concerns the one-shots.
    void Pause();
    void Resume();

    // Seconds into the clip.
    float Time() const { return float(ExactTime()); }
    double ExactTime() const { return m_Main ? m_Main->seconds : m_StartTime; }
    void SetTime(double seconds);

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void Validate(Validation& validation) override;

    SoundBus bus;     // none: straight to the loudspeakers
    float volume = 1; // counts from 0 to 1
    float pitch = 1;  // the speed of playing
    bool loop = false;
    bool playsWhenEnabled = false;
    bool bypassesEffects = false; // those on its object, not those of its bus
    int priority = 128;           // when there are too many sounds, 256 is dropped first and 0 last
    float spatialBlend = 0;       // 0 flat, 1 placed
    float dopplerLevel = 1;
    float reverbMix = 1; // its share for reverb zones
    Rolloff rolloff = Rolloff::Logarithmic;
    Curve rolloffCurve;
    float minDistance = 1; // m
    float maxDistance = 500;

private:
    friend class Sound;
    friend class SoundLowPass;

    struct Playback {
        bool RunOn(uint64_t fromFrame, uint64_t toFrame); // false when it is over

        uint64_t voice;
        Ref<SoundClip> clip;
        double seconds;
        float volume;
        float pitch;
        bool loops = false;
        bool isPaused = false;
        bool isReported = false;
        float speed = 0;                    // the pitch at which it has been running since the last frame
        std::optional<uint64_t> startFrame; // on the sound clock, if it was scheduled
        uint64_t endFrame = UINT64_MAX;
    };
    struct Placement {
        std::array<float, k_MixChannels> gains{1, 1};
        float pitch = 1;
    };

    // Catches up with the sound clock.
    void Advance(uint64_t fromFrame, uint64_t toFrame);
    // Once a frame: takes over what has changed, and, if anybody listens, says what is to be heard until the next.
    void Update();
    void Order(std::vector<VoiceOrder>& orders, float reverbGain);
    void Order(Playback& playback, std::vector<VoiceOrder>& orders, float reverbGain) const;

    std::optional<Playback> Begin(Ref<SoundClip> clip, double seconds, float volumeScale) const;
    Placement Locate();
    float GainAt(float distance) const;
    float DopplerShift(float distance);

    Ref<SoundClip> m_Clip;

    std::optional<Playback> m_Main;
    std::vector<Playback> m_OneShots;
    double m_StartTime = 0;
    Placement m_Placement;
    std::optional<float> m_LastDistance;
    Ref<SoundLowPass> m_LowPass;
};

} // namespace engine
