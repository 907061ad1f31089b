// Keeps the performance service from changing levels while the world isn't shown and for a while after, since those
// frames say nothing about it. It also caps the resolution on the lowest quality level and while the phone is hot.
#pragma once

#include "game/Game.h"

namespace engine {
class PerformanceScaler;
class ResolutionScaler;
} // namespace engine

namespace game {

class PerformanceServiceGate final : public Component {
    DESCRIBED(PerformanceServiceGate)

    static constexpr int ResumeHoldFrames = 220;
    static constexpr int VeryLowStartLevel = 1;
    static constexpr int ResolutionCapLevel = 1;

    static void Bootstrap();
    static void SetResolutionCapped(bool capped);
    static bool UsesScalableBuffers();

    void OnCreate() override;
    void OnDestroy() override;

private:
    void OnFrame() override;
    void OnLateFrame() override;
    void Pin(int minResolutionLevel);
    void Release();
    Ref<ResolutionScaler> Resolution();
    void ApplyCap(bool capped);

    static inline Ref<PerformanceServiceGate> s_Instance;

    std::vector<Ref<PerformanceScaler>> m_Pinned;
    int m_GameplayFrames = 0;
    bool m_GameplayStarted = false;
    Ref<ResolutionScaler> m_Resolution;
    float m_OriginalMaxBound = -1, m_LastLoggedScale = -1, m_AppliedScale = 1;
    bool m_ThermalCap = false, m_MissingResolutionLogged = false;
};

} // namespace game
