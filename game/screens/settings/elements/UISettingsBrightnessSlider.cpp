/*
 * Shows the brightness held in the game's setup and sends changes back through GameSetup.
 */
#include "game/screens/settings/elements/UISettingsBrightnessSlider.h"

#include "game/foundation/GeneralMediator.h"
#include "game/foundation/settings/GameSetup.h"

namespace game {

DESCRIBE(UISettingsBrightnessSlider) {
    BASE(UISettingsSlider);
}

void UISettingsBrightnessSlider::Initialize(UISettingsButtonsContainer& owner, int index) {
    UISettingsSlider::Initialize(owner, index);
    // Follows changes made elsewhere too. Refresh only shows and never stores, so the event can't
    // start a circle.
    GeneralMediator::BrightnessChanged.Subscribe(this, [this](float) { Refresh(); });
}

float UISettingsBrightnessSlider::StoredShare() const {
    const Core::GameSetupData* setup = Core::GameSetup::Setup();
    // Without a setup the slider stands in the middle.
    return setup ? setup->Brightness : 0.5f;
}

void UISettingsBrightnessSlider::Store(float share) {
    Core::GameSetup::SetBrightnessValue(share);
}

} // namespace game
