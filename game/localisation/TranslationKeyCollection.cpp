/*
 * Finds the glyph tag that is to be replaced next in a text, and starts the check of the texts
 * when the table itself is validated, since their tags are compared with KeysCollection.
 */
#include "game/localisation/TranslationKeyCollection.h"

#include "game/localisation/TextCheck.h"

namespace game {

DESCRIBE(TranslationCharPair) {
    FIELD(KeyCode);
    FIELD(ImageId_XBox);
    FIELD(ImageId_PS);
    FIELD(ImageId_Switch);
    FIELD(ImageId_PC);
}

DESCRIBE(TranslationKeyCollection) {
    BASE(Asset);
    FIELD(KeysCollection);
}

const TranslationCharPair* TranslationKeyCollection::FindTagged(std::string_view text,
                                                                std::string_view spriteHash) const {
    const auto isTagged = [&](const TranslationCharPair& pair) {
        return Contains(text, std::string(spriteHash) + pair.KeyCode);
    };
    const auto first = std::ranges::find_if(KeysCollection, isTagged);
    if (first == KeysCollection.end())
        return nullptr;
    // Replacing "##DPAD" first would eat the beginning of "##DPAD_U".
    const TranslationCharPair* longest = &*first;
    // With the codes DPAD and DPAD_U in this order and "##DPAD_U" in the text, the first match is
    // DPAD, and DPAD_U, longer and beginning alike, takes its place.
    for (const TranslationCharPair& pair : KeysCollection)
        if (pair.KeyCode.size() > longest->KeyCode.size() && pair.KeyCode.starts_with(first->KeyCode) && isTagged(pair))
            longest = &pair;
    return longest;
}

void TranslationKeyCollection::Validate(Validation&) {
    TextCheck::Run(*this);
}

} // namespace game
