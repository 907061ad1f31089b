// A place in the journal whose clicks count towards the developers' cheat.
#pragma once

#include "engine/canvas/pointer/PointerHandler.h"
#include "game/Game.h"

namespace game {

class UIJournal_CheatPin final : public Component, public PointerHandler {
    DESCRIBED(UIJournal_CheatPin)

    bool Takes(PointerGesture gesture) const override { return gesture == PointerGesture::Press; }
    void OnPointerClick(const PointerEvent& event) override;
};

} // namespace game
