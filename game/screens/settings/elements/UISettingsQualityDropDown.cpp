/*
 * Offers six translated quality levels and stores the index of the picked option as the quality
 * level.
 */
#include "game/screens/settings/elements/UISettingsQualityDropDown.h"

#include "game/foundation/settings/GameSetup.h"

namespace game {

DESCRIBE(UISettingsQualityDropDown) {
    BASE(UISettingsDropDownList);
}

namespace {
// The position is the stored value: the first key is level 0, the sixth level 5. Another order
// would give saved levels another meaning.
constexpr std::string_view k_OptionKeys[] = {"SETTINGS_QUALITY_1", "SETTINGS_QUALITY_2", "SETTINGS_QUALITY_3",
                                             "SETTINGS_QUALITY_4", "SETTINGS_QUALITY_5", "SETTINGS_QUALITY_6"};
} // namespace

std::vector<std::string> UISettingsQualityDropDown::Options() {
    return Translated(k_OptionKeys);
}

std::optional<int> UISettingsQualityDropDown::OptionInForce() const {
    const Core::GameSetupData* setup = Core::GameSetup::Setup();
    // Without a settings record no option is in force.
    return setup ? std::optional(setup->QualityLevel) : std::nullopt;
}

void UISettingsQualityDropDown::PreviewTargetOption(int targetOption) {
    Core::GameSetup::SetQuality(targetOption);
}

} // namespace game
