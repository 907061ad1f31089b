#include "engine/sound/SoundOutput.h"

#include "engine/core/Log.h"

namespace engine {

SoundOutput::SoundOutput(SoundDevice::Supplier supplier)
    : m_Supplier([this, supplier = std::move(supplier)](std::span<float> samples) {
          if (m_IsInCharge)
              supplier(samples);
          else
              std::ranges::fill(samples, 0.0f);
          ++m_Requests;
      }) {
    try {
        SoundDevice::StartDriver({});
        Take(std::make_unique<SoundDevice>(m_Supplier));
    } catch (const std::runtime_error& error) {
        m_IsMissed = true;
        Log::Warning("The game runs without sound until there is a device: {}", error.what());
    }
}

SoundOutput::~SoundOutput() {
    m_Search = {}; // waits for it
    m_Device.reset();
    SoundDevice::StopDriver();
}

bool SoundOutput::Update(double secondsPassed) {
    constexpr double k_SearchSeconds = 2, k_ProofSeconds = 1;
    m_Age += secondsPassed;
    if (m_Search.valid()) {
        if (m_Search.wait_for(std::chrono::seconds(0)) == std::future_status::ready)
            Take(m_Search.get());
    } else if (!m_Device) {
        if (m_Age >= k_SearchSeconds)
            m_Search = std::async(std::launch::async, &SoundOutput::Search, this);
    } else if (HasFailed(secondsPassed)) {
        if (!std::exchange(m_IsMissed, true))
            Log::Warning("The sound device is gone. The game runs without sound until there is one again");
        m_Device->SetPaused(true);
        m_IsInCharge = false;
        m_Search = std::async(std::launch::async, [lost = std::move(m_Device)]() mutable {
            lost.reset();
            return Device();
        });
    } else if (m_Silence == 0) {
        m_IsInCharge = true;
        if (m_Age >= k_ProofSeconds && std::exchange(m_IsMissed, false))
            Log::Info("There is sound again, through {}", m_Driver);
    }
    return m_IsInCharge;
}

void SoundOutput::Take(Device device) {
    m_Device = std::move(device);
    m_Age = m_Silence = 0;
    m_SeenRequests = m_Requests;
    if (!m_Device)
        return;
    m_Driver = SoundDevice::Driver();
    m_Device->SetPaused(false);
}

// Not every driver tells that its device is lost: some just ask for nothing more. But a sound server that has just
// begun may take two seconds to ask for the first time.
bool SoundOutput::HasFailed(double secondsPassed) {
    constexpr double k_LongestSilence = 4;
    const uint32_t requests = m_Requests;
    m_Silence = std::exchange(m_SeenRequests, requests) == requests ? m_Silence + secondsPassed : 0;
    return m_Device->IsLost() || m_Silence > k_LongestSilence;
}

// What was lost comes back by the same driver: another might seize the hardware before a sound server that restarts.
SoundOutput::Device SoundOutput::Search() const try {
    if (!m_Driver.empty() && SoundDevice::Driver() == m_Driver) {
        if (!SoundDevice::IsAnyListed())
            return nullptr;
        try {
            return std::make_unique<SoundDevice>(m_Supplier);
        } catch (const std::runtime_error&) { // the driver doesn't get over the end of its server
        }
    }
    SoundDevice::StartDriver(m_Driver);
    return SoundDevice::IsAnyListed() ? std::make_unique<SoundDevice>(m_Supplier) : nullptr;
} catch (const std::runtime_error&) {
    return nullptr;
}

void SoundOutput::SetPaused(bool paused) {
    if (m_Device)
        m_Device->SetPaused(paused);
}

} // namespace engine
