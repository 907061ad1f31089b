/*
 * Takes a property's name and number and hands the number to render scaling or to the shader
 * warm-up; other names are ignored.
 */
#include "game/devtools/AbTestSwitches.h"

#include "engine/platform/Screen.h"
#include "game/performance/warmup/ShaderWarmupController.h"

namespace game {

namespace {

constexpr int k_LeastPercent = 25, k_ShortestSide = 64;

PerRun<std::optional<DisplayMode>> s_Native; // as it was before the first change

} // namespace

void AbTestSwitches::OnAdbValue(std::string_view name, int value) {
    if (name == RenderScaleProperty)
        ApplyRenderScale(value);
    else if (name == PsoModeProperty)
        Core::ShaderWarmupController::SetPsoMode(value);
}

void AbTestSwitches::ApplyRenderScale(int percent) {
    // Kept from the first call on, so that 50 percent given twice is still half of the original
    // and not a quarter.
    if (!s_Native)
        s_Native = Screen::CurrentMode();
    // 10 percent becomes 25, which makes 270 of 1080.
    percent = percent < 1 ? 100 : std::clamp(percent, k_LeastPercent, 100);
    const auto scaled = [&](int side) { return std::max(RoundToInt(float(side * percent) / 100), k_ShortestSide); };
    const int width = scaled(s_Native->width), height = scaled(s_Native->height);
    Screen::SetSize(width, height);
    Log::Info("[ADB] render resolution {}x{} ({}% of {}x{})", width, height, percent, s_Native->width,
              s_Native->height);
}

} // namespace game
