// Plays one clip, and any one-shots over it, at its object's place. It follows the sound clock, not game time.
// What is changed during a frame is heard from the end of that frame on. A disabled source plays nothing.
#pragma once

#include "engine/scene/Component.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundMixer.h"

namespace engine {

class SoundLowPass;
struct VoiceOrder;

// How the volume falls from 1 at the minimum distance. Neither changes beyond the maximum distance.
enum class Rolloff {
    Logarithmic, // minimum distance / distance
    Linear       // to silence
};
DESCRIBE_ENUM(Rolloff, Logarithmic, Linear)

class SoundSource : public Component {
    DESCRIBED(SoundSource)

    Ref<SoundClip> Clip() const { return m_Clip; }
    void SetClip(Ref<SoundClip> clip); // a different one stops the source

    void Play(); // from the beginning, or from the time just set, also when it is playing
    void Stop(); // one-shots go on
    // Keeps the volume and pitch that the source has now, and ends early only if the source is disabled.
    void PlayOnce(Ref<SoundClip> clip, float volumeScale = 1);
    bool IsPlaying() const { return m_Main || !m_OneShots.empty(); }

    // Seconds into the clip.
    float Time() const { return m_Main ? float(m_Main->seconds) : m_StartTime; }
    void SetTime(float seconds);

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
    float minDistance = 1; // m
    float maxDistance = 500;

private:
    friend class Sound;
    friend class SoundLowPass;

    struct Playback {
        uint64_t voice;
        std::shared_ptr<const Waveform> waveform;
        double seconds;
        float volume;
        float pitch;
        bool loops = false;
        float speed = 0; // the pitch at which it has been running since the last frame
    };
    struct Placement {
        std::array<float, k_MixChannels> gains{1, 1};
        float pitch = 1;
    };

    // Once a frame: catches up with the sound clock, then says what is to be heard until the next frame.
    void Advance(double seconds);
    void Order(std::vector<VoiceOrder>& orders);
    void Order(Playback& playback, const Placement& placement, std::vector<VoiceOrder>& orders) const;

    std::optional<Playback> Begin(Ref<SoundClip> clip, float seconds, float volumeScale) const;
    Placement Locate();
    float GainAt(float distance) const;
    float DopplerShift(float distance);

    Ref<SoundClip> m_Clip;

    std::optional<Playback> m_Main;
    std::vector<Playback> m_OneShots;
    float m_StartTime = 0;
    std::optional<float> m_LastDistance;
    Ref<SoundLowPass> m_LowPass;
};

} // namespace engine
