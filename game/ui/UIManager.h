// The root of the interface.
#pragma once

#include "game/Game.h"

namespace game {

class UIManager {
public:
    static void TweenFade(bool targetFadeActive, Delegate<void()> onFinished, float overrideTransitionTime) {}
};

} // namespace game
