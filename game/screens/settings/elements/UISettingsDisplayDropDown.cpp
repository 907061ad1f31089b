/*
 * Treats an option's position as the index of a display, both when reading the setup and when
 * choosing.
 */
#include "game/screens/settings/elements/UISettingsDisplayDropDown.h"

#include "game/foundation/settings/GameSetup.h"

namespace game {

DESCRIBE(UISettingsDisplayDropDown) {
    BASE(UISettingsDropDownList);
}

std::vector<std::string> UISettingsDisplayDropDown::Options() {
    // Hands back the authored texts unchanged, so a change of language leaves them alone.
    return ShownOptions();
}

std::optional<int> UISettingsDisplayDropDown::OptionInForce() const {
    const Core::GameSetupData* setup = Core::GameSetup::Setup();
    return setup ? std::optional(setup->Display) : std::nullopt;
}

void UISettingsDisplayDropDown::PreviewTargetOption(int targetOption) {
    // There may be more options than displays: with two connected, picking option 2 stores
    // nothing.
    if (const std::vector<DisplayInfo> displays = Screen::Displays(); targetOption < std::ssize(displays))
        Core::GameSetup::SetDisplay(displays[targetOption]);
}

} // namespace game
