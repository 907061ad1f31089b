// Makes rings on the liquid that its trigger touches, or that lists it among its special ripples.
#pragma once

#include "game/water/ripples/RippleInfo.h"

namespace game {

class RippleSourceController final : public Component {
    DESCRIBED(RippleSourceController)

    RippleInfo& CurrentInfo() { return m_RippleInfo; }
    void SetRippleParams();
    // Switches it and its trigger. Its object stays active, for a rigid body that wakes allocates.
    void SetResting(bool resting);

    bool ResetOnDisable = true, DestroyAfterLoop = false, IsLooped = false;
    bool RestAfterLoop = false; // until it is woken to be used again
    float FadeOutWithTime = 1, TimeToLive = 1, Speed = 1, Strength = 1, Foam = 1;
    Vec3 PositionOffset{0};

private:
    void OnCreate() override { SetRippleParams(); }
    void OnFrame() override;
    void OnDisable() override;

    RippleInfo m_RippleInfo;
};

} // namespace game
