/*
 * Holds the scalers' levels while the world isn't shown, and limits and applies the render scale.
 * In each frame OnFrame sets the cap, then pins the scalers while the camera isn't visible, or
 * counts visible frames until it releases them. OnLateFrame passes the scaler's scale to the
 * renderer where the GPU has scalable buffers. Pin and Release share m_Pinned, which lists just
 * the scalers whose override was set here.
 */
#include "game/performance/scaling/PerformanceServiceGate.h"

#include "engine/platform/Screen.h"
#include "engine/render/Quality.h"
#include "engine/render/Rendering.h"
#include "engine/render/scaling/PerformanceService.h"
#include "engine/render/scaling/ResolutionScaler.h"
#include "game/foundation/startup/BuildMode.h"
#include "game/truck/camera/CameraZoom.h"

namespace game {

DESCRIBE(PerformanceServiceGate) {
    BASE(Component);
    STATE(m_LastLoggedScale);
}

STARTUP_HOOK(AfterFirstScene, PerformanceServiceGate::Bootstrap);

void PerformanceServiceGate::Bootstrap() {
    const Ref<PerformanceService> service = PerformanceService::Instance();
    // Needs the service that the earlier startup hook brought up. Without it no gate is made, and
    // SetResolutionCapped does nothing.
    if (BuildMode::IsAndroidOnPC() || !service || !service->Provider())
        return;
    const Ref<Object> object = Object::Create("PerformanceServiceGate");
    object->KeepAcrossScenes();
    object->Add<PerformanceServiceGate>();
}

void PerformanceServiceGate::SetResolutionCapped(bool capped) {
    // Only noted here; the next OnFrame applies it.
    if (s_Instance)
        s_Instance->m_ThermalCap = capped;
}

bool PerformanceServiceGate::UsesScalableBuffers() {
    return Rendering::Gpu().HasScalableBuffers();
}

void PerformanceServiceGate::OnCreate() {
    s_Instance = this;
    if (UsesScalableBuffers() && Rendering::Gpu().threading == "NativeGraphicsJobsSplitThreading")
        Log::Error("PerformanceServiceGate: Split graphics jobs with dynamic resolution flash on resize");
}

void PerformanceServiceGate::OnDestroy() {
    Release();
    // The bound is -1 until the scaler has been found, and then there is nothing to put back.
    if (m_Resolution && m_OriginalMaxBound > 0)
        m_Resolution->maxBound = m_OriginalMaxBound;
    if (UsesScalableBuffers())
        Rendering::SetRenderScale(1);
    // If a later instance has taken the place, it stays.
    if (s_Instance == this)
        s_Instance = nullptr;
}

void PerformanceServiceGate::OnFrame() {
    const Ref<PerformanceService> service = PerformanceService::Instance();
    if (!service || !service->Provider())
        return;
    ApplyCap(m_ThermalCap || Quality::Level() == 0);
    // Each hidden frame restarts the count. Pin may run every time, as it skips what it has
    // already pinned.
    if (!CameraZoom::IsCameraVisible()) {
        m_GameplayFrames = 0;
        Pin(0);
        return;
    }
    // The first visible frame uses this up, whatever the quality level. Release has to come first,
    // since Pin would skip scalers that are still pinned.
    if (!std::exchange(m_GameplayStarted, true) && Quality::Level() == 0) {
        Release();
        Pin(VeryLowStartLevel);
    }
    // The hold ends at the 220th visible frame, or sooner if the provider asks for a change. Once
    // nothing is pinned, the counting stops too.
    if (!m_Pinned.empty() &&
        (++m_GameplayFrames >= ResumeHoldFrames || service->Provider()->Action() != PerformanceAction::Stale))
        Release();
}

void PerformanceServiceGate::OnLateFrame() {
    constexpr float k_SmallestScale = 0.25f;
    if (UsesScalableBuffers()) {
        const Ref<ResolutionScaler> scaler = Resolution();
        // With the scaler missing or disabled the wanted scale is 1, which brings back full
        // resolution.
        const float wanted = scaler && scaler->IsEnabled() ? Clamp(scaler->scale, k_SmallestScale, 1) : 1;
        if (!Near(wanted, m_AppliedScale))
            Rendering::SetRenderScale(m_AppliedScale = wanted);
    }
    if (const float scale = Rendering::RenderScale(); !Near(scale, m_LastLoggedScale)) {
        m_LastLoggedScale = scale;
        Log::Info("PerformanceServiceGate: resolution scale {0:0.###} -> {1}x{2}", scale,
                  CeilToInt(scale * float(Screen::Width())), CeilToInt(scale * float(Screen::Height())));
    }
}

void PerformanceServiceGate::Pin(int minResolutionLevel) {
    for (const Ref<PerformanceScaler>& scaler : PerformanceService::Instance()->Scalers()) {
        // Skipping a scaler that has an override keeps it from being listed twice, and keeps
        // Release from clearing one set elsewhere.
        if (!scaler || !scaler->IsEnabled() || scaler->overrideLevel != PerformanceScaler::k_NoOverride)
            continue;
        const int level = scaler->CurrentLevel();
        // Other scalers freeze where they are. Resolution goes at least to the level asked for,
        // within its maximum: asked for 1, level 0 becomes 1 and level 2 stays.
        scaler->overrideLevel =
            scaler.As<ResolutionScaler>() ? std::min(std::max(minResolutionLevel, level), scaler->maxLevel) : level;
        m_Pinned.push_back(scaler);
    }
}

void PerformanceServiceGate::Release() {
    for (const Ref<PerformanceScaler>& scaler : m_Pinned)
        if (scaler)
            scaler->overrideLevel = PerformanceScaler::k_NoOverride;
    m_Pinned.clear();
}

Ref<ResolutionScaler> PerformanceServiceGate::Resolution() {
    if (m_Resolution)
        return m_Resolution;
    if (const Ref<PerformanceService> service = PerformanceService::Instance())
        m_Resolution = service->Get<ResolutionScaler>();
    // Read once, before ApplyCap changes it; a later reading could take the capped bound for the
    // original.
    if (m_Resolution)
        m_OriginalMaxBound = m_Resolution->maxBound;
    else if (!std::exchange(m_MissingResolutionLogged, true))
        Log::Warning("PerformanceServiceGate: Adaptive Resolution scaler is not registered, resolution scaling is off");
    return m_Resolution;
}

void PerformanceServiceGate::ApplyCap(bool capped) {
    const Ref<ResolutionScaler> scaler = Resolution();
    if (!scaler)
        return;
    // Worked out from the original bound, so that repeated calls don't lower the ceiling further.
    const float ceiling = capped ? scaler->ScaleOfLevel(m_OriginalMaxBound, ResolutionCapLevel) : m_OriginalMaxBound;
    if (Near(ceiling, scaler->maxBound))
        return;
    scaler->maxBound = ceiling;
    // The level stays, but its scale is worked out anew under the new ceiling, so the cap acts
    // without waiting for a level change.
    scaler->scale = scaler->ScaleOfLevel(ceiling, scaler->CurrentLevel());
    // With scalable buffers OnLateFrame passes the scale on instead.
    if (!UsesScalableBuffers())
        Rendering::SetRenderScale(scaler->scale);
}

} // namespace game
