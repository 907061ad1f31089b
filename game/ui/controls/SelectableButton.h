// Selects the control of its object when a pointer comes over it.
#pragma once

#include "engine/canvas/pointer/PointerHandler.h"
#include "game/Game.h"

namespace game {

class SelectableButton : public Component, public PointerHandler {
    DESCRIBED(SelectableButton)

    bool Takes(PointerGesture gesture) const override { return gesture == PointerGesture::Hover; }
    void OnPointerEnter(const PointerEvent& event) override;
};

} // namespace game
