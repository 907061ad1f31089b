// The names of the reactions that a voice is meant to have, as a reminder for its author.
#pragma once

#include "game/Game.h"

namespace game {

class PhonemeReactionsList : public Asset {
    DESCRIBED(PhonemeReactionsList)

    std::vector<std::string> Reactions;
};

} // namespace game
