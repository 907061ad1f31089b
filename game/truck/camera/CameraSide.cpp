/*
 * Moves a normalized side along an eased tween and adds a fading remnant of the speed that a
 * replaced turn had. TurnTo reads that speed, ends the old turn and starts the new one from the
 * value now shown, so the side doesn't jump.
 */
#include "game/truck/camera/CameraSide.h"

namespace game {

DESCRIBE(CameraSide) {
    OPERATION(Value);
    OPERATION(IsTurning);
}

void CameraSide::TurnTo(float side, float duration, float carryDuration, Component& owner, Tween::Callback onMoved,
                        Tween::Callback onEnded) {
    // Must come before EndTurn: the speed is worked out from the running tween and the old turn's
    // fields.
    const float velocity = Velocity();
    EndTurn();
    m_DesiredNormalizedAngle = side;
    m_AngleBase = m_AngleTweenStart = m_NormalizedAngle;
    m_AngleCarryVelocity = velocity;
    m_AngleCarryDuration = std::min(carryDuration, duration);

    const auto move = [this, onMoved = std::move(onMoved)] {
        // The carry can't push the side past 0 or 1; the bounds widen only where the eased turn
        // itself lies outside them.
        m_NormalizedAngle = Clamp(m_AngleBase + Carry(), std::min(0.0f, m_AngleBase), std::max(1.0f, m_AngleBase));
        onMoved();
    };
    m_DesiredAngleSeq =
        Tween::Start(owner).To(m_AngleBase, side, duration, Ease::InOutSine).OnUpdate(move).OnKill(std::move(onEnded));
}

void CameraSide::SnapTo(float side) {
    EndTurn();
    m_DesiredNormalizedAngle = m_NormalizedAngle = m_AngleBase = side;
}

void CameraSide::EndTurn() {
    if (m_DesiredAngleSeq)
        m_DesiredAngleSeq->Kill();
}

// v T u (1 - u)²: it sets out with the carried speed v and dies away smoothly.
float CameraSide::Carry() const {
    if (!IsTurning() || m_DesiredAngleSeq->Elapsed() >= m_AngleCarryDuration)
        return 0;
    const float u = m_DesiredAngleSeq->Elapsed() / m_AngleCarryDuration;
    return m_AngleCarryVelocity * m_AngleCarryDuration * u * Square(1 - u);
}

// The derivative of the eased turn and of the carry; 0 while the side is held at one of its ends.
float CameraSide::Velocity() const {
    if (!IsTurning() || std::abs(m_AngleBase + Carry() - m_NormalizedAngle) > 1e-4f)
        return 0;
    const float elapsed = m_DesiredAngleSeq->Elapsed(), duration = m_DesiredAngleSeq->Duration();
    float velocity = 0;
    if (elapsed < duration) {
        const float way = m_DesiredNormalizedAngle - m_AngleTweenStart;
        // Halfway through a 2 s turn from 0 to 1 this is 1 * 1 * pi / 4, about 0.79 per second.
        velocity = std::sin(k_Pi * elapsed / duration) * way * k_Pi / (2 * duration);
    }
    if (elapsed < m_AngleCarryDuration) {
        const float u = elapsed / m_AngleCarryDuration;
        // Equals the carried speed at first, reaches 0 at a third of the carry time, then is
        // negative while the surplus is taken back.
        velocity += m_AngleCarryVelocity * (1 - u) * (1 - 3 * u);
    }
    return velocity;
}

} // namespace game
