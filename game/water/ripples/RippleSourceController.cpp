/*
 * Runs the clock of one ripple: each frame it copies the settings into its RippleInfo, advances
 * it, and once its life is over destroys the object or puts it to rest, if so set.
 */
#include "game/water/ripples/RippleSourceController.h"

#include "engine/physics/Collider.h"

namespace game {

DESCRIBE(RippleSourceController) {
    BASE(Component);
    FIELD(ResetOnDisable);
    FIELD(DestroyAfterLoop);
    FIELD(RestAfterLoop);
    FIELD(IsLooped);
    FIELD(FadeOutWithTime);
    FIELD(TimeToLive);
    FIELD(Speed);
    FIELD(Strength);
    FIELD(Foam);
    FIELD(PositionOffset);
    OPERATION(SetRippleParams);
}

// Leaves ElapsedTime alone, so settings can change while the ripple runs.
void RippleSourceController::SetRippleParams() {
    m_RippleInfo.IsLooped = IsLooped;
    m_RippleInfo.TimeToLive = TimeToLive;
    m_RippleInfo.Speed = Speed;
    m_RippleInfo.Strength = Strength;
    m_RippleInfo.FadeOutWithTime = FadeOutWithTime;
    m_RippleInfo.Foam = Foam;
}

void RippleSourceController::SetResting(bool resting) {
    m_RippleInfo.ElapsedTime = 0;
    SetEnabled(!resting);
    if (const Ref<Collider> trigger = Get<Collider>())
        trigger->SetEnabled(!resting);
}

void RippleSourceController::OnFrame() {
    SetRippleParams();
    m_RippleInfo.Advance(Clock::FrameTime());
    // Advance takes a looped ripple back below TimeToLive, so while frames are shorter than that
    // it gets no further than here.
    if (m_RippleInfo.ElapsedTime <= TimeToLive)
        return;
    if (DestroyAfterLoop)
        GetObject().Destroy();
    else if (RestAfterLoop)
        SetResting(true);
}

void RippleSourceController::OnDisable() {
    if (ResetOnDisable)
        m_RippleInfo.ElapsedTime = 0;
}

} // namespace game
