/*
 * Translates the pieces of a message one by one and joins them with nothing between, so spaces
 * belong in the pieces; A, B, C become CBA in a right-to-left language.
 */
#include "game/localisation/ReadyMadeText.h"

#include "game/localisation/TranslationManager.h"

namespace game {

std::string ReadyMadeText::Piece(std::string_view textId) {
    const Ref<TranslationManager> manager = TranslationManager::Instance();
    return manager ? manager->Translate(textId) : std::string(textId);
}

std::string ReadyMadeText::Line(std::vector<std::string> pieces) {
    if (const auto manager = TranslationManager::Instance(); manager && manager->CurrentLanguageIsRightToLeft())
        std::ranges::reverse(pieces);
    return Join(pieces, "");
}

} // namespace game
