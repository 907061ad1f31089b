// Mirrors a camera about the water's plane, and draws into a texture while a surface that shows it is in view.
#pragma once

#include "engine/render/camera/Frustum.h"
#include "engine/render/effects/CommandBuffer.h"
#include "game/Game.h"

namespace engine {
class Material;
}

namespace game {

class WaterSurfaceController;

class WaterCameraController final : public Component {
    DESCRIBED(WaterCameraController)

    static constexpr std::string_view ReflectionKeyword = "QF_RENDERING_REFLECTIONS"; // on while the camera draws

    void AddRenderedSurface(WaterSurfaceController& surface);
    void RemoveRenderedSurface(WaterSurfaceController& surface);
    int RenderedSurfaces() const { return int(m_RenderedSurfaces.size()); }
    Ref<RenderTexture> TargetTexture() const;

    Ref<Camera> MyCamera, CameraToMimic;
    Ref<RenderTexture> FinalRenderTex; // gets a copy of each picture
    Ref<Material> SurfaceMaterial;     // is told where in the picture a place of the world lies
    bool DisableShadows = false;
    float WaterLevel = 0;
    bool TakesLevelOfSurfaces = false; // of the first that is in view
    bool ShowPreviewInEditor = false;
    // Of the target to the screen; the second below quality level 2.
    float ResolutionScale = 0.5f, LowResolutionScale = 0.4f;

private:
    // After everything that may move the mimicked camera.
    int ExecutionOrder() const override { return 10000; }
    void OnCreate() override;
    void OnEnable() override;
    void OnFirstFrame() override;
    void OnLateFrame() override;
    void OnBeforeCameraRenders(Camera& camera) override;
    void OnDestroy() override;

    void OnCameraRendered();
    void SwitchCamera();
    void FindWindows();
    void FitTarget();

    std::vector<Ref<WaterSurfaceController>> m_RenderedSurfaces;
    CommandBuffer m_FinalCopy{"Water reflection copy"};
};

} // namespace game
