// Offers to buy a part and fit it, only to buy it, or to go back. No screen opens it: the garage asks the pop-up
// service.
#pragma once

#include "game/screens/garage/popups/UIBasePopup.h"

namespace game {

class CarPart;
class PlayerSetup;

class UIBuyCarPartPopup final : public UIBasePopup {
    DESCRIBED(UIBuyCarPartPopup)

    void Init(Ref<PlayerSetup> playerSetup);
    void Show(const std::string& carPartName);

    Event<const CarPart*> CarPartBought, CarPartBoughtAndInstalled;
    Event<> ButtonSelected;

private:
    void Show() override;
    void OnButtonSelected(bool firstOpen) override { ButtonSelected.Raise(); }
    void Apply() override;

    const CarPart* m_SelectedCarPart = nullptr;
    Ref<PlayerSetup> m_PlayerSetup;
};

} // namespace game
