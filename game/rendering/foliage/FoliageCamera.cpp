/*
 * Keeps a picture of the bent foliage around a camera and hands it to all shaders with its place
 * and size. At the refresh rate, OnFrame swaps the two textures and Record writes the commands
 * that draw the new picture from the previous one. They run when the next camera is about to cull,
 * and only then are the globals published, so texture and position belong together. One pending
 * flag links the two steps and keeps a recorded update from being replaced before it is drawn.
 */
#include "game/rendering/foliage/FoliageCamera.h"

#include "engine/render/MeshRenderer.h"
#include "engine/render/RenderTexture.h"
#include "engine/render/Rendering.h"
#include "engine/render/ShaderGlobals.h"
#include "engine/render/camera/Camera.h"
#include "engine/render/camera/Viewpoint.h"
#include "engine/render/shaders/Shader.h"
#include "engine/scene/Validation.h"
#include "game/truck/PlayerCar.h"

#include <glm/gtc/matrix_transform.hpp>

namespace game {

DESCRIBE(FoliageCamera) {
    BASE(Component);
    FIELD(MyCamera);
    FIELD(MaskingShader);
    FIELD(PrevMaskMat);
    FIELD(CurrentRenderTexture);
    FIELD(PreviousRenderTexture);
    FIELD(CustomRenderers);
    FIELD(RefreshRate);
}

namespace {

constexpr Color k_Upright{0, 0, 0, 0};

} // namespace

void FoliageCamera::OnEnable() {
    if (!MyCamera)
        MyCamera = Get<Camera>();
    // This camera only lends its pose and lens to Record, which draws with commands of its own.
    MyCamera->SetEnabled(false);
    Camera::AnyAboutToCull.Subscribe(this, &FoliageCamera::OnCameraPreCull);
}

void FoliageCamera::OnDisable() {
    Camera::AnyAboutToCull.Unsubscribe(this, &FoliageCamera::OnCameraPreCull);
    // Otherwise commands recorded before the pause would run after it.
    m_RenderPending = false;
}

// The next scene may have grass and no mask.
void FoliageCamera::OnDestroy() {
    ShaderGlobals::Properties().Set("_FoliageBendTex", Rendering::BlackTexture());
}

void FoliageCamera::OnFirstFrame() {
    // Makes the first movement count from here and not from the initial value of m_CarLastPos.
    if (const Ref<PlayerCar> car = PlayerCar::ActiveInstance())
        m_CarLastPos = car->GetObject().Position();
    ClearRenderTexture(CurrentRenderTexture, k_Upright);
    // The first update swaps the textures and reads this one or the other as its past, so both
    // must start upright.
    ClearRenderTexture(PreviousRenderTexture, k_Upright);
    m_MaskingMaterial.shader = MaskingShader;
    m_MaskPosition = MaskPosition();
    PublishGlobals();
}

void FoliageCamera::ClearRenderTexture(Ref<RenderTexture> texture, const Color& color) {
    if (!texture)
        return;
    CommandBuffer buffer("Clear");
    buffer.SetTarget(texture);
    buffer.ClearTarget(color);
    Rendering::ExecuteBeforeSeen(buffer);
}

void FoliageCamera::PublishGlobals() const {
    PropertyBlock& globals = ShaderGlobals::Properties();
    globals.Set("_FoliageBendTex", Ref<Texture>(CurrentRenderTexture));
    globals.Set("_FoliageCameraPosAndSize", Vec4(m_MaskPosition, MyCamera->orthographicSize));
}

void FoliageCamera::OnFrame() {
    const Ref<PlayerCar> car = PlayerCar::ActiveInstance();
    if (!car || (m_TimeToNextFrame -= Clock::UnscaledFrameTime()) > 0)
        return;
    // Adding keeps the overshoot: at a rate of 20, a timer at -0.01 goes to 0.04 and not to 0.05,
    // so the mean rate holds.
    m_TimeToNextFrame += 1 / RefreshRate;
    // An update that no camera came for has drawn nothing that the next could build on.
    if (m_RenderPending)
        return;
    std::swap(CurrentRenderTexture, PreviousRenderTexture);
    Record(car->GetObject().Position());
    m_RenderPending = true;
}

// It moves by whole texels, or every update would blur the trail a little more.
Vec3 FoliageCamera::MaskPosition() const {
    // The orthographic size is half the height: 16 over 512 rows gives texels of 0.0625, and 10.04
    // is rounded to 10.0625.
    const float texel = 2 * MyCamera->orthographicSize / float(CurrentRenderTexture->Height());
    return glm::round(MyCamera->GetObject().Position() / texel) * texel;
}

void FoliageCamera::Record(const Vec3& carPosition) {
    const Camera& camera = *MyCamera;
    const Quat rotation = camera.GetObject().Rotation();
    const float size = camera.orthographicSize;
    const float halfWidth = size * float(CurrentRenderTexture->Width()) / float(CurrentRenderTexture->Height());
    m_MaskPosition = MaskPosition();
    // Lies just before the far plane, so that it isn't clipped and the custom renderers are in
    // front of it.
    const Mat4 quad =
        ComposeMatrix(m_MaskPosition + rotation * k_Forward * (camera.farClip * 0.99f), rotation, Vec3(2 * size));
    const Vec3 moved = carPosition - std::exchange(m_CarLastPos, carPosition);

    CommandBuffer& buffer = m_QuadCommandBuffer;
    buffer.Clear();
    buffer.SetTarget(CurrentRenderTexture);
    buffer.ClearTarget(camera.background.value_or(k_Upright));
    buffer.SetViewProjection(ViewMatrix(m_MaskPosition, rotation),
                             glm::orthoRH_NO(-halfWidth, halfWidth, -size, size, camera.nearClip, camera.farClip));
    // Leads from a point on this quad to the same world place on the last one. If the camera moved
    // 4 m along a quad 32 m wide, that is a shift of 0.125; the first time it is the identity.
    buffer.SetGlobal("_ToPrevMatrix", glm::inverse(std::exchange(m_PrevMatrix, quad).value_or(quad)) * quad);
    buffer.SetGlobal("_TopDownVelocity", Vec4(moved.x, 0, moved.z, 0));
    buffer.SetGlobal("_PrevPosTex", Ref<Texture>(PreviousRenderTexture));
    buffer.SetGlobal("_MaskImpact", Vec4(1, 0, 0, 0));
    buffer.DrawMesh(&m_QuadMesh, quad, PrevMaskMat);
    buffer.SetGlobal("_MaskImpact", Vec4(0, 1, 0, 0));
    // The car's movement is meant for the quad alone, so it is zeroed before the renderers are
    // drawn over it.
    buffer.SetGlobal("_TopDownVelocity", Vec4(0));
    for (const Ref<MeshRenderer>& renderer : CustomRenderers)
        if (renderer)
            buffer.DrawRenderer(*renderer, &m_MaskingMaterial);
}

void FoliageCamera::OnCameraPreCull(Camera&) {
    // Taking the flag lets only the first camera after an update run the commands; the others find
    // it cleared.
    if (!std::exchange(m_RenderPending, false))
        return;
    Rendering::ExecuteBeforeSeen(m_QuadCommandBuffer);
    PublishGlobals();
}

// The rate is a divisor in OnFrame, and the comparison is written so that a NaN fails too.
void FoliageCamera::Validate(Validation& validation) {
    if (!(MyCamera || Get<Camera>()) || !Shader::Find(MaskingShader) || !CurrentRenderTexture ||
        !PreviousRenderTexture || !(RefreshRate > 0))
        validation.Error("it needs a camera, a masking shader, two textures and a rate above 0");
}

} // namespace game
