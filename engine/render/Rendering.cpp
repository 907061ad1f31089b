/*
 * Puts pictures together from command buffers, due reflection probes and cameras, in that order,
 * and passes them to the OpenGL device or, without a window, to the recorder. The state lives in
 * one Renderer that Start creates and Stop destroys; apart from Gpu, the functions that use it
 * need it to exist. Work that can wait is kept in a backlog and a list of owed textures, and Gl
 * draws both before it returns the device, so whatever its caller draws comes after them.
 */
#include "engine/render/Rendering.h"

#include "engine/platform/Window.h"
#include "engine/render/Drawable.h"
#include "engine/render/Quality.h"
#include "engine/render/ShaderGlobals.h"
#include "engine/render/camera/Camera.h"
#include "engine/render/device/Backlog.h"
#include "engine/render/device/PictureBuilder.h"
#include "engine/render/device/RecordingDevice.h"
#include "engine/render/effects/CameraBlur.h"
#include "engine/render/effects/CommandBuffer.h"
#include "engine/render/gl/GlDevice.h"
#include "engine/render/gl/OffscreenContext.h"
#include "engine/render/lighting/ReflectionProbe.h"

namespace engine {
namespace {

// What a texture is to show, put together while no device drew. It is drawn when somebody looks.
struct OwedPicture {
    // Once this is null, Gl skips the entry and Owe may reuse it.
    Ref<Texture> texture;
    Picture picture;
};

struct Renderer {
    RecordingDevice recorder;
    std::unique_ptr<OffscreenContext> offscreen;
    std::optional<GlDevice> gl; // after the context, so that it goes first
    GpuInfo gpu;
    Texture black{1, 1, TextureFormat::Rgba};
    float renderScale = 1;

