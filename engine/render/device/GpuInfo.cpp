/*
 * Tells a software rasteriser by looking for one of a few known marks in the device's name.
 */
#include "engine/render/device/GpuInfo.h"

#include "engine/core/Text.h"

namespace engine {

bool GpuInfo::IsSoftware() const {
    constexpr std::string_view k_Marks[] = {"llvmpipe", "softpipe", "SwiftShader", "Software", "Basic Render"};
    return std::ranges::any_of(k_Marks, [this](std::string_view mark) { return Contains(name, mark); });
}

} // namespace engine
