// The machine's loudspeakers, which ask for samples on a thread of their own.
#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <string>

namespace engine {

class SoundDevice {
public:
    using Supplier = std::function<void(std::span<float> interleavedSamples)>;

    // SDL's name for the way to the loudspeakers, such as "pulseaudio"; none: the first that works. Of a driver that
    // runs already, it begins anew. Throws std::runtime_error where that can't be done.
    static void StartDriver(const std::string& name);
    static void StopDriver();
    static std::string Driver(); // none while none runs
    static bool IsAnyListed();   // by the driver, which also notices what is plugged in

    // Throws std::runtime_error where the driver has none. One at a time; it asks for nothing before it is let go on.
    explicit SoundDevice(Supplier supplier);
    ~SoundDevice();

    void SetPaused(bool paused); // when it returns, nobody is asking any more
    bool IsLost() const;         // it asks on, but is never heard again

    SoundDevice(const SoundDevice&) = delete;
    SoundDevice& operator=(const SoundDevice&) = delete;

private:
    Supplier m_Supplier;
    uint32_t m_Handle = 0;
};

} // namespace engine