    // A camera's notice may draw something aside while the frame's picture is put together.
    PictureBuilder builder, asideBuilder;
    Picture picture, aside; // kept from frame to frame for their memory
    Backlog backlog;
    std::vector<OwedPicture> owed;
    std::vector<Ref<Camera>> cameras;
    std::vector<Ref<CommandBuffer>> buffers;
};
std::optional<Renderer> s_Renderer;

// With all that is owed drawn.
GlDevice& Gl() {
    Renderer& renderer = *s_Renderer;
    Window::TakeContext();
    // Headless, the context is created on first use and then kept. It has to exist before the
    // GlDevice below is constructed.
    if (!Window::IsOpen() && !renderer.offscreen && !(renderer.offscreen = OffscreenContext::Create()))
        throw std::runtime_error("No picture can be drawn: this machine has no OpenGL ES 3 driver for EGL.");
    GlDevice& device = renderer.gl ? *renderer.gl : renderer.gl.emplace();
    renderer.backlog.Drain([&](const Picture& picture) { device.Render(picture); });
    for (const OwedPicture& owed : renderer.owed)
        if (owed.texture)
            device.Render(owed.picture);
    renderer.owed.clear();
    return device;
}

// A list of references, because a camera's notice may switch cameras off.
const std::vector<Ref<Camera>>& CamerasByDepth() {
    auto& cameras = s_Renderer->cameras;
    cameras.clear();
    for (Camera* camera : Camera::AllEnabled())
        cameras.insert(std::ranges::upper_bound(cameras, camera->depth, {}, [](auto other) { return other->depth; }),
                       camera);
    return cameras;
}

void BeginPicture(bool isDrawn, bool isFrame) {
    s_Renderer->builder.Begin(s_Renderer->picture, s_Renderer->renderScale, isDrawn && isFrame);
    for (const Ref<CommandBuffer>& buffer : s_Renderer->buffers)
        if (buffer)
            s_Renderer->builder.Add(*buffer);
    for (ReflectionProbe* probe : ReflectionProbe::AllEnabled())
        if (probe->IsDue()) {
            // The recorder draws nothing, so a headless frame adds a due probe without marking it
            // as rendered.
            s_Renderer->builder.Add(*probe);
            if (isDrawn)
                probe->MarkRendered();
        }
}

Picture& FinishPicture() {
    s_Renderer->builder.Finish();
    // Raised after Finish, so that handlers receive the completed picture.
    Rendering::Built.Raise(s_Renderer->picture);
    return s_Renderer->picture;
}

void AgeTargets() {
    s_Renderer->builder.AgeTargets();
    s_Renderer->asideBuilder.AgeTargets();
}

// A later picture for the same texture takes the place of an earlier one.
void Owe(const Camera& camera, Ref<Texture> texture) {
    auto& owed = s_Renderer->owed;
    auto entry = std::ranges::find_if(owed, [&](const OwedPicture& it) { return it.texture == texture; });
    // Without an entry for this texture, one whose texture is gone is taken over before the list
    // grows, which also reuses its picture's memory.
    if (entry == owed.end())
        entry = std::ranges::find_if(owed, [](const OwedPicture& it) { return !it.texture; });
    OwedPicture& picture = entry == owed.end() ? owed.emplace_back() : *entry;
    picture.texture = texture;
    s_Renderer->asideBuilder.Begin(picture.picture);
    s_Renderer->asideBuilder.Add(camera);
    Rendering::Built.Raise(picture.picture);
}

} // namespace

void Rendering::Start() {
    s_Renderer.emplace();
    // Asking for the info already creates the device. Headless, that waits until something must
    // really be drawn, and the default info stays.
    if (Window::IsOpen())
        s_Renderer->gpu = Gl().Info();
    if (s_Renderer->gpu.IsSoftware())
        Quality::SetLevel(0); // until the game says otherwise
}

void Rendering::Stop() {
    // The device is destroyed with the renderer, and OpenGL objects can only be released while
    // their context is current.
    Window::TakeContext();
    s_Renderer.reset();
    Built.Clear();
    Rehearsed.Clear();
    Camera::AnyAboutToCull.Clear();
    Camera::AnyRendered.Clear();
    ShaderGlobals::Reset();
    Quality::Reset();
}

void Rendering::DrawFrame() {
    // With neither a window nor a recording no picture is built, but the cameras still go through
    // all their notices.
    const bool hasWindow = Window::IsOpen(), builds = hasWindow || s_Renderer->recorder.IsRecording();
    if (builds)
        BeginPicture(hasWindow, true);
    for (const Ref<Camera>& camera : CamerasByDepth()) {
        // Checked at each turn, because a handler for an earlier camera may have destroyed or
        // disabled this one since the list was made.
        if (!camera || !camera->IsActiveAndEnabled())
            continue;
        Camera& seeing = *camera; // its memory stays until the end of the frame, whatever a handler does
        // These notices come before the camera is added, so that what their handlers change still
        // shows in this picture.
        seeing.Guarded("AnyAboutToCull", [&] { Camera::AnyAboutToCull.Raise(seeing); });
        seeing.GetObject().Notify("OnBeforeCameraRenders", [&](Component& it) { it.OnBeforeCameraRenders(seeing); });
        Drawable::AnnounceRendering(seeing);
        if (builds)
            s_Renderer->builder.Add(seeing);
        // Headless, the blur's image is only owed: it is put together now and drawn if Gl is
        // called later.
        if (CameraBlur* blur = hasWindow ? nullptr : CameraBlur::WorkingOn(seeing))
            Owe(seeing, blur->Image());
        seeing.Guarded("afterRender", [&] { seeing.afterRender.Raise(); });
        seeing.Guarded("AnyRendered", [&] { Camera::AnyRendered.Raise(seeing); });
    }
    Drawable::ReportVisibility();
    if (hasWindow) {
        const Picture& picture = FinishPicture();
        Gl().Begin(picture);
        AgeTargets();
        // The call to Gl above has filled the optional device, so the callback can rely on it.
        Window::Present([] { s_Renderer->gl->Finish(); }, s_Renderer->gpu.IsSoftware());
    } else if (builds) {
        s_Renderer->recorder.Render(FinishPicture());
    }
}

Snapshot Rendering::TakeSnapshot() {
    BeginPicture(true, false);
    for (const Ref<Camera>& camera : CamerasByDepth())
        s_Renderer->builder.Add(*camera);
    const Picture& picture = FinishPicture();
    // Takes the picture's size, with a single sample and no depth, as it only receives colours to
    // be read back.
    const RenderTexture output({picture.width, picture.height, 1, k_ColorFormat, TargetFormat::None});
    Gl().Render(picture, &output);
    AgeTargets();
    return ReadBack(output);
}

void Rendering::SavePicture(const Path& pngFile) {
    WriteFile(pngFile, TakeSnapshot().ToPng());
}

void Rendering::Execute(const CommandBuffer& buffer) {
    // The aside builder leaves the frame's own picture untouched, so a camera's handler may call
    // this while that one is half built.
    s_Renderer->asideBuilder.Begin(s_Renderer->aside);
    s_Renderer->asideBuilder.Add(buffer);
    Gl().Render(s_Renderer->aside);
}

Snapshot Rendering::ReadBack(const RenderTexture& texture) {
    return Gl().ReadBack(texture);
}

void Rendering::AddCommandBuffer(Ref<CommandBuffer> buffer) {
    s_Renderer->buffers.push_back(buffer);
}

void Rendering::RemoveCommandBuffer(Ref<CommandBuffer> buffer) {
    std::erase(s_Renderer->buffers, buffer);
}

void Rendering::ExecuteBeforeSeen(const CommandBuffer& buffer) {
    s_Renderer->asideBuilder.Begin(s_Renderer->aside);
    s_Renderer->asideBuilder.Add(buffer);
    // Only stored here; the next call of Gl draws it, ahead of any owed textures.
    s_Renderer->backlog.Add(s_Renderer->aside);
}

void Rendering::DrawToTarget(const Camera& camera) {
    // It must be owed first: with a window, the call of Gl then draws it along with everything
    // else that waits.
    Owe(camera, camera.target);
    if (Window::IsOpen())
        Gl();
}

void Rendering::Rehearse(const Picture& picture) {
    // Handlers hear of it headless too, where nothing is drawn.
    Rehearsed.Raise(picture);
    if (Window::IsOpen())
        Gl().Render(picture);
}

float Rendering::RenderScale() {
    return s_Renderer->renderScale;
}

void Rendering::SetRenderScale(float scale) {
    constexpr float k_SmallestScale = 0.05f;
    // A scale of 0 becomes 0.05, so the picture can't shrink to nothing, and 2 becomes 1.
    s_Renderer->renderScale = Clamp(scale, k_SmallestScale, 1);
}

Ref<Texture> Rendering::BlackTexture() {
    return &s_Renderer->black;
}

RecordingDevice& Rendering::Recorder() {
    return s_Renderer->recorder;
}

GpuInfo& Rendering::Gpu() {
    // Handed out while no renderer exists. What is written to it isn't carried over into the one
    // that Start creates.
    static GpuInfo s_None;
    return s_Renderer ? s_Renderer->gpu : s_None;
}

} // namespace engine
