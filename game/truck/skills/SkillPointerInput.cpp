#include "game/truck/skills/SkillPointerInput.h"

#include <array>
#include <set>
#include <utility>

namespace game {
namespace {

using Sources = std::set<const void*>;

PerRun<std::array<Sources, 3>> s_PressedSources;
PerRun<Sources> s_HornPressedSources;
PerRun<bool> s_LightsTogglePending = false;

void Set(Sources& sources, const void* source, bool pressed) {
    if (pressed)
        sources.insert(source);
    else
        sources.erase(source);
}

} // namespace

void SkillPointerInput::SetPressed(SkillSlot slot, const void* source, bool pressed) {
    Set(s_PressedSources.at(static_cast<size_t>(slot)), source, pressed);
}

bool SkillPointerInput::IsPressed(SkillSlot slot) {
    return !s_PressedSources.at(static_cast<size_t>(slot)).empty();
}

void SkillPointerInput::SetHornPressed(const void* source, bool pressed) {
    Set(s_HornPressedSources, source, pressed);
}

bool SkillPointerInput::IsHornPressed() {
    return !s_HornPressedSources.empty();
}

void SkillPointerInput::RequestLightsToggle() {
    s_LightsTogglePending = true;
}

bool SkillPointerInput::ConsumeLightsToggle() {
    return std::exchange<bool>(s_LightsTogglePending, false);
}

} // namespace game
