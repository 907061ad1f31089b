// The renderer: lets the cameras draw each frame, into the window or onto the recording device, and takes pictures.
#pragma once

#include "engine/core/Event.h"
#include "engine/core/Files.h"
#include "engine/render/Snapshot.h"
#include "engine/render/device/GpuInfo.h"

namespace engine {

class Camera;
class CommandBuffer;
class RecordingDevice;
class RenderTexture;
class Texture;
struct Picture;

class Rendering {
public:
    // The window, if there is to be one, opens before the start and closes after the stop.
    static void Start();
    static void Stop();
    static void DrawFrame();

    // These four really draw, at once, and throw if the machine can't. Headless, the first call makes the device.
    // The first two take the world as it is now, without notices.
    static Snapshot TakeSnapshot();
    static void SavePicture(const Path& pngFile);
    static void Execute(const CommandBuffer& buffer);
    // Waits for the device.
    static Snapshot ReadBack(const RenderTexture& texture);

    // It is played once in each picture, ahead of all cameras, until it is removed or gone.
    static void AddCommandBuffer(Ref<CommandBuffer> buffer);
    static void RemoveCommandBuffer(Ref<CommandBuffer> buffer);

    // At once with a window. Headless, the last Backlog::k_Longest are drawn when somebody looks.
    static void ExecuteBeforeSeen(const CommandBuffer& buffer);
    // For Camera::RenderOnce.
    static void DrawToTarget(const Camera& camera);
    // For the warm-up: with a window it is drawn at once, and the driver compiles what that takes.
    static void Rehearse(const Picture& picture);

    // The share of the screen's width and height at which cameras draw. The interface stays sharp.
    static float RenderScale();
    static void SetRenderScale(float scale);

    // Each picture that is put together, and each that is rehearsed. Handlers end with the run.
    static inline Event<const Picture&> Built, Rehearsed;

    // Transparent, too. White needs none: it is what a shader reads where no texture is set.
    static Ref<Texture> BlackTexture();

    // The device of headless frames.
    static RecordingDevice& Recorder();
    // It can be changed, for a test to stand on another machine.
    static GpuInfo& Gpu();
};

} // namespace engine
