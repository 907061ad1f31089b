// The renderer: lets the cameras draw each frame, into the window or onto the recording device, and takes pictures.
#pragma once

#include "engine/core/Files.h"
#include "engine/render/Snapshot.h"
#include "engine/render/device/GpuInfo.h"

namespace engine {

class RecordingDevice;

class Rendering {
public:
    // The window, if there is to be one, opens before the start and closes after the stop.
    static void Start();
    static void Stop();
    static void DrawFrame();

    // Both draw the world as it is now, without notices, and throw if the machine can't draw or the file can't be
    // written. Headless, the first call makes the device that draws.
    static Snapshot TakeSnapshot();
    static void SavePicture(const Path& pngFile);

    // The device of headless frames.
    static RecordingDevice& Recorder();
    static GpuInfo Gpu();
};

} // namespace engine
