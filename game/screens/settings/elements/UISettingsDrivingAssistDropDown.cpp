/*
 * Presents a switch as a list of two, where the position is the value: 0 is off and 1 is on.
 */
#include "game/screens/settings/elements/UISettingsDrivingAssistDropDown.h"

#include "game/foundation/settings/GameSetup.h"

namespace game {

DESCRIBE(UISettingsDrivingAssistDropDown) {
    BASE(UISettingsDropDownList);
}

namespace {
// The order matters: the state in force is used directly as a position, and only position 1
// switches the assist on.
constexpr std::string_view k_OptionKeys[] = {"SETTINGS_DRIVINGASSIST_OFF", "SETTINGS_DRIVINGASSIST_ON"};
} // namespace

std::vector<std::string> UISettingsDrivingAssistDropDown::Options() {
    return Translated(k_OptionKeys);
}

std::optional<int> UISettingsDrivingAssistDropDown::OptionInForce() const {
    return Core::GameSetup::DrivingAssistEnabled();
}

void UISettingsDrivingAssistDropDown::PreviewTargetOption(int targetOption) {
    Core::GameSetup::SetDrivingAssist(targetOption == 1);
}

} // namespace game
