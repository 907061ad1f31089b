#include "game/rendering/sky/ComponentChooser.h"

#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Quality.h"
#include "engine/render/RenderTexture.h"
#include "engine/render/Rendering.h"
#include "engine/render/camera/Camera.h"
#include "game/foundation/GeneralMediator.h"
#include "game/rendering/sky/DynamicCubemapController.h"
#include "game/truck/PlayerSetup.h"
#include "game/truck/camera/CameraZoom.h"

namespace game {

DESCRIBE(ComponentChooser) {
    BASE(Component);
    FIELD(Objects);
    STATE(m_SkyOnly);
    OPERATION(SetSkyOnly);
}

void ComponentChooser::OnCreate() {
    for (const Ref<Object>& view : Objects)
        m_Cameras.push_back(view ? view->FindInChildren<Camera>(Search::IncludeInactive) : nullptr);
    const Ref<PlayerSetup> setup = GetObject().FindInParents<PlayerSetup>(Search::IncludeInactive);
    if (const auto sky = setup && setup->SkyboxRoot ? setup->SkyboxRoot->Get<DynamicCubemapController>() : nullptr)
        m_SkyRenderer = sky->SkyboxRenderer();
}

void ComponentChooser::OnEnable() {
    GeneralMediator::QualityLevelChanged.Subscribe(this, &ComponentChooser::OnQualityLevelChanged);
    OnQualityLevelChanged(Quality::Level());
}

void ComponentChooser::OnDisable() {
    GeneralMediator::QualityLevelChanged.UnsubscribeAllOf(this);
    SetSkyOnly(false);
}

void ComponentChooser::OnQualityLevelChanged(int level) {
    constexpr int k_LowestWithViews = 2;
    SetSkyOnly(level < k_LowestWithViews);
    // With the screen's samples, a view needs no shader compiled anew.
    for (const Ref<Camera>& camera : m_Cameras)
        if (const Ref<RenderTexture> target = camera ? camera->target : nullptr)
            target->Reshape({target->Width(), target->Height(), Quality::SettingsOf(level).antiAliasing});
}

void ComponentChooser::SetSkyOnly(bool skyOnly) {
    for (const Ref<Camera>& camera : m_Cameras)
        if (camera)
            camera->SetEnabled(!skyOnly);
    if (std::exchange(m_SkyOnly, skyOnly) == skyOnly)
        return;
    if (skyOnly)
        Rendering::AddCommandBuffer(&m_SkyCommandBuffer);
    else
        Rendering::RemoveCommandBuffer(&m_SkyCommandBuffer);
}

void ComponentChooser::UpdateForCamera() {
    const Ref<CameraZoom> zoom = CameraZoom::ActiveInstance();
    if (!zoom)
        return;
    const Vec3 forward = zoom->GetObject().Forward();
    const auto best = std::ranges::min_element(
        Objects, {}, [&](const Ref<Object>& view) { return view ? Dot(view->Forward(), forward) : 2; });
    for (const Ref<Object>& view : Objects)
        if (view)
            view->SetActive(view == *best);
}

Ref<Camera> ComponentChooser::ActiveCamera() const {
    for (const Ref<Camera>& camera : m_Cameras)
        if (camera && camera->GetObject().IsActive())
            return camera;
    return nullptr;
}

// The renderer plays the buffer once a picture, ahead of all cameras.
void ComponentChooser::OnLateFrame() {
    m_SkyCommandBuffer.Clear();
    for (const Ref<Camera>& camera : m_Cameras)
        if (m_SkyOnly && camera && camera->GetObject().IsActive())
            RenderSky(*camera);
}

void ComponentChooser::RenderSky(const Camera& camera) {
    if (!camera.target)
        return;
    m_SkyCommandBuffer.SetTarget(camera.target);
    m_SkyCommandBuffer.ClearTarget(camera.background.value_or(k_Black));
    m_SkyCommandBuffer.SetViewProjection(camera.WorldToView(), camera.ViewToClip());
    if (m_SkyRenderer && m_SkyRenderer->IsActiveAndEnabled())
        for (const Ref<Material>& material : m_SkyRenderer->materials)
            m_SkyCommandBuffer.DrawMesh(m_SkyRenderer->mesh, m_SkyRenderer->GetObject().WorldMatrix(), material);
}

} // namespace game
