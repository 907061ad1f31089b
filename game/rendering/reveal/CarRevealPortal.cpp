/*
 * Draws the truck's surroundings with a second camera and lays the result over the picture of the
 * camera on this object. Each late frame Sync fits the second camera's depth range, window and
 * texture to the truck and places the paste mesh; its result goes into m_Valid, without which
 * nothing is drawn. AddTo then queues the shader's passes. The Ask pass reports through m_Hiding
 * whether the paste would show, and OnLateFrame uses that answer to wake the second camera or let
 * it rest.
 */
#include "game/rendering/reveal/CarRevealPortal.h"

#include "engine/physics/RigidBody.h"
#include "engine/platform/Screen.h"
#include "engine/platform/Window.h"
#include "engine/render/Quality.h"
#include "engine/render/Rendering.h"
#include "engine/render/ShaderGlobals.h"
#include "engine/render/camera/Camera.h"
#include "engine/render/device/ViewBuilder.h"
#include "game/performance/cuts/CameraDepthPrimer.h"
#include "game/rendering/foliage/FluffInstanceSet.h"
#include "game/truck/camera/CameraZoom.h"

namespace game {

DESCRIBE(CarRevealPortal) {
    BASE(Drawable);
    FIELD(RevealShader);
    FIELD(Radius);
    FIELD(RevealOpacity);
    FIELD(Tint);
    FIELD(MaskRadius);
    FIELD(EdgeSoftness);
    FIELD(Pattern);
    FIELD(PatternSoftness);
    FIELD(MaskBottomBelowCar);
    FIELD(MaskBottomFade);
    FIELD(ResolutionScale);
    FIELD(MaxTextureSize);
    FIELD(PlaneMargin);
    FIELD(FarDistance);
    FIELD(ClearColor);
    FIELD(LayersForUltra);
    OPERATION(IsValid);
    OPERATION(RefreshSettings);
}

namespace {

constexpr float k_Gap = 0.01f; // metres before the camera's near plane

// Bounds of a square in clip coordinates, from its four projected corners. With a corner beside or
// behind the eye the division by w would give nonsense, so the whole view is returned. A square
// wholly off to one side is clamped to no width, as 1.2 to 1.5 becomes 1 to 1, and Sync then gives
// up.
ViewRegion ProjectSquare(const Mat4& viewProjection, const Vec3& center, const Vec3& axisX, const Vec3& axisY) {
    ViewRegion bounds{Vec2(1e9f), Vec2(-1e9f)};
    for (const Vec3& corner : {-axisX - axisY, axisX - axisY, axisY - axisX, axisX + axisY}) {
        const Vec4 clip = viewProjection * Vec4(center + corner, 1);
        if (clip.w <= k_Gap)
            return {Vec2(-1), Vec2(1)};
        bounds = {glm::min(bounds.min, Vec2(clip) / clip.w), glm::max(bounds.max, Vec2(clip) / clip.w)};
    }
    return {glm::clamp(bounds.min, -1.0f, 1.0f), glm::clamp(bounds.max, -1.0f, 1.0f)};
}

// Replaces only the two terms for depth, so the field of view stays. With near 10 and far 60 they
// are -1.4 and -24: a point 10 away gets (14 - 24) / 10 = -1, and one 60 away gets (84 - 24) / 60
// = 1.
Mat4 WithDepthRange(Mat4 projection, float near, float far) {
    projection[2][2] = -(far + near) / (far - near);
    projection[3][2] = -2 * far * near / (far - near);
    return projection;
}

} // namespace

void CarRevealPortal::OnEnable() {
    Drawable::OnEnable();
    m_Camera = Get<Camera>();
    m_Zoom = Get<CameraZoom>();
    m_Shader = Shader::Find(RevealShader);
    if (!m_Shader) {
        Log::Error("CarRevealPortal: the reveal shader is not assigned.");
        return SetEnabled(false);
    }
    m_Texture.SetName("CarRevealPortal");
    m_PasteMesh.SetName("CarRevealPortal");
    // The camera has to exist before RefreshSettings, which also sets its background.
    CreateRevealCamera();
    RefreshSettings();
}

void CarRevealPortal::OnDisable() {
    Drawable::OnDisable();
    m_Valid = false;
    // The entry goes while m_RevealCamera still refers to a living camera. If the shader wasn't
    // found there may be no camera at all.
    FluffInstanceSet::ExcludedCameras.erase(m_RevealCamera);
    if (m_RevealCamera)
        m_RevealCamera->GetObject().Destroy();
    // A size of zero makes the next Sync size the texture anew at once.
    m_TextureSize = {};
    m_Texture.Resize(1, 1);
}

void CarRevealPortal::CreateRevealCamera() {
    m_RevealCamera = Object::Create("CarRevealPortalCamera", &GetObject())->Add<Camera>();
    m_RevealCamera->SetEnabled(false);
    m_RevealCamera->target = &m_Texture;
    m_RevealCamera->drawsShadows = false;
    // The buffers are attached once and refilled in every frame. The world texture is changed
    // between these two events only, so other cameras keep the usual one.
    m_RevealCamera->AddCommandBuffer(CameraEvent::BeforeOpaque, &m_ShadowOverride);
    m_RevealCamera->AddCommandBuffer(CameraEvent::AfterEverything, &m_ShadowRestore);
    FluffInstanceSet::ExcludedCameras.insert(m_RevealCamera);
}

void CarRevealPortal::RefreshSettings() {
    // At least 0.01, so that the inverse stays finite. The shader computes (inside * (softness +
    // 1) - fray) / softness: with 0.1, a full inside and a full fray of 1, that is 0.1 / 0.1 = 1,
    // so no pattern can make holes in the middle of the disc.
    const float softness = Clamp(PatternSoftness, 0.01f, 1);
    PropertyBlock& values = Properties();
    values.Set("_CarRevealTex", Ref<Texture>(&m_Texture));
    values.Set("_CarRevealOpacity", Clamp01(RevealOpacity));
    values.Set("_CarRevealPattern", Pattern);
    values.Set("_CarRevealPatternParams", Vec4(softness + 1, 1 / softness, bool(Pattern), 0));
    values.Set("_CarRevealEdgeFade", 1 / std::max(EdgeSoftness, 0.01f));
    values.Set("_CarRevealBottomBelowCar", MaskBottomBelowCar);
    values.Set("_CarRevealBottomFade", MaskBottomFade);
    values.Set("_CarRevealTint", Tint);
    // The shader takes an alpha of 0 as the sign that nothing was drawn there, so ClearColor's own
    // alpha is dropped.
    if (m_RevealCamera)
        m_RevealCamera->background = ClearColor.WithAlpha(0);
}

void CarRevealPortal::OnLateFrame() {
    m_Valid = Sync();
    // Without a window nobody asks whether something hides the truck.
    if (m_Hiding.seen || !Window::IsOpen())
        m_HiddenUntil = Clock::UnscaledTime() + LingerTime;
    // A truck last seen hidden at 10 seconds keeps the camera drawing until 10.5, so a short gap
    // between two obstacles doesn't switch it off.
    m_RevealCamera->SetEnabled(m_Valid && Clock::UnscaledTime() <= m_HiddenUntil);
    OverrideWorldTexture();
}

// Clouds go with the other shadows, for as long as the reveal camera draws. A dark scene's texture stays.
void CarRevealPortal::OverrideWorldTexture() {
    m_ShadowOverride.Clear();
    m_ShadowRestore.Clear();
    // If nothing was published, or the alpha marks a dark scene, both buffers stay empty and the
    // camera draws with the globals as they are.
    const auto* texture = ShaderGlobals::Properties().Find<Ref<Texture>>("_WorldTexture");
    const auto* color = ShaderGlobals::Properties().Find<Color>("_WorldTextureColor");
    if (!texture || !color || color->a >= 1)
        return;
    m_ShadowOverride.SetGlobal("_WorldTexture", Ref<Texture>());
    m_ShadowOverride.SetGlobal("_WorldTextureColor", color->WithAlpha(1));
    m_ShadowRestore.SetGlobal("_WorldTexture", *texture);
    m_ShadowRestore.SetGlobal("_WorldTextureColor", *color);
}

// Returns false when there is nothing to show. The values of an earlier frame may then remain, but
// m_Valid keeps them from being used.
bool CarRevealPortal::Sync() {
    if (!m_Zoom || !m_Zoom->targetRigidbody || !m_Camera || !m_Camera->IsEnabled() || m_Camera->orthographic ||
        MaskRadius <= 0 || RevealOpacity <= 0)
        return false;
    const Object &eye = GetObject(), &car = m_Zoom->targetRigidbody->GetObject();
    const float depth = Dot(car.Position() - eye.Position(), eye.Forward()), radius = std::max(Radius, 0.0f);
    const float near = depth - radius - PlaneMargin;
    // With the truck 30 metres ahead, a Radius of 5 and no margin, the slab begins at 25. It must
    // begin beyond the camera's near plane, and so must the truck's sphere, which a negative
    // PlaneMargin would leave in front of the slab.
    if (std::min(near, depth - radius) <= m_Camera->nearClip + k_Gap || near >= m_Camera->farClip / 2)
        return false;
    // In that example the slab ends at 80. It is at least a metre deep unless the camera's far
    // plane cuts it, and the test above keeps that plane beyond near.
    const float far = std::min(m_Camera->farClip, std::max(depth + FarDistance, near + 1));

    const Mat4 projection = m_Camera->ViewToClip();
    const auto [min, max] = ProjectSquare(projection * m_Camera->WorldToView(), car.Position(),
                                          eye.Right() * MaskRadius, eye.Up() * MaskRadius);
    if (!(min.x < max.x && min.y < max.y))
        return false;

    // The region begins on a whole pixel, so that what is pasted is as sharp as what lies around it.
    const Vec2 share(m_Camera->viewport.z, m_Camera->viewport.w);
    const Vec2 pixels =
        glm::max(glm::round(Vec2(Screen::Width(), Screen::Height()) * Rendering::RenderScale() * share), 1.0f);
    // The view is 2 wide in clip coordinates, hence the half: a span of 0.5 on 1920 pixels needs
    // 480, and 4 more are spare for the rounding of the corner.
    const Vec2 size = (max - min) * 0.5f * pixels + 4.0f;
    const float scale = Clamp(ResolutionScale, 0.1f, 1);
    UpdateTextureSize(size * scale);
    m_Texture.Reshape({m_TextureSize.x, m_TextureSize.y, std::max(Quality::Settings().antiAliasing, 1)});
    // The texture grows in steps, so the region is widened to fill it: 484 pixels at full scale
    // give 512 for both. Where MaxTextureSize holds the texture back, the region keeps its size
    // and is drawn more coarsely.
    const Vec2 region = glm::max(size, Vec2(m_TextureSize) / scale);
    // The middle of the square as a share of the view, in pixels, less half the region. A span
    // from 0 to 0.5 has its middle at 0.625 * 1920 = 1200, so the corner is at 944.
    const Vec2 corner = glm::roundEven((0.25f * (min + max) + 0.5f) * pixels - 0.5f * region);

    Camera& reveal = *m_RevealCamera;
    reveal.fieldOfView = m_Camera->fieldOfView;
    reveal.nearClip = near;
    reveal.farClip = far;
    // The region goes back from pixels to clip coordinates, and the crop spreads it over the whole
    // texture.
    reveal.projection = ViewRegion{2.0f * corner / pixels - 1.0f, 2.0f * (corner + region) / pixels - 1.0f}.Crop() *
                        WithDepthRange(projection, near, far);
    // It has to draw before the main camera, which reads the texture in the same frame.
    reveal.depth = m_Camera->depth - 1;
    reveal.volumeMask = m_Camera->volumeMask;
    reveal.cullingMask = {m_Camera->cullingMask.bits &
                          ~(Quality::Level() < UltraQualityLevel ? LayersForUltra.bits : 0)};

    EnsurePasteMesh(radius, MaskRadius);
    PlacePaste(car);
    // Takes a share of the view to a share of the texture. In the example pixel 944 gives 0 and
    // pixel 1456 gives 1.
    Properties().Set("_CarRevealRect", Vec4(pixels / region, -corner / region));
    return true;
}

// It grows at once and shrinks late, so that the texture isn't made anew in every frame.
void CarRevealPortal::UpdateTextureSize(const Vec2& needed) {
    const int most = std::max(MaxTextureSize, TextureSizeStep);
    const glm::ivec2 wanted =
        glm::clamp(glm::ivec2(glm::ceil(needed / float(TextureSizeStep))) * TextureSizeStep, TextureSizeStep, most);
    // A lowered MaxTextureSize counts at once, without the delay for shrinking.
    m_TextureSize = glm::min(m_TextureSize, most);
    if (m_TextureSize.x < wanted.x || m_TextureSize.y < wanted.y) {
        // Each axis keeps the larger value: 128 by 256 with 192 by 128 wanted becomes 192 by 256.
        m_TextureSize = glm::max(m_TextureSize, wanted);
    } else if (m_TextureSize != wanted) {
        // Returning here skips the reset below, so the time adds up over frames. A frame that
        // needs the present size or more starts it again.
        if ((m_ShrinkTime += Clock::UnscaledFrameTime()) < ShrinkDelay)
            return;
        m_TextureSize = wanted;
    }
    m_ShrinkTime = 0;
}

// The near half of the truck's sphere, in a flat square.
void CarRevealPortal::EnsurePasteMesh(float radius, float maskRadius) {
    if (radius == m_PasteMeshRadius && maskRadius == m_PasteMeshMaskRadius)
        return;
    m_PasteMeshRadius = radius;
    m_PasteMeshMaskRadius = maskRadius;
    constexpr uint32_t k_Side = PasteMeshSegments + 1;
    m_PasteMesh.Clear();
    for (uint32_t index = 0; index < k_Side * k_Side; ++index) {
        // Thirteen vertices a side run from -1 to 1. With a MaskRadius of 4 the square reaches 4.4
        // each way, so its border lies outside the disc.
        const Vec2 at =
            (Vec2(index % k_Side, index / k_Side) * (2.0f / PasteMeshSegments) - 1.0f) * maskRadius * PasteMeshMargin;
        // The bulge goes to -z, which PlacePaste turns towards the camera. With a radius of 5, a
        // vertex 3 from the middle comes 4 nearer; outside the sphere the root is held at 0.
        m_PasteMesh.AddVertex(Vec3(at, -std::sqrt(std::max(radius * radius - glm::dot(at, at), 0.0f))), -k_Forward, {});
    }
    for (uint32_t index = 0; index < k_Side * PasteMeshSegments; ++index)
        if (index % k_Side < PasteMeshSegments) {
            m_PasteMesh.AddTriangle(index, index + k_Side, index + k_Side + 1);
            m_PasteMesh.AddTriangle(index, index + k_Side + 1, index + 1);
        }
}

void CarRevealPortal::PlacePaste(const Object& car) {
    const Object& eye = GetObject();
    m_PasteMatrix = ComposeMatrix(car.Position(), LookRotation(car.Position() - eye.Position(), eye.Up()));
    PropertyBlock& values = Properties();
    values.Set("_CarRevealCarPosition", Vec4(car.Position(), 0));
    // A truck tipped by more than 60 degrees uses the world's upright, so the fade at the bottom
    // doesn't turn over with it.
    values.Set("_CarRevealCarUp", Vec4(car.Up().y >= MinCarUpY ? car.Up() : k_Up, 0));
    // Divided by the radius, so that the shader's dot product is 1 at the rim.
    values.Set("_CarRevealMaskRight", Vec4(eye.Right() / MaskRadius, 0));
    values.Set("_CarRevealMaskUp", Vec4(eye.Up() / MaskRadius, 0));
}

Bounds CarRevealPortal::WorldBounds() const {
    return m_Valid ? m_PasteMesh.LocalBounds().Transformed(m_PasteMatrix) : Bounds{};
}

void CarRevealPortal::AddTo(ViewBuilder& view) {
    // The reveal camera is turned away here too, or the paste would be drawn into the texture it
    // reads.
    if (!m_Valid || !m_Camera || view.From().camera.Get() != m_Camera.Get())
        return;
    const auto draw = [&](std::string_view passName, int queue, Ref<Sighting> sighting = {}) {
        if (const ShaderPass* pass = m_Shader->FindPass(passName))
            view.Add(*pass, Properties(), m_PasteMatrix, WorldBounds(), m_PasteMesh, 1, queue, sighting);
    };
    // Asked even while the reveal camera rests, since nothing else could wake it, and before Mark
    // changes the depth.
    if (Window::IsOpen())
        draw("Ask", PasteRenderQueue - 1, &m_Hiding);
    if (!m_RevealCamera->IsEnabled())
        return;
    // Without depth laid down beforehand one pass is enough. With it, Mark claims the pixels first
    // and Repaste colours them later in the queue.
    if (!CameraDepthPrimer::IsPrimed(m_Camera))
        return draw("Paste", PasteRenderQueue);
    draw("Mark", PasteRenderQueue);
    draw("Repaste", RepasteRenderQueue);
}

} // namespace game
