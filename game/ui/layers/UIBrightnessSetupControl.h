// The brightness screen of the first run. Not built yet: the screen itself doesn't exist.
#pragma once

#include "game/Game.h"

namespace game {

class UIBrightnessSetupControl : public Component {
public:
    void Init() {}
    bool ShouldShow() const { return false; }
    void Show(Delegate<void()> onClosed) { onClosed(); }
};

} // namespace game
