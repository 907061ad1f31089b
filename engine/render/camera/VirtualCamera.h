// Drives the camera on its object: where it stands, what it aims at, its lens and its shaking.
// Disabled, it leaves the camera alone. Offsets are in world axes; a damping is the seconds by which it lags.
#pragma once

#include "engine/render/camera/NoiseProfile.h"
#include "engine/scene/Listed.h"

namespace engine {

struct CameraBody {
    DESCRIBED(CameraBody)

    Vec3 offset{0};
    Vec3 damping{0};
};

struct CameraAim {
    DESCRIBED(CameraAim)

    Vec3 offset{0};
    float horizontalDamping = 0, verticalDamping = 0;
};

struct CameraLens {
    DESCRIBED(CameraLens)

    float fieldOfView = 60; // vertical, degrees
    float orthographicSize = 5;
    float roll = 0; // degrees
};

struct CameraNoise {
    DESCRIBED(CameraNoise)

    bool enabled = false;
    Ref<NoiseProfile> profile;
    float amplitudeGain = 0, frequencyGain = 0;
};

class VirtualCamera final : public Listed<VirtualCamera> {
    DESCRIBED(VirtualCamera)

    // For the application: after the position constraints, before the late callbacks.
    static void SolveAll();

    // The targets were put elsewhere, by this much: the camera goes along and doesn't trail behind.
    void TargetWasMoved(const Vec3& displacement);
    // The next frame jumps to its pose.
    void ForgetLastState() { m_HasLastState = false; }

    void OnEnable() override;

    Ref<Object> follow, lookAt;
    std::optional<CameraBody> body; // none: it stays where it is
    std::optional<CameraAim> aim;   // none: it doesn't turn
    CameraLens lens;
    CameraNoise noise;

private:
    // A point that lags behind a target.
    struct Trail {
        void Advance(const Vec3& target, const Vec3& wantedDamping, float dt, bool jump);

        Vec3 position{0}, velocity{0}, damping{0};
    };

    void Solve(float dt);

    Trail m_Followed, m_AimedAt;
    Vec3 m_Position{0}; // without noise and roll
    Quat m_Rotation{1, 0, 0, 0};
    float m_NoiseTime = 0;
    bool m_HasLastState = false;
};

} // namespace engine
