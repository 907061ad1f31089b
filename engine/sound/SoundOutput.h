// Keeps a sound device open. While there is none it looks for one now and then, on another thread, for that takes
// longer than a frame.
#pragma once

#include "engine/sound/SoundDevice.h"

#include <atomic>
#include <future>
#include <memory>

namespace engine {

class SoundOutput {
public:
    explicit SoundOutput(SoundDevice::Supplier supplier);
    ~SoundOutput();

    // Once a frame. Whether a device uses the supplier from now on; otherwise nobody does.
    bool Update(double secondsPassed);
    void SetPaused(bool paused);

private:
    using Device = std::unique_ptr<SoundDevice>;
    void Take(Device device);
    bool HasFailed(double secondsPassed);
    Device Search() const;

    SoundDevice::Supplier m_Supplier;
    std::atomic<bool> m_IsInCharge = false; // since its first request, before which the clock mustn't wait for it
    std::atomic<uint32_t> m_Requests = 0;
    uint32_t m_SeenRequests = 0;
    double m_Silence = 0;    // seconds since the last request
    double m_Age = 0;        // seconds since the device or the search for one began
    bool m_IsMissed = false; // as the log has it
    std::string m_Driver;    // of the last device; none: any
    Device m_Device;
    std::future<Device> m_Search;
};

} // namespace engine
