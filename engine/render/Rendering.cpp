#include "engine/render/Rendering.h"

#include "engine/platform/Screen.h"
#include "engine/platform/Window.h"
#include "engine/render/Drawable.h"
#include "engine/render/Quality.h"
#include "engine/render/ShaderGlobals.h"
#include "engine/render/camera/Camera.h"
#include "engine/render/device/RecordingDevice.h"
#include "engine/render/device/ViewBuilder.h"
#include "engine/render/gl/GlDevice.h"
#include "engine/render/gl/OffscreenContext.h"
#include "engine/render/lighting/ReflectionProbe.h"

namespace engine {
namespace {

struct RenderState {
    RecordingDevice recorder;
    std::unique_ptr<OffscreenContext> offscreen;
    std::optional<GlDevice> gl; // after the context, so that it goes first
    Picture picture;            // kept from frame to frame for its memory
    std::size_t viewCount = 0;
    std::vector<Ref<Camera>> cameras;
};
std::optional<RenderState> s_State;

GlDevice& Gl() {
    if (!Window::IsOpen() && !s_State->offscreen && !(s_State->offscreen = OffscreenContext::Create()))
        throw std::runtime_error("No picture can be drawn: this machine has no OpenGL ES 3 driver for EGL.");
    return s_State->gl ? *s_State->gl : s_State->gl.emplace();
}

// A list of references, because a camera's notice may switch cameras off.
const std::vector<Ref<Camera>>& CamerasByDepth() {
    auto& cameras = s_State->cameras;
    cameras.clear();
    for (Camera* camera : Camera::AllEnabled())
        cameras.insert(std::ranges::upper_bound(cameras, camera->depth, {}, [](auto other) { return other->depth; }),
                       camera);
    return cameras;
}

void AddView(const Viewpoint& viewpoint, const PixelRect& viewport, bool clearsColor) {
    Picture& picture = s_State->picture;
    if (viewport.width <= 0 || viewport.height <= 0)
        return;
    if (s_State->viewCount == picture.views.size())
        picture.views.emplace_back();
    View& view = picture.views[s_State->viewCount++];
    view.viewport = viewport;
    view.clearsColor = clearsColor;
    ViewBuilder::Build(view, viewpoint, picture.drawValues);
}

void AddViewOf(const Camera& camera) {
    const Vec2 screen(Screen::Width(), Screen::Height());
    const glm::ivec4 pixels = glm::round(camera.viewport * Vec4(screen, screen));
    AddView({.position = camera.GetObject().Position(),
             .rotation = camera.GetObject().Rotation(),
             .viewToClip = camera.ViewToClip(),
             .nearClip = camera.nearClip,
             .farClip = camera.farClip,
             .drawnLayers = camera.cullingMask,
             .volumeLayers = camera.volumeMask},
            {pixels.x, pixels.y, pixels.z, pixels.w}, camera.clearsColor);
}

void AddViewsOf(ReflectionProbe& probe) {
    constexpr int k_Pixels = ReflectionProbe::k_SidePixels;
    for (int side = 0; side < ReflectionProbe::k_Sides; ++side)
        AddView(probe.Side(side), {side * k_Pixels, 0, k_Pixels, k_Pixels}, true);
    probe.MarkRendered();
}

void BeginPicture() {
    Picture& picture = s_State->picture;
    picture.width = Screen::Width();
    picture.height = Screen::Height();
    picture.samples = Quality::Settings().antiAliasing;
    picture.drawValues.clear();
    picture.overlay.Clear();
    s_State->viewCount = 0;
    for (ReflectionProbe* probe : ReflectionProbe::AllEnabled())
        if (probe->IsDue())
            AddViewsOf(*probe);
}

void FinishPicture(Device& device) {
    Picture& picture = s_State->picture;
    picture.views.resize(s_State->viewCount);
    Overlay::Drawing.Raise(picture.overlay);
    device.Render(picture);
}

} // namespace

void Rendering::Start() {
    s_State.emplace();
    if (Window::IsOpen())
        Gl().WarmUp(Quality::Settings().antiAliasing);
}

void Rendering::Stop() {
    s_State.reset();
    ShaderGlobals::Reset();
    Quality::Reset();
}

void Rendering::DrawFrame() {
    Device& device = Window::IsOpen() ? static_cast<Device&>(Gl()) : s_State->recorder;
    const bool draws = device.WantsPictures();
    if (draws)
        BeginPicture();
    for (const Ref<Camera>& camera : CamerasByDepth()) {
        if (!camera || !camera->IsActiveAndEnabled())
            continue;
        Camera& seeing = *camera; // its memory stays until the end of the frame, whatever a handler does
        seeing.GetObject().Notify("OnBeforeCameraRenders", [&](Component& it) { it.OnBeforeCameraRenders(seeing); });
        if (draws)
            AddViewOf(seeing);
        seeing.Guarded("afterRender", [&] { seeing.afterRender.Raise(); });
    }
    Drawable::ReportVisibility();
    if (draws)
        FinishPicture(device);
    if (Window::IsOpen()) {
        Gl().CopyToWindow();
        Window::Present();
    }
}

Snapshot Rendering::TakeSnapshot() {
    GlDevice& device = Gl();
    BeginPicture();
    for (const Ref<Camera>& camera : CamerasByDepth())
        AddViewOf(*camera);
    FinishPicture(device);
    return device.ReadBack();
}

void Rendering::SavePicture(const Path& pngFile) {
    WriteFile(pngFile, TakeSnapshot().ToPng());
}

RecordingDevice& Rendering::Recorder() {
    return s_State->recorder;
}

GpuInfo Rendering::Gpu() {
    return s_State && Window::IsOpen() ? Gl().Info() : GpuInfo{};
}

} // namespace engine
