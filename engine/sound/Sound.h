// The sound service: once a frame it hands what the sources play to the mixing desk.
// Its clock counts the frames of the mix. A device pulls them on its own thread; without one the game's frame does,
// so a headless run is exact, and while nobody records, it only counts.
#pragma once

#include <utility>
#include <vector>

namespace engine {

class SoundSource;

class Sound {
public:
    static void Start(bool wantsDevice);
    static void Stop();
    static void Update();

private:
    friend class SoundSource;
    static void Add(SoundSource& source);
    static void Remove(SoundSource& source);
    static void AssignVoices();
};

// Keeps the mix while it lives.
class SoundRecording {
public:
    SoundRecording();
    SoundRecording(const SoundRecording&) = delete;
    ~SoundRecording();

    // All since the last time, as SoundFormat.h describes it.
    std::vector<float> Take() { return std::exchange(m_Samples, {}); }

private:
    friend class Sound;
    std::vector<float> m_Samples;
};

} // namespace engine
