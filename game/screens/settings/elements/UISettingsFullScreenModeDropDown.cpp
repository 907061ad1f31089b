/*
 * Stores the window mode as the position of its option, with no table between them, and reads it
 * back the same way.
 */
#include "game/screens/settings/elements/UISettingsFullScreenModeDropDown.h"

#include "game/foundation/settings/GameSetup.h"

namespace game {

DESCRIBE(UISettingsFullScreenModeDropDown) {
    BASE(UISettingsDropDownList);
}

namespace {
// These positions are the stored numbers: 0, 1 and 2. Moving a key would change the meaning of
// settings already saved.
constexpr std::string_view k_OptionKeys[] = {"SETTINGS_DISPLAY_FULLSCREEN", "SETTINGS_DISPLAY_FULLSCREEN_WINDOWED",
                                             "SETTINGS_DISPLAY_WINDOWED"};
} // namespace

std::vector<std::string> UISettingsFullScreenModeDropDown::Options() {
    return Translated(k_OptionKeys);
}

std::optional<int> UISettingsFullScreenModeDropDown::OptionInForce() const {
    const Core::GameSetupData* setup = Core::GameSetup::Setup();
    // Without a setup the list keeps the option it shows.
    return setup ? std::optional(setup->FullScreenMode) : std::nullopt;
}

void UISettingsFullScreenModeDropDown::PreviewTargetOption(int targetOption) {
    Core::GameSetup::SetFullScreenMode(targetOption);
}

} // namespace game
