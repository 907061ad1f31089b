#include "game/screens/garage/UICarPartUnlockedPopup.h"

#include "engine/canvas/Sprite.h"
#include "game/foundation/GeneralMediator.h"
#include "game/localisation/TranslationManager.h"
#include "game/truck/parts/CarPartsDatabase.h"
#include "game/ui/popups/PopupManager.h"

namespace game {

DESCRIBE(UICarPartUnlockedPopup) {
    BASE(Component);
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
    if (!part)
        return;
    const Ref<TranslationManager> translations = TranslationManager::Instance();
    const auto translate = [&](const std::string& key) { return translations ? translations->Translate(key) : key; };
    const std::string news = translate("INFO_POPUP_UNLOCKED_PART"), name = translate(part->VisualName());
    // A ready-made text is drawn from the left.
    const bool isFromTheRight = translations && translations->CurrentLanguageIsRightToLeft();
    const std::string text = isFromTheRight ? Format("!{} - {}", name, news) : Format("{} - {}!", news, name);
    const Ref<BodyColorSettings> paint = CarPart::SettingOf<BodyColorSettings>(part);
    PopupManager::ShowConfirm(text, {}, "POPUP_OK", part->Icon(), 1, false,
                              paint ? std::optional(paint->GaragePreviewColor()) : std::nullopt);
}

} // namespace game
