/*
 * Gives the lights in view their slots and records how they are drawn into the index texture. In
 * each late frame the texture is fitted to the screen, the two command buffers are attached if
 * they are not yet, and the slots are assigned before Record uses them. One buffer runs before the
 * camera's opaque objects and is recorded anew each frame. The other runs after everything and
 * puts the black texture back, so that what is rendered next does not read this camera's lights.
 */
#include "game/rendering/lights/VolumeLightsCamera.h"

#include "engine/core/Lists.h"
#include "engine/platform/Screen.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Quality.h"
#include "engine/render/Rendering.h"
#include "engine/render/ShaderGlobals.h"
#include "engine/render/camera/Camera.h"
#include "engine/render/camera/Frustum.h"
#include "game/rendering/lights/VolumeLight.h"

#include <cstring>

namespace game {

DESCRIBE(VolumeLightsCamera) {
    BASE(Component);
    FIELD(VolumeLightSettingMats);
    FIELD(m_Camera);
    FIELD(m_IsAdditionalVolumeCamera);
}

namespace {

constexpr std::string_view k_IndexTexture = "_VolumeLightsTex", k_Count = "_VolumeLightCount";
constexpr Color k_TransparentBlack{0, 0, 0, 0};

} // namespace

void VolumeLightsCamera::RegisterVolumeLight(Ref<VolumeLight> light) {
    AddOnce(m_VolumeLights, light);
    // No more lights can be visible than are registered, so FindVisibleLights never has to
    // allocate while it fills the list.
    m_VisibleLights.reserve(m_VolumeLights.capacity());
}

void VolumeLightsCamera::UnregisterVolumeLight(Ref<VolumeLight> light) {
    std::erase(m_VolumeLights, light);
}

void VolumeLightsCamera::RemoveCommandBuffer() {
    // Detaches only what is attached, so repeated calls do no harm; the next OnLateFrame attaches
    // the buffers again.
    if (std::exchange(m_IsAttached, false) && m_Camera) {
        m_Camera->RemoveCommandBuffer(CameraEvent::BeforeOpaque, &m_BeforeRenderBuffer);
        m_Camera->RemoveCommandBuffer(CameraEvent::AfterEverything, &m_AfterRenderBuffer);
    }
    ShaderGlobals::Properties().Set(k_IndexTexture, Rendering::BlackTexture());
    ShaderGlobals::Properties().Set(k_Count, 0.0f);
}

void VolumeLightsCamera::OnCreate() {
    BecomeActive();
    if (!m_Camera)
        m_Camera = Camera::Main();
}

void VolumeLightsCamera::OnLateFrame() {
    BecomeActive();
    if (!m_Camera)
        return;
    FitIndexTexture();
    if (!std::exchange(m_IsAttached, true))
        AttachBuffers();
    FindVisibleLights();
    Record();
}

void VolumeLightsCamera::BecomeActive() {
    if (!m_IsAdditionalVolumeCamera)
        s_ActiveInstance = this;
}

void VolumeLightsCamera::FitIndexTexture() {
    // At quality level 0 and a render scale of 1 this is 66, so a screen of 1920 by 1080 gets a
    // texture of 1267 by 712.
    const int percent = RoundToInt((Quality::Level() == 0 ? 66 : 100) * Rendering::RenderScale());
    const int width = percent * Screen::Width() / 100, height = Screen::Height() * percent / 100;
    if (width != m_RenderTexture.Width() || height != m_RenderTexture.Height())
        m_RenderTexture.Resize(width, height);
}

void VolumeLightsCamera::AttachBuffers() {
    m_AfterRenderBuffer.Clear();
    m_AfterRenderBuffer.SetGlobal(k_IndexTexture, Rendering::BlackTexture());
    m_Camera->AddCommandBuffer(CameraEvent::BeforeOpaque, &m_BeforeRenderBuffer);
    m_Camera->AddCommandBuffer(CameraEvent::AfterEverything, &m_AfterRenderBuffer);
}

void VolumeLightsCamera::FindVisibleLights() {
    m_VisibleLights.clear();
    if (m_VolumeLights.empty())
        return;
    // The product leads from world to clip space, so the world bounds of the lights can be tested
    // as they are.
    const Frustum frustum(m_Camera->ViewToClip() * m_Camera->WorldToView());
    for (const Ref<VolumeLight>& registered : m_VolumeLights) {
        VolumeLight* light = registered.Get();
        if (!light)
            continue;
        // Reset before the tests, or a light that fails one would keep its slot from the last
        // frame.
        light->PositionInCameraBuffer = -1;
        if (!light->IsActiveAndEnabled() || !light->MyRenderer || !frustum.Touches(light->RefreshBounds()))
            continue;
        light->SortAlpha = light->LightColor.a;
        light->SortPositionX = light->GetObject().Position().x;
        light->SortId = light->GetObject().Id();
        m_VisibleLights.push_back(light);
    }
    // Later lights are drawn over earlier ones, so the highest alpha comes last. Position and id
    // settle ties, which keeps the slots from changing places between frames.
    std::ranges::sort(m_VisibleLights, {},
                      [](const VolumeLight* it) { return std::tuple(it->SortAlpha, it->SortPositionX, it->SortId); });
    // Slot 0 is taken, so a table of 128 has room for slots 1 to 127.
    m_VisibleLights.resize(std::min<std::size_t>(m_VisibleLights.size(), MaxLightsInShader - 1));
    for (int slot = 0; VolumeLight * light : m_VisibleLights)
        light->PositionInCameraBuffer = ++slot;
}

// The device is sent the table only when it has changed.
void VolumeLightsCamera::UploadColors() {
    // Leaves slot 0 and the unused slots transparent, with no colours from earlier frames.
    m_LightColors.fill(k_TransparentBlack);
    for (const VolumeLight* light : m_VisibleLights)
        m_LightColors[light->PositionInCameraBuffer] = light->LightColor;
    if (std::memcmp(m_LightsEffectsTexture.Pixels().data(), m_LightColors.data(), sizeof m_LightColors) != 0)
        std::memcpy(m_LightsEffectsTexture.EditPixels().data(), m_LightColors.data(), sizeof m_LightColors);
}

void VolumeLightsCamera::Record() {
    CommandBuffer& buffer = m_BeforeRenderBuffer;
    const float count = float(m_VisibleLights.size());
    buffer.Clear();
    buffer.SetGlobal(k_Count, count);
    // Without lights nothing is drawn, and the black texture hides what m_RenderTexture still
    // holds.
    if (m_VisibleLights.empty())
        return buffer.SetGlobal(k_IndexTexture, Rendering::BlackTexture());

    UploadColors();
    buffer.SetGlobal("_VolumeLightsEffects", Ref<Texture>(&m_LightsEffectsTexture));
    buffer.SetGlobal(k_IndexTexture, Ref<Texture>(&m_RenderTexture));
    buffer.SetTarget(&m_RenderTexture);
    buffer.ClearTarget(k_TransparentBlack);
    for (VolumeLight* light : m_VisibleLights) {
        const MeshRenderer& shape = *light->MyRenderer;
        // With four lights, slot 1 becomes 0.25 and slot 4 becomes 1, while the cleared 0 means no
        // light. The 8-bit target has 255 steps, so even 127 slots stay about two steps apart.
        light->GetPropertyBlock().Set("_IndexColor", Vec4(Vec3(float(light->PositionInCameraBuffer) / count), 1));
        for (const Ref<Material>& material : VolumeLightSettingMats)
            buffer.DrawMesh(shape.mesh, shape.GetObject().WorldMatrix(), material, 0, light->GetPropertyBlock());
    }
    // Without this, the camera's own objects would go on being drawn into the index texture.
    buffer.SetCameraTarget();
}

} // namespace game
