/*
 * Listens for unlocked parts and shows a confirm popup with the name and icon of those that count
 * as news. It subscribes when created and then switches its own object off; the handler stays
 * subscribed until OnDestroy, and the message itself is shown through PopupManager.
 */
#include "game/screens/garage/UICarPartUnlockedPopup.h"

#include "engine/canvas/Sprite.h"
#include "game/foundation/GeneralMediator.h"
#include "game/localisation/LocalText.h"
#include "game/truck/parts/CarPartsDatabase.h"
#include "game/ui/popups/PopupManager.h"

namespace game {

DESCRIBE(UICarPartUnlockedPopup) {
    BASE(OverlayPopup);
}

void UICarPartUnlockedPopup::OnCreate() {
    GeneralMediator::CarPartUnlocked.Subscribe(this, &UICarPartUnlockedPopup::OnCarPartUnlocked);
    GetObject().SetActive(false);
}

void UICarPartUnlockedPopup::OnDestroy() {
    GeneralMediator::CarPartUnlocked.Unsubscribe(this, &UICarPartUnlockedPopup::OnCarPartUnlocked);
}

void UICarPartUnlockedPopup::OnCarPartUnlocked(const std::string& partName) {
    const CarPart* part = CarPartsDatabase::GetCarPart(partName);
    // A bought part is passed over unless it is a gift. An unknown name gives null and is passed
    // over too.
    const bool isNews = part && (!part->IsBought() || part->IsGift()); // the garage may have opened before the news
    if (!isNews)
        return;
    const Ref<BodyColorSettings> paint = CarPart::SettingOf<BodyColorSettings>(part);
    PopupManager::ShowConfirm(LocalText::Filled("INFO_POPUP_UNLOCKED_PART", {part->VisualName()}), {}, "POPUP_OK",
                              part->Icon(), 1, false,
                              paint ? std::optional(paint->GaragePreviewColor()) : std::nullopt);
}

} // namespace game
