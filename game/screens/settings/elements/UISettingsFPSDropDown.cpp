/*
 * Reads the frame rates out of the option texts themselves, so adding an authored option needs no
 * table here. The authored options keep their places at the front, and the translated "unlimited"
 * is put after them at each refresh.
 */
#include "game/screens/settings/elements/UISettingsFPSDropDown.h"

#include "engine/core/Unicode.h"
#include "game/foundation/GeneralMediator.h"
#include "game/foundation/settings/GameSetup.h"
#include "game/localisation/TranslationManager.h"

namespace game {

DESCRIBE(UISettingsFPSDropDown) {
    BASE(UISettingsDropDownList);
}

namespace {

constexpr size_t k_SuffixLength = 3;

std::string NumberOf(const std::string& option) {
    // "60FPS" and "60 FPS" both give "60". A text shorter than the suffix gives an empty string,
    // because the max keeps the unsigned subtraction from wrapping round.
    return TrimWhiteSpace(option.substr(0, std::max(option.size(), k_SuffixLength) - k_SuffixLength));
}

} // namespace

void UISettingsFPSDropDown::Initialize(UISettingsButtonsContainer& owner, int index) {
    // Counted before the base's Initialize, whose Refresh calls Options and adds one more.
    m_defaultOptionsCount = ElementsCount();
    UISettingsDropDownList::Initialize(owner, index);
    GeneralMediator::FPSChanged.Subscribe(this, [this](int) { Refresh(); });
}

std::vector<std::string> UISettingsFPSDropDown::Options() {
    // After the first refresh the shown options already end in "unlimited". Copying only the
    // authored ones drops the old text, so it doesn't pile up.
    std::vector<std::string> options(ShownOptions().begin(), ShownOptions().begin() + m_defaultOptionsCount);
    options.push_back(TranslationManager::TranslateTextIncludingEditor("SETTINGS_FPS_UNLIMITED"));
    return options;
}

std::optional<int> UISettingsFPSDropDown::OptionInForce() const {
    const Core::GameSetupData* setup = Core::GameSetup::Setup();
    // Two stored values share the last option; picking it stores FPSUnlimited.
    if (setup && (setup->FPS == setup->FPSUnlimited || setup->FPS == setup->FPSVSync))
        return UnlimitedOptionIndex();
    for (int option = 0; setup && option < m_defaultOptionsCount; ++option)
        if (NumberOf(ShownOptions()[option]) == std::to_string(setup->FPS))
            return option;
    // A rate that no option names, or no setup, leaves the shown option as it is.
    return std::nullopt;
}

void UISettingsFPSDropDown::PreviewTargetOption(int targetOption) {
    if (targetOption == UnlimitedOptionIndex())
        return Core::GameSetup::SetFPS(Core::GameSetupData::FPSUnlimited);
    const std::string number = NumberOf(ShownOptions()[targetOption]);
    if (const std::optional<int64_t> fps = ParseInteger(number))
        Core::GameSetup::SetFPS(int(*fps));
    else
        Log::Warning("Couldn't convert FPS [{}] to int", number);
}

} // namespace game
