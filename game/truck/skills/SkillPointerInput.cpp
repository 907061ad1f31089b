/*
 * Collects presses of the on-screen buttons until somebody asks for them. Each button keeps the
 * set of sources that hold it and a pending tap, so a press and release between two questions is
 * still seen once.
 */
#include "game/truck/skills/SkillPointerInput.h"

#include <array>
#include <set>
#include <utility>

namespace game {
namespace {

struct Button {
    std::set<const void*> sources;
    bool isTapPending = false; // until somebody has asked

    void Set(const void* source, bool pressed) {
        if (pressed)
            sources.insert(source);
        else
            sources.erase(source);
        // A release leaves a pending tap alone; only asking uses it up.
        isTapPending |= pressed;
    }
    // The exchange stands first so that the tap is cleared even while the button is held. The
    // other way round, a button let go after a long hold would report one more press.
    bool IsPressed() { return std::exchange(isTapPending, false) || !sources.empty(); }
};

// One for each slot, by its number; at() throws for a slot outside 0 to 2.
PerRun<std::array<Button, 3>> s_PressedSources;
PerRun<Button> s_HornPressedSources;
PerRun<bool> s_LightsTogglePending = false;

} // namespace

void SkillPointerInput::SetPressed(SkillSlot slot, const void* source, bool pressed) {
    s_PressedSources.at(static_cast<size_t>(slot)).Set(source, pressed);
}

bool SkillPointerInput::IsPressed(SkillSlot slot) {
    return s_PressedSources.at(static_cast<size_t>(slot)).IsPressed();
}

void SkillPointerInput::SetHornPressed(const void* source, bool pressed) {
    s_HornPressedSources.Set(source, pressed);
}

bool SkillPointerInput::IsHornPressed() {
    return s_HornPressedSources.IsPressed();
}

void SkillPointerInput::RequestLightsToggle() {
    s_LightsTogglePending = true;
}

bool SkillPointerInput::ConsumeLightsToggle() {
    return std::exchange<bool>(s_LightsTogglePending, false);
}

} // namespace game
