#include "game/water/ripples/RippleSourceController.h"

namespace game {

DESCRIBE(RippleSourceController) {
    BASE(Component);
    FIELD(ResetOnDisable);
    FIELD(DestroyAfterLoop);
    FIELD(IsLooped);
    FIELD(FadeOutWithTime);
    FIELD(TimeToLive);
    FIELD(Speed);
    FIELD(Strength);
    FIELD(Foam);
    FIELD(PositionOffset);
    OPERATION(SetRippleParams);
}

void RippleSourceController::SetRippleParams() {
    m_RippleInfo.IsLooped = IsLooped;
    m_RippleInfo.TimeToLive = TimeToLive;
    m_RippleInfo.Speed = Speed;
    m_RippleInfo.Strength = Strength;
    m_RippleInfo.FadeOutWithTime = FadeOutWithTime;
    m_RippleInfo.Foam = Foam;
}

void RippleSourceController::OnFrame() {
    SetRippleParams();
    m_RippleInfo.Advance(Clock::FrameTime());
    if (DestroyAfterLoop && m_RippleInfo.ElapsedTime > TimeToLive)
        GetObject().Destroy();
}

void RippleSourceController::OnDisable() {
    if (ResetOnDisable)
        m_RippleInfo.ElapsedTime = 0;
}

} // namespace game
