// Tells of every part that is unlocked, anywhere in the game.
#pragma once

#include "game/ui/popups/OverlayPopup.h"

namespace game {

class UICarPartUnlockedPopup final : public OverlayPopup {
    DESCRIBED(UICarPartUnlockedPopup)

private:
    void OnCreate() override;
    void OnDestroy() override;
    void OnCarPartUnlocked(const std::string& partName);
};

} // namespace game
