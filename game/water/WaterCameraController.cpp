/*
 * Draws what the water mirrors: in each late frame a second camera takes the mimicked camera's
 * pose, reflected about the water level, with a projection cut off at the water's plane. The
 * manager adds and removes surfaces as they come into view and leave it; their list switches the
 * camera, gives it its windows and may set the level. The order in OnLateFrame matters: the pose
 * needs the level, the projection needs the pose, and the windows need both.
 */
#include "game/water/WaterCameraController.h"

#include "engine/core/Lists.h"
#include "engine/platform/Screen.h"
#include "engine/render/Material.h"
#include "engine/render/Quality.h"
#include "engine/render/RenderTexture.h"
#include "engine/render/ShaderGlobals.h"
#include "engine/render/camera/Camera.h"
#include "game/water/WaterRenderingManager.h"
#include "game/water/WaterSurfaceController.h"

#include <glm/gtc/matrix_transform.hpp>

namespace game {

DESCRIBE(WaterCameraController) {
    BASE(Component);
    FIELD(MyCamera);
    FIELD(CameraToMimic);
    FIELD(FinalRenderTex);
    FIELD(SurfaceMaterial);
    FIELD(TakesLevelOfSurfaces);
    FIELD(DisableShadows);
    FIELD(WaterLevel);
    FIELD(ShowPreviewInEditor);
    FIELD(ResolutionScale);
    FIELD(LowResolutionScale);
    OPERATION(RenderedSurfaces);
}

namespace {

// Makes a plane of view space the near plane. The far plane tilts, and still passes through the view's farthest corner.
Mat4 Oblique(const Mat4& projection, const Vec4& plane) {
    // In view space the eye is the origin, so plane.w is its signed distance from the plane. It is
    // negative while the mirrored eye lies below the water; when the mimicked camera dips under,
    // the ordinary projection stays.
    if (plane.w >= 0) // the eye isn't behind it
        return projection;
    const Vec4 corner = glm::inverse(projection) * Vec4(glm::sign(Vec2(plane)), 1, 1);
    Mat4 rows = glm::transpose(projection);
    // The near plane lies where the depth row plus the w row gives zero, and that sum is now the
    // scaled plane. The corner has a w of 1, so the scale gives it a depth of 2 - 1 = 1, which is
    // on the far plane.
    rows[2] = plane * (2 / glm::dot(plane, corner)) - rows[3];
    return glm::transpose(rows);
}

} // namespace

Ref<RenderTexture> WaterCameraController::TargetTexture() const {
    return MyCamera ? MyCamera->target : nullptr;
}

void WaterCameraController::OnCreate() {
    m_RenderedSurfaces.reserve(64);
    if (!MyCamera)
        return;
    MyCamera->windows.reserve(m_RenderedSurfaces.capacity());
    MyCamera->afterRender.Subscribe(this, &WaterCameraController::OnCameraRendered);
    if (FinalRenderTex) {
        m_FinalCopy.Copy(MyCamera->target, FinalRenderTex);
        MyCamera->AddCommandBuffer(CameraEvent::AfterEverything, &m_FinalCopy);
    }
}

void WaterCameraController::OnEnable() {
    // Enabling again leaves no second entry, as the manager first drops the one for this texture.
    if (const Ref<WaterRenderingManager> manager = WaterRenderingManager::ActiveInstance())
        manager->RegisterWaterCamera(*this);
}

void WaterCameraController::OnFirstFrame() {
    // Without a manager no surface gets reported here, so the camera stays on. With one, surfaces
    // that were reported before the first frame count already.
    if (MyCamera)
        MyCamera->SetEnabled(!WaterRenderingManager::ActiveInstance() || !m_RenderedSurfaces.empty());
}

void WaterCameraController::OnDestroy() {
    if (const Ref<WaterRenderingManager> manager = WaterRenderingManager::ActiveInstance())
        manager->UnregisterWaterCamera(*this);
}

void WaterCameraController::AddRenderedSurface(WaterSurfaceController& surface) {
    AddOnce(m_RenderedSurfaces, &surface);
    SwitchCamera();
}

void WaterCameraController::RemoveRenderedSurface(WaterSurfaceController& surface) {
    std::erase(m_RenderedSurfaces, Ref<WaterSurfaceController>(&surface));
    SwitchCamera();
}

void WaterCameraController::SwitchCamera() {
    // Entries that have become null must not keep the camera on.
    std::erase(m_RenderedSurfaces, nullptr);
    if (MyCamera)
        MyCamera->SetEnabled(!m_RenderedSurfaces.empty());
}

void WaterCameraController::OnLateFrame() {
    if (!MyCamera || !CameraToMimic)
        return;
    if (TakesLevelOfSurfaces && !m_RenderedSurfaces.empty() && m_RenderedSurfaces.front())
        WaterLevel = m_RenderedSurfaces.front()->Level();
    Camera& camera = *MyCamera;
    const Vec3 eye = CameraToMimic->GetObject().Position(), angles = CameraToMimic->GetObject().Euler();
    // With the water at 10 and the eye at 14, the mirrored eye is at 6. A pitch of 20 becomes -20
    // and a roll of 5 becomes -5, while the yaw stays.
    camera.GetObject().SetPose({eye.x, 2 * WaterLevel - eye.y, eye.z}, FromEuler(-angles.x, angles.y, -angles.z));
    camera.fieldOfView = CameraToMimic->fieldOfView;
    camera.drawsShadows = !DisableShadows;

    const Mat4 worldToView = camera.WorldToView();
    camera.projection = Oblique(glm::perspectiveRH_NO(camera.fieldOfView * k_DegreesToRadians, CameraToMimic->Aspect(),
                                                      camera.nearClip, camera.farClip),
                                glm::transpose(glm::inverse(worldToView)) * Vec4(0, 1, 0, -WaterLevel));
    // Oblique changes the depth row alone, so a place keeps its x and y in the picture and the
    // material can look it up with this matrix.
    const Mat4 worldToMirror = *camera.projection * worldToView;
    if (SurfaceMaterial)
        SurfaceMaterial->properties.Set("_WorldToMirror", worldToMirror);
    FindWindows();
    FitTarget();
}

// The picture is looked at only through the surfaces, from the mirrored eye below them.
void WaterCameraController::FindWindows() {
    constexpr float k_Margin = 2;        // metres; for swell and for what comes into view
    constexpr float k_Clearance = 0.01f; // metres; leaves out the water itself
    constexpr float k_LeastDepth = 0.1f; // metres
    std::vector<Frustum>& windows = MyCamera->windows;
    windows.clear();
    const Vec3 eye = MyCamera->GetObject().Position();
    const float nearest = WaterLevel - eye.y + k_Clearance;
    for (const Ref<WaterSurfaceController>& surface : m_RenderedSurfaces) {
        const Bounds bounds = surface ? surface->WorldBounds() : Bounds{};
        if (bounds.IsEmpty())
            continue;
        const Vec3 low = bounds.min - k_Margin - eye, high = bounds.max + k_Margin - eye;
        const float depth = bounds.max.y - eye.y;
        // Drops the windows of earlier surfaces too. The mapping below scales by this depth, which
        // is of no use near zero or with the surface under the eye.
        if (depth < k_LeastDepth)
            return windows.clear();
        // Where a ray from the eye passes the surface.
        const Mat4 ontoSurface(depth, 0, 0, 0, 0, 0, 1, 1, 0, depth, 0, 0, 0, 0, -2 * nearest, 0);
        // Dividing by w, the height above the eye, leaves x * depth / height: with the surface 3
        // above the eye, a point 6 above it and 4 across lands at 2. Depth is 1 - 2 * nearest /
        // height, so the view begins at nearest and has no far end.
        windows.emplace_back(ViewRegion{{low.x, low.z}, {high.x, high.z}}.Crop() * ontoSurface *
                             ComposeMatrix(-eye, {}));
    }
}

// With the level's samples, the shaders that are warm for the screen serve here too.
void WaterCameraController::FitTarget() {
    constexpr int k_LowestSharpLevel = 2;
    const bool isSharp = Quality::Level() >= k_LowestSharpLevel;
    // At the default scales a screen of 1920 x 1080 gives 960 x 540 from level 2 on, and 768 x 432
    // below.
    const float scale = isSharp ? ResolutionScale : LowResolutionScale;
    MyCamera->drawsThin = isSharp;
    if (const Ref<RenderTexture> target = MyCamera->target)
        target->Reshape({RoundToInt(float(Screen::Width()) * scale), RoundToInt(float(Screen::Height()) * scale),
                         Quality::Settings().antiAliasing});
}

void WaterCameraController::OnBeforeCameraRenders(Camera&) {
    // The keyword is global, so OnCameraRendered must clear it, or it would still be on for the
    // cameras that draw next.
    ShaderGlobals::SetKeyword(ReflectionKeyword, true);
}

void WaterCameraController::OnCameraRendered() {
    ShaderGlobals::SetKeyword(ReflectionKeyword, false);
}

} // namespace game
