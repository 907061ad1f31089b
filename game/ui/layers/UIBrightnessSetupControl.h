// The brightness screen of the first run. The screen itself doesn't exist yet.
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
