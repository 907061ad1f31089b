/*
 * Labels its first button afresh at each opening and plays a sound; applying that button just
 * closes the pop-up.
 */
#include "game/screens/garage/popups/UICargoExistPopup.h"

#include "game/audio/AudioManager.h"
#include "game/screens/garage/popups/UIBasePopupButton.h"

namespace game {

DESCRIBE(UICargoExistPopup) {
    BASE(UIBasePopup);
}

void UICargoExistPopup::Show() {
    m_Buttons.at(0)->Init("Confirm");
    UIBasePopup::Show();
    AudioManager::Play(&GameAudioSettings::UIGarage_ShowBuyPopup);
}

} // namespace game
