// Tells of every part that is unlocked, anywhere in the game. The interface root wakes it once, so that it listens.
#pragma once

#include "game/Game.h"

namespace game {

class UICarPartUnlockedPopup final : public Component {
    DESCRIBED(UICarPartUnlockedPopup)

private:
    void OnCreate() override;
    void OnDestroy() override;
    void OnCarPartUnlocked(const std::string& partName);
};

} // namespace game
