// The side from which the camera looks, 0 for a truck that faces forward and 1 for backward, and the turn between them.
#pragma once

#include "engine/animation/Tween.h"
#include "game/Game.h"

namespace game {

class CameraSide {
    DESCRIBED(CameraSide)

    float Value() const { return m_NormalizedAngle; }
    bool IsHeadingFor(float side) const { return std::abs(m_DesiredNormalizedAngle - side) <= 0.001f; }
    bool IsTurning() const { return bool(m_DesiredAngleSeq); }

    // A turn that replaces another carries that one's speed for a while, so that the picture doesn't jerk.
    void TurnTo(float side, float duration, float carryDuration, Component& owner, Tween::Callback onMoved,
                Tween::Callback onEnded);
    void SnapTo(float side);

private:
    void EndTurn();
    float Carry() const;
    float Velocity() const; // per second

    float m_NormalizedAngle = 0, m_DesiredNormalizedAngle = 0;
    float m_AngleBase = 0; // the eased turn without the carry
    float m_AngleTweenStart = 0;
    float m_AngleCarryVelocity = 0, m_AngleCarryDuration = 0;
    Ref<Tween> m_DesiredAngleSeq;
};

} // namespace game
