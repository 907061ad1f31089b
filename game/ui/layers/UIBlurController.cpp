#include "game/ui/layers/UIBlurController.h"

namespace game {

DESCRIBE(UIBlurController) {
    BASE(Component);
}

void UIBlurController::AnimateToBlur(Ref<Tween>& sequence, Delegate<void()> onTransitionFinished) {
    sequence = EmptyTransition(std::move(onTransitionFinished));
}

void UIBlurController::AnimateAwayFromBlur(Ref<Tween>& sequence, Delegate<void()> onTransitionFinished) {
    sequence = EmptyTransition(std::move(onTransitionFinished));
}

void UIBlurController::EndHold() {
    if (IsHeld())
        --m_HoldCount;
    else
        Log::Error("EndHold called without a matching BeginHold");
}

Ref<Tween> UIBlurController::EmptyTransition(Delegate<void()> onFinished) {
    return Tween::Start(*this, TweenClock::Unscaled).OnComplete([onFinished] {
        if (onFinished)
            onFinished();
    });
}

} // namespace game
