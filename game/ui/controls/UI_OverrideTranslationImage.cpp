/*
 * Keeps the sprite that the image starts with and chooses between it and the listed ones, once on
 * the first frame and again at each change of language.
 */
#include "game/ui/controls/UI_OverrideTranslationImage.h"

#include "engine/canvas/Image.h"
#include "game/foundation/GeneralMediator.h"
#include "game/foundation/settings/GameSetup.h"
#include "game/foundation/settings/TranslationUtilities.h"

namespace game {

DESCRIBE(UITranslationImagePair) {
    FIELD(Language);
    FIELD(Sprite);
}

DESCRIBE(UI_OverrideTranslationImage) {
    BASE(Component);
    FIELD(m_OverridenTranslations);
}

Ref<Image> UI_OverrideTranslationImage::ImageComponent() const {
    return Get<Image>();
}

Ref<Sprite> UI_OverrideTranslationImage::GetSprite(Language language) const {
    const auto pair = std::ranges::find(m_OverridenTranslations, language, &UITranslationImagePair::Language);
    // English keeps the default even if it is listed. So does a language that is missing or has an
    // empty sprite.
    const bool isOverridden = language != Language::English && pair != m_OverridenTranslations.end() && pair->Sprite;
    return isOverridden ? pair->Sprite : m_DefaultSprite;
}

void UI_OverrideTranslationImage::OnFirstFrame() {
    // Must come before ApplyLanguage, which overwrites the image's sprite.
    m_DefaultSprite = ImageComponent()->sprite;
    GeneralMediator::LanguageChanged.Subscribe(this, [this](const std::string&) { ApplyLanguage(); });
    ApplyLanguage();
}

void UI_OverrideTranslationImage::ApplyLanguage() {
    if (const Core::GameSetupData* setup = Core::GameSetup::Setup())
        ImageComponent()->sprite =
            GetSprite(TranslationUtilities::GetLanguageFromLanguageId(setup->SelectedLanguageCode));
}

} // namespace game
