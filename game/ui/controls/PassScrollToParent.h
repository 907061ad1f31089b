// Hands the wheel on to the scroll view above, for an element of a list that would else keep it to itself.
#pragma once

#include "engine/canvas/pointer/PointerHandler.h"
#include "game/Game.h"

namespace engine {
class ScrollView;
} // namespace engine

namespace game {

class PassScrollToParent : public Component, public PointerHandler {
    DESCRIBED(PassScrollToParent)

    bool Takes(PointerGesture gesture) const override { return gesture == PointerGesture::Scroll; }
    void OnScroll(const PointerEvent& event) override;

private:
    void OnCreate() override;

    Ref<ScrollView> scrollRect;
};

} // namespace game
