// Shakes the picture when the truck runs into something: the more speed that takes at once, the harder.
#pragma once

#include "game/Game.h"

namespace engine {
struct Collision;
}

namespace game {

class AnimatedCameraShake;

class CrashShake final : public Component {
    DESCRIBED(CrashShake)

    float LeastLoss = 1, FullLoss = 8; // m/s
    float Duration = 0.5f;             // s, of a full one

private:
    void OnFirstFrame() override;
    void OnFrame() override;
    void Feel(const Collision& collision);

    Ref<AnimatedCameraShake> m_Shake;
};

} // namespace game
