/*
 * Detects a PC processor, and at startup uses the answer to choose the graphics tier before
 * logging the machine, graphics and screen details.
 */
#include "game/foundation/startup/BuildMode.h"

#include "engine/platform/Platform.h"
#include "engine/platform/Screen.h"
#include "engine/render/Quality.h"
#include "engine/render/Rendering.h"

namespace game {

STARTUP_HOOK(Registration, BuildMode::OnStartup);

bool BuildMode::IsAndroidOnPC() {
    const auto hasPcProcessor = [] {
        const std::string name = Platform::Machine().processorName;
        return Contains(name, "Intel") || Contains(name, "AMD");
    };
    // The optional tells "not asked yet" from a stored false, so a negative answer is remembered
    // too. The processor's name is read only if the x86 check fails.
    if (!s_IsAndroidOnPC)
        s_IsAndroidOnPC = Platform::IsX86() || hasPcProcessor();
    return *s_IsAndroidOnPC;
}

void BuildMode::OnStartup() {
    // On other machines the tier is left as it was. Setting it first makes the log line report the
    // new tier.
    if (IsAndroidOnPC()) {
        Quality::SetTier(GraphicsTier::High);
        Log::Info("BuildMode: Android on PC, graphics tier {0}", Quality::TierName());
    }
    const MachineReport machine = Platform::Machine();
    const GpuInfo gpu = Rendering::Gpu();
    const DisplayMode screen = Screen::CurrentMode();
    Log::Info("BuildMode: version {}, device {}, OS {}, CPU {} x{} {} MHz, RAM {} MB, GPU {} ({}, {}, {}, {} MB, "
              "threading {}), screen {}x{} @ {:F1} Hz",
              Platform::Version(), machine.deviceModel, machine.operatingSystem, machine.processorName,
              machine.processorCount, machine.processorMegahertz, machine.memoryMegabytes, gpu.name, gpu.vendor,
              gpu.api, gpu.version, gpu.memoryMegabytes, gpu.threading, screen.width, screen.height,
              screen.refreshRate.Hz());
}

} // namespace game
