/*
 * Offers the touch control profiles and maps each option's position to a profile and back through
 * two parallel tables. Unlike most of the lists, it also switches its own object on or off at each
 * refresh.
 */
#include "game/screens/settings/elements/UISettingsControlProfileDropDown.h"

#include "game/foundation/settings/ControlProfile.h"
#include "game/foundation/settings/GameSetup.h"
#include "game/input/InputController.h"

namespace game {

DESCRIBE(UISettingsControlProfileDropDown) {
    BASE(UISettingsDropDownList);
}

namespace {
constexpr std::string_view k_OptionKeys[] = {"SETTINGS_CONTROLPROFILE_BUTTONS", "SETTINGS_CONTROLPROFILE_STICK_BUTTONS",
                                             "SETTINGS_CONTROLPROFILE_COMBINED_STICK"};
// Must keep the order and length of the keys above, since a position in one is used in the other.
constexpr std::array k_OptionProfiles{Core::ControlProfile::Buttons, Core::ControlProfile::StickAndButtons,
                                      Core::ControlProfile::CombinedStick};
} // namespace

void UISettingsControlProfileDropDown::Refresh() {
    UISettingsDropDownList::Refresh();
    // An inactive row also stops being available to select, as the base asks the object itself.
    GetObject().SetActive(InputController::IsTouchSupported()); // a touchscreen may be known only from its first touch
}

std::vector<std::string> UISettingsControlProfileDropDown::Options() {
    return Translated(k_OptionKeys);
}

std::optional<int> UISettingsControlProfileDropDown::OptionInForce() const {
    const Core::GameSetupData* setup = Core::GameSetup::Setup();
    const auto profile = setup ? Core::ControlProfile(setup->ControlProfile) : Core::ControlProfile::StickAndButtons;
    const auto found = std::ranges::find(k_OptionProfiles, profile);
    // A stored number that matches no profile shows the first option, so this never answers none.
    // Without a setup the answer is 1, stick and buttons.
    return found == k_OptionProfiles.end() ? 0 : int(found - k_OptionProfiles.begin());
}

void UISettingsControlProfileDropDown::PreviewTargetOption(int targetOption) {
    // The clamp keeps the index inside the table: -1 becomes 0 and 3 becomes 2. What is stored is
    // the profile's number, not the position.
    Core::GameSetup::SetControlProfile(int(k_OptionProfiles[Clamp(targetOption, 0, int(k_OptionProfiles.size()) - 1)]));
}

} // namespace game
