/*
 * Maps the two options of the list onto the story mode flag, where index 1 means on.
 */
#include "game/screens/settings/elements/UISettingsStoryModeDropDown.h"

#include "game/session/StoryMode.h"

namespace game {

DESCRIBE(UISettingsStoryModeDropDown) {
    BASE(UISettingsDropDownList);
}

namespace {
constexpr std::string_view k_OptionKeys[] = {"SETTINGS_STORYMODE_STANDARD", "SETTINGS_STORYMODE_STORY"};
} // namespace

std::vector<std::string> UISettingsStoryModeDropDown::Options() {
    return Translated(k_OptionKeys);
}

std::optional<int> UISettingsStoryModeDropDown::OptionInForce() const {
    // The bool becomes the index: false gives 0, true gives 1. The keys above must keep that
    // order.
    return StoryMode::IsEnabled();
}

void UISettingsStoryModeDropDown::PreviewTargetOption(int targetOption) {
    StoryMode::Set(targetOption == 1);
}

} // namespace game
