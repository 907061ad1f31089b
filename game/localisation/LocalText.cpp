#include "game/localisation/LocalText.h"

#include "engine/canvas/Text.h"
#include "game/localisation/TranslatedText.h"
#include "game/localisation/TranslationManager.h"

namespace game {

LocalText LocalText::Of(std::string_view textId) {
    const Ref<TranslationManager> manager = TranslationManager::Instance();
    const bool looksLikeKey = Contains(textId, "_") && !Contains(textId, " "); // then its absence is worth a warning
    if (!manager || !(looksLikeKey || manager->TranslationExists(textId)))
        return {std::string(textId)};
    return {manager->Translate(textId, {}, TranslationManager::RtlTextOrder::Logical),
            manager->CurrentLanguageIsRightToLeft() && !manager->FallsBackToEnglish(textId), std::string(textId)};
}

void LocalText::ShowIn(Text& label) const {
    label.text = TranslatedText::ProcessTextTags(text);
    label.rightToLeft = rightToLeft;
}

} // namespace game
