// On the low quality levels, fills its camera's depth buffer before anything solid is drawn, so that hidden pixels
// aren't shaded. That takes one more pass over the scene: where it costs more than it spares, give it no material.
#pragma once

#include "engine/render/ScreenTriangle.h"
#include "engine/render/camera/Camera.h"
#include "engine/render/effects/CommandBuffer.h"
#include "game/Game.h"
#include <set>

namespace engine {
class Material;
} // namespace engine

namespace game {

class CameraDepthPrimer final : public Component {
    DESCRIBED(CameraDepthPrimer)

    static constexpr int MaxQualityLevel = 1;

    static bool AnyPrimed() { return !s_PrimedCameras.empty(); }
    static bool IsPrimed(Ref<Camera> camera) { return s_PrimedCameras.contains(camera); }
    static inline PerRun<Event<>, CameraDepthPrimer> PrimingChanged;

    static void ResetPrimedCameras() { RunStatic::ResetAllOf<CameraDepthPrimer>(); }
    void OnEnable() override;
    void OnDisable() override;

    Ref<Material> DepthCopyMaterial;
    float DepthCopyBiasMeters = 0.02f;
    engine::CameraEvent CameraEvent = engine::CameraEvent::BeforeOpaque;

private:
    void OnQualityLevelChanged(int level) { level <= MaxQualityLevel ? Attach() : Detach(); }
    void Attach();
    void Detach();

    static inline PerRun<std::set<Ref<Camera>>, CameraDepthPrimer> s_PrimedCameras;

    Ref<Camera> m_Camera;
    CommandBuffer m_CommandBuffer{"Prime Camera Depth"};
    ScreenTriangle m_FullscreenTriangle;
    bool m_AppliedToCamera = false;
};

} // namespace game
