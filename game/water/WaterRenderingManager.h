// Ties a scene's water surfaces to the cameras that draw what they mirror, and shows those the reflected meshes.
// Its object lies on the layer ReflectionOnly.
#pragma once

#include "engine/render/Drawable.h"
#include "game/Game.h"

namespace engine {
class MeshRenderer;
class RenderTexture;
} // namespace engine

namespace game {

class ReflectedMesh;
class WaterCameraController;
class WaterSurfaceController;

class WaterRenderingManager final : public Drawable {
    DESCRIBED(WaterRenderingManager)

    static Ref<WaterRenderingManager> ActiveInstance() { return s_ActiveInstance; }

    // A texture has one camera, the last that was registered.
    void RegisterWaterCamera(WaterCameraController& camera);
    void UnregisterWaterCamera(WaterCameraController& camera);
    void OnWaterSurfaceBecameVisible(WaterSurfaceController& surface, Ref<RenderTexture> targetTexture);
    void OnWaterSurfaceBecameInvisible(WaterSurfaceController& surface, Ref<RenderTexture> targetTexture);
    static void OnReflectedMeshBecameVisible(ReflectedMesh& mesh);
    static void OnReflectedMeshBecameInvisible(ReflectedMesh& mesh);

    // For this frame.
    void QueueDraw(MeshRenderer& renderer);
    Bounds WorldBounds() const override;
    void AddTo(ViewBuilder& view) override;

    Ref<Object> MirroringSurfaces; // inactive while this is

private:
    struct CameraOfTexture {
        Ref<RenderTexture> texture;
        Ref<WaterCameraController> camera;
    };

    // Before its cameras and surfaces look for it.
    int ExecutionOrder() const override { return -500; }
    void OnCreate() override;
    void OnLateFrame() override;
    void OnEnable() override;
    void OnDisable() override;

    Ref<WaterCameraController> CameraOf(Ref<RenderTexture> texture) const;

    std::vector<CameraOfTexture> m_RenderTextureToCamera;
    std::vector<Ref<MeshRenderer>> m_QueuedDraws;

    static inline Ref<WaterRenderingManager> s_ActiveInstance;
    static inline std::vector<Ref<ReflectedMesh>> s_VisibleReflectedMeshes;
};

} // namespace game
