// The samples of the cooked clips. They lie in a bundle of their own and are read when they are first to be heard;
// what no longer sounds makes room for them.
#pragma once

#include "engine/sound/Waveform.h"

#include <memory>
#include <string>

namespace engine {

class SampleStore {
public:
    // Throws std::runtime_error if there is no such clip. The store holds a share of each waveform while anybody else
    // does, so that none is freed on the thread that mixes.
    static std::shared_ptr<const Waveform> Load(const std::string& clipName);
    static size_t BytesHeld();

    static void Stop();
};

} // namespace engine
