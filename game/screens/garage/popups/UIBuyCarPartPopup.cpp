/*
 * Opens for a named part and carries out the chosen option: buying, buying with fitting, or
 * leaving. Every choice closes the pop-up, and a failed payment hands its notice to Hide, to be
 * shown once this pop-up is gone.
 */
#include "game/screens/garage/popups/UIBuyCarPartPopup.h"

#include "game/audio/AudioManager.h"
#include "game/screens/garage/GarageManager.h"
#include "game/screens/garage/UIGaragePanelView.h"
#include "game/screens/garage/popups/UIBasePopupButton.h"
#include "game/truck/PlayerSetup.h"
#include "game/truck/parts/CarPartsDatabase.h"

namespace game {

DESCRIBE(UIBuyCarPartPopup) {
    BASE(UIBasePopup);
}

void UIBuyCarPartPopup::Init(Ref<PlayerSetup> playerSetup) {
    m_PlayerSetup = playerSetup;
    UIBasePopup::Init();
}

void UIBuyCarPartPopup::Show(const std::string& carPartName) {
    // An unknown name leaves the pop-up shut.
    m_SelectedCarPart = CarPartsDatabase::GetCarPart(carPartName);
    if (m_SelectedCarPart)
        Show();
}

void UIBuyCarPartPopup::Show() {
    UIBasePopup::Show();
    AudioManager::Play(&GameAudioSettings::UIGarage_ShowBuyPopup);
}

void UIBuyCarPartPopup::Apply() {
    using Option = UIBuyCarPartButton::BuyCarPartOption;
    const CarPart* part = m_SelectedCarPart;
    Delegate<void()> onHidden;
    // The selected index is read as the enum, so 0 buys and fits, 1 buys and 2 goes back. A part
    // already bought is neither paid for nor fitted here.
    if (Option(m_ButtonId) != Option::Back && !part->IsBought()) {
        if (!m_PlayerSetup->TryBuyCarPart(*part)) {
            AudioManager::Play(&GameAudioSettings::UIGarage_PaymentFailed);
            onHidden = [part] { UIGaragePanelView::ShowNoMoneyPopup(part); };
        } else {
            CarPartBought.Raise(part);
            if (Option(m_ButtonId) == Option::BuyAndInstall) {
                // ApplyConfiguration is not told which part is meant, so the preview has to come
                // before it.
                GarageManager::Instance()->PreviewCarPart(part->Category(), part->Name());
                GarageManager::Instance()->ApplyConfiguration();
                CarPartBoughtAndInstalled.Raise(part);
            }
        }
    }
    Hide(false, onHidden);
    ButtonSelected.Raise();
}

} // namespace game
