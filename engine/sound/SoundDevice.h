// The machine's loudspeakers, which ask for samples on a thread of their own.
#pragma once

#include <cstdint>
#include <functional>
#include <span>

namespace engine {

class SoundDevice {
public:
    using Supplier = std::function<void(std::span<float> interleavedSamples)>;

    // Throws std::runtime_error where the machine has none.
    explicit SoundDevice(Supplier supplier);
    ~SoundDevice();

    void SetPaused(bool paused);

    SoundDevice(const SoundDevice&) = delete;
    SoundDevice& operator=(const SoundDevice&) = delete;

private:
    Supplier m_Supplier;
    uint32_t m_Handle = 0;
};

} // namespace engine
