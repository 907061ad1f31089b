// Keeps the camera shaking for as long as its strength, which an animator usually drives, is above zero.
#pragma once

#include "game/Game.h"

namespace game {

class CameraShakeEffect;

class AnimatedCameraShake final : public Component {
    DESCRIBED(AnimatedCameraShake)

    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override { Unregister(); }

    Ref<CameraShakeEffect> Effect;
    float Strength = 1;

private:
    void Unregister();

    bool m_Registered = false;
    float m_NextRefreshTime = 0; // game time
};

} // namespace game
