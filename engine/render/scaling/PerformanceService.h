// Turns its scalers down and up as the provider asks, and hands on how hot the machine is. It is kept across scenes.
#pragma once

#include "engine/render/scaling/PerformanceProvider.h"
#include "engine/render/scaling/PerformanceScaler.h"
#include "engine/scene/Asset.h"

namespace engine {

class PerformanceSettings : public Asset {
    DESCRIBED(PerformanceSettings)

    bool initializeOnStart = true; // otherwise there is no service
    float secondsBetweenSteps = 1;
};

class PerformanceService : public Component {
    DESCRIBED(PerformanceService)

    static inline Ref<PerformanceSettings> Settings; // those in use

    // Makes the instance, if the settings allow it, and looks for a provider.
    static void Initialize();
    static void Deinitialize();
    static Ref<PerformanceService> Instance() { return s_Instance; }

    // Null without one; the service then has no indexer and no thermal status.
    const PerformanceProvider* Provider() const { return m_Provider.get(); }
    void Start() { m_IsActive = m_Provider != nullptr; }
    bool IsActive() const { return m_IsActive; }

    template <class Scaler>
    void AddScaler() {
        m_Scalers.push_back(GetObject().Add<Scaler>());
    }
    std::span<const Ref<PerformanceScaler>> Scalers() const { return m_Scalers; }

private:
    void OnFrame() override;

    static inline Ref<PerformanceService> s_Instance;

    std::unique_ptr<PerformanceProvider> m_Provider;
    std::vector<Ref<PerformanceScaler>> m_Scalers;
    bool m_IsActive = false;
    float m_NextStep = 0; // unscaled time
};

} // namespace engine
