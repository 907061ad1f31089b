// The sound service: once a frame it hands what the sources play to the mixing desk.
// Its clock counts the frames of the mix. A device pulls them on its own thread, which never waits for the game;
// without one the game's frame does, so a headless run is exact, and while nobody records, it only counts.
#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

namespace engine {

class SoundSource;

class Sound {
public:
    // Seconds on the sound clock. It stands still during a frame of the game, and goes on while game time is frozen.
    static double Now();

    // For the application.
    static void Start(bool wantsDevice);
    static void Stop();
    static void BeginFrame();
    static void EndFrame();
    static void SetPaused(bool paused); // the clock stands still, too

private:
    friend class SoundSource;
    static uint64_t Frame();
    static bool IsRecording();
    static void ReportStart(std::string clip, double seconds, float volume, bool isSingle);
    static void Add(SoundSource& source);
    static void Remove(SoundSource& source);
    static void CatchUp();
    static void OrderVoices(bool isHeard);
};

// A clip that begins to be heard.
struct SoundStart {
    std::string clip;
    double seconds = 0; // from the beginning of the recording
    float volume = 0;
    bool isSingle = false; // neither a loop nor scheduled
};

// Keeps the mix while it lives.
class SoundRecording {
public:
    SoundRecording();
    SoundRecording(const SoundRecording&) = delete;
    ~SoundRecording();

    // All since the last time, as SoundFormat.h describes it.
    std::vector<float> Take() { return std::exchange(m_Samples, {}); }
    std::vector<SoundStart> TakeStarts() { return std::exchange(m_Starts, {}); }

private:
    friend class Sound;
    std::vector<float> m_Samples;
    std::vector<SoundStart> m_Starts;
    double m_Beginning; // on the sound clock
};

} // namespace engine
