// The prompt over a thing that can be picked up, and the four conditions that its owner keeps up to date.
#pragma once

#include "game/Game.h"

namespace game {

class UIPickupDroppedPackage;

class PickupPrompt {
public:
    void Destroy();
    void LookFor(const Object& thing); // through the main camera
    void Refresh() const;              // tells the prompt

    Ref<UIPickupDroppedPackage> popup;
    bool isVisible = false, isTouched = false, isReady = true, isSlowEnough = false;
};

} // namespace game
