// The sound service: once a frame it hands what the sources play to the mixing desk.
// Its clock counts the frames of the mix. A device pulls them on its own thread; without one the game's frame does,
// so a headless run is exact, and while nobody records, it only counts.
#pragma once

#include "engine/core/Event.h"

#include <span>

namespace engine {

class SoundSource;

class Sound {
public:
    static void Start(bool wantsDevice);
    static void Stop();
    static void Update();

    // The mix since the last frame, as SoundFormat.h describes it. Whoever subscribes, records until the run ends.
    static Event<std::span<const float>> Mixed;

private:
    friend class SoundSource;
    static void Add(SoundSource& source);
    static void Remove(SoundSource& source);
    static void AssignVoices();
};

} // namespace engine
