/*
 * Follows the state of the control on its object and tweens the face down by 6 when it is pressed,
 * and back to 0 in any other state.
 */
#include "game/ui/controls/BlockMotion.h"

#include "engine/animation/Tween.h"
#include "engine/canvas/Rectangle.h"
#include "engine/canvas/widgets/Selectable.h"

namespace game {

DESCRIBE(BlockMotion) {
    BASE(Component);
    FIELD(m_Face);
}

namespace {
constexpr float k_Depth = 6;
constexpr float k_SinkSeconds = 0.06f;
constexpr float k_RiseSeconds = 0.12f;
} // namespace

void BlockMotion::OnCreate() {
    Get<Selectable>()->onStateChanged.Subscribe(this, &BlockMotion::OnStateChanged);
}

void BlockMotion::OnStateChanged(ControlState state) {
    const bool sinks = state == ControlState::Pressed;
    if (std::exchange(m_IsSunk, sinks) == sinks)
        return;
    // The old motion must not pull against the new one, which starts from wherever the face is
    // now.
    if (m_Motion)
        m_Motion->Kill();
    m_Motion = Tween::Start(*m_Face, TweenClock::Unscaled)
                   .To(m_Face->anchoredPosition.y, sinks ? -k_Depth : 0, sinks ? k_SinkSeconds : k_RiseSeconds,
                       sinks ? Ease::OutQuad : Ease::OutBack);
}

} // namespace game
