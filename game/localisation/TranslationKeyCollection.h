// The glyph table: what a tag such as "##BUTTON_A" in a text becomes on each family of devices.
#pragma once

#include "game/Game.h"

namespace game {

struct TranslationCharPair {
    DESCRIBED(TranslationCharPair)

    std::string KeyCode;
    std::string ImageId_XBox;
    std::string ImageId_PS;
    std::string ImageId_Switch;
    std::string ImageId_PC;
};

class TranslationKeyCollection : public Asset {
    DESCRIBED(TranslationKeyCollection)

    // The first pair whose tag is in the text, or the longest one in the text that begins like it; null without any.
    const TranslationCharPair* FindTagged(std::string_view text, std::string_view spriteHash) const;

    void Validate(Validation& validation) override;

    std::vector<TranslationCharPair> KeysCollection;
};

} // namespace game
