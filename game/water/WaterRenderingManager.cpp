/*
 * Keeps a table from each reflection texture to the camera that draws it, and passes a surface's
 * reports of visibility on to the camera of its texture. In each late frame it also has the
 * visible reflected meshes queue their renderers, which AddTo then hands to the views of
 * registered cameras alone. The list of visible meshes is static, so they can report themselves
 * whether or not a manager exists.
 */
#include "game/water/WaterRenderingManager.h"

#include "engine/core/Lists.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/RenderTexture.h"
#include "engine/render/camera/Camera.h"
#include "engine/render/device/ViewBuilder.h"
#include "game/water/ReflectedMesh.h"
#include "game/water/WaterCameraController.h"

namespace game {

DESCRIBE(WaterRenderingManager) {
    BASE(Drawable);
    FIELD(MirroringSurfaces);
}

void WaterRenderingManager::OnCreate() {
    s_ActiveInstance = this;
    m_QueuedDraws.reserve(128);
}

void WaterRenderingManager::RegisterWaterCamera(WaterCameraController& camera) {
    // Removes by texture and not by camera, which is how the last one registered replaces the one
    // before.
    UnregisterWaterCamera(camera);
    if (const Ref<RenderTexture> texture = camera.TargetTexture())
        m_RenderTextureToCamera.push_back({texture, &camera});
}

void WaterRenderingManager::UnregisterWaterCamera(WaterCameraController& camera) {
    std::erase_if(m_RenderTextureToCamera,
                  [&](const CameraOfTexture& entry) { return entry.texture == camera.TargetTexture(); });
}

Ref<WaterCameraController> WaterRenderingManager::CameraOf(Ref<RenderTexture> texture) const {
    const auto found = std::ranges::find(m_RenderTextureToCamera, texture, &CameraOfTexture::texture);
    // A null texture finds no camera, even if the texture of an entry has become null.
    return texture && found != m_RenderTextureToCamera.end() ? found->camera : nullptr;
}

void WaterRenderingManager::OnWaterSurfaceBecameVisible(WaterSurfaceController& surface,
                                                        Ref<RenderTexture> targetTexture) {
    // A report for a texture that has no camera is not kept, so the camera has to be registered
    // before its surfaces report.
    if (const Ref<WaterCameraController> camera = CameraOf(targetTexture))
        camera->AddRenderedSurface(surface);
}

void WaterRenderingManager::OnWaterSurfaceBecameInvisible(WaterSurfaceController& surface,
                                                          Ref<RenderTexture> targetTexture) {
    if (const Ref<WaterCameraController> camera = CameraOf(targetTexture))
        camera->RemoveRenderedSurface(surface);
}

void WaterRenderingManager::OnReflectedMeshBecameVisible(ReflectedMesh& mesh) {
    std::erase(s_VisibleReflectedMeshes, nullptr);
    AddOnce(s_VisibleReflectedMeshes, &mesh);
}

void WaterRenderingManager::OnReflectedMeshBecameInvisible(ReflectedMesh& mesh) {
    std::erase(s_VisibleReflectedMeshes, Ref<ReflectedMesh>(&mesh));
}

void WaterRenderingManager::OnLateFrame() {
    // Must come before the meshes are asked, or the draws of earlier frames would pile up.
    // Whatever was queued before this point in the frame is lost.
    m_QueuedDraws.clear();
    for (const Ref<ReflectedMesh>& mesh : s_VisibleReflectedMeshes)
        if (mesh)
            mesh->RenderMeshForAllCameras();
}

void WaterRenderingManager::OnEnable() {
    Drawable::OnEnable();
    if (MirroringSurfaces)
        MirroringSurfaces->SetActive(true);
}

// Or they would go on showing the last picture.
void WaterRenderingManager::OnDisable() {
    Drawable::OnDisable();
    if (MirroringSurfaces)
        MirroringSurfaces->SetActive(false);
}

void WaterRenderingManager::QueueDraw(MeshRenderer& renderer) {
    m_QueuedDraws.push_back(&renderer);
}

Bounds WaterRenderingManager::WorldBounds() const {
    return {}; // each draw is culled by its own
}

// Other views, such as a probe's, take in all layers and have these meshes already.
void WaterRenderingManager::AddTo(ViewBuilder& view) {
    const auto looks = [&](const CameraOfTexture& entry) {
        // The tests for null come before the comparison, so a view without a camera can't match a
        // controller that has none.
        return entry.camera && entry.camera->MyCamera && entry.camera->MyCamera.Get() == view.From().camera.Get();
    };
    if (std::ranges::any_of(m_RenderTextureToCamera, looks))
        for (const Ref<MeshRenderer>& renderer : m_QueuedDraws)
            if (renderer)
                renderer->AddTo(view);
}

} // namespace game
