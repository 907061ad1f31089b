// What draws the pictures, in the driver's words.
#pragma once

#include <string>

namespace engine {

struct GpuInfo {
    std::string name = "Recording device", vendor = "none", api = "none", version = "none";
    int memoryMegabytes = 0; // 0 where the driver doesn't tell
    std::string threading = "SingleThreaded";

    // Whether its name says that the processor draws.
    bool IsSoftware() const;
    bool HasScalableBuffers() const { return api == "Vulkan"; }
};

} // namespace engine
