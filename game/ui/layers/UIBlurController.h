// The blurred view behind full-screen panels. Not built yet: nothing is blurred: a transition only completes.
#pragma once

#include "engine/animation/Tween.h"
#include "game/Game.h"

namespace game {

class UIBlurController : public Component {
    DESCRIBED(UIBlurController)

    void AnimateToBlur(Ref<Tween>& sequence, Delegate<void()> onTransitionFinished);
    void AnimateAwayFromBlur(Ref<Tween>& sequence, Delegate<void()> onTransitionFinished);
    void HideBlurImage() {}

    void BeginHold() { ++m_HoldCount; }
    void EndHold();
    bool IsHeld() const { return m_HoldCount > 0; }

private:
    Ref<Tween> EmptyTransition(Delegate<void()> onFinished);

    int m_HoldCount = 0;
};

} // namespace game
