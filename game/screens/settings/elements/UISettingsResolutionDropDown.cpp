/*
 * Builds its options from the modes of the display and keeps their sizes in the same order, so
 * that the index of an option finds its size again. Until Options() has run, the list is empty and
 * no option is in force.
 */
#include "game/screens/settings/elements/UISettingsResolutionDropDown.h"

#include "engine/core/Lists.h"
#include "game/foundation/GeneralMediator.h"
#include "game/foundation/settings/GameSetup.h"

namespace game {

DESCRIBE(UISettingsResolutionDropDown) {
    BASE(UISettingsDropDownList);
}

void UISettingsResolutionDropDown::Initialize(UISettingsButtonsContainer& owner, int index) {
    UISettingsDropDownList::Initialize(owner, index);
    GeneralMediator::DisplayChanged.Subscribe(this, [this](int) { Refresh(); });
}

std::vector<std::string> UISettingsResolutionDropDown::Options() {
    m_LoadedResolutions.clear();
    // Two modes with the same width and height give one option.
    for (const DisplayMode& mode : Screen::Modes())
        AddOnce(m_LoadedResolutions, std::pair(mode.width, mode.height));
    // Pairs compare by width, then by height: 1920 x 1200 comes before 1920 x 1080, and both
    // before 1680 x 1050.
    std::ranges::sort(m_LoadedResolutions, std::greater());
    std::vector<std::string> options;
    for (const auto& [width, height] : m_LoadedResolutions)
        options.push_back(Format("{} x {}", width, height));
    return options;
}

std::optional<int> UISettingsResolutionDropDown::OptionInForce() const {
    const Core::GameSetupData* setup = Core::GameSetup::Setup();
    for (int option = 0; setup && option < std::ssize(m_LoadedResolutions); ++option)
        if (m_LoadedResolutions[option] == std::pair(setup->ResolutionX, setup->ResolutionY))
            return option;
    // A stored size that the display doesn't list matches no option.
    return std::nullopt;
}

void UISettingsResolutionDropDown::PreviewTargetOption(int targetOption) {
    const auto [width, height] = m_LoadedResolutions[targetOption];
    Core::GameSetup::SetResolution(width, height);
}

} // namespace game
