/*
 * Solves the pose of each enabled virtual camera once per SolveAll and writes it to the object,
 * along with the lens if a Camera is there. The body comes first, since the aim looks from the
 * position it finds. Roll and noise go onto copies, so they never feed into the next frame's
 * damping.
 */
#include "engine/render/camera/VirtualCamera.h"

#include "engine/core/Clock.h"
#include "engine/render/camera/Camera.h"

namespace engine {
namespace {

// Seconds of damping per second. Taking a damping away at once would drop the lag in one frame: a jolt.
constexpr float k_DampingChangeRate = 0.5f;

} // namespace

DESCRIBE(CameraBody) {
    FIELD(offset);
    FIELD(damping);
}

DESCRIBE(CameraAim) {
    FIELD(offset);
    FIELD(horizontalDamping);
    FIELD(verticalDamping);
}

DESCRIBE(CameraLens) {
    FIELD(fieldOfView);
    FIELD(orthographicSize);
    FIELD(roll);
}

DESCRIBE(CameraNoise) {
    FIELD(enabled);
    FIELD(profile);
    FIELD(amplitudeGain);
    FIELD(frequencyGain);
}

DESCRIBE(VirtualCamera) {
    BASE(Component);
    FIELD(follow);
    FIELD(lookAt);
    FIELD(body);
    FIELD(aim);
    FIELD(lens);
    FIELD(noise);
}

void VirtualCamera::SolveAll() {
    for (VirtualCamera* camera : AllEnabled())
        camera->Solve(Clock::FrameTime());
}

// Moves the lagging points but not their velocities, so the remaining lag stays just as it was.
void VirtualCamera::TargetWasMoved(const Vec3& displacement) {
    m_Followed.position += displacement;
    m_AimedAt.position += displacement;
}

void VirtualCamera::OnEnable() {
    Listed::OnEnable();
    // The object's pose is the start, and it remains the base where no body or aim replaces it.
    m_Position = GetObject().Position();
    m_Rotation = GetObject().Rotation();
    ForgetLastState();
}

void VirtualCamera::Solve(float dt) {
    // Reads the flag and sets it in one step, so only the first solve after it was cleared jumps.
    const bool jump = !std::exchange(m_HasLastState, true);
    if (body && follow) {
        m_Followed.Advance(follow->Position(), body->damping, dt, jump);
        m_Position = m_Followed.position + body->offset;
    }
    if (aim && lookAt) {
        const Vec3 damping(aim->horizontalDamping, aim->verticalDamping, aim->horizontalDamping);
        m_AimedAt.Advance(lookAt->Position(), damping, dt, jump);
        // A sight of no length has no direction; the last rotation is kept then.
        if (const Vec3 sight = m_AimedAt.position + aim->offset - m_Position; !Near(sight, Vec3(0)))
            m_Rotation = LookRotation(sight);
    }

    Vec3 position = m_Position;
    Quat rotation = m_Rotation * AngleAxis(lens.roll, k_Forward);
    if (noise.enabled && noise.profile) {
        // Time is summed up rather than multiplied by the gain, so a new gain changes the pace
        // without a leap in the noise.
        m_NoiseTime += dt * noise.frequencyGain;
        // The rotation already holds the roll, so the shake runs along the axes of the rolled
        // camera.
        position += rotation * (noise.amplitudeGain * noise.profile->PositionAt(m_NoiseTime));
        rotation *= FromEuler(noise.amplitudeGain * noise.profile->RotationAt(m_NoiseTime));
    }
    GetObject().SetPose(position, rotation);

    if (const Ref<Camera> camera = Get<Camera>()) {
        camera->fieldOfView = lens.fieldOfView;
        camera->orthographicSize = lens.orthographicSize;
    }
}

void VirtualCamera::Trail::Advance(const Vec3& target, const Vec3& wantedDamping, float dt, bool jump) {
    if (jump) {
        *this = {target, Vec3(0), wantedDamping};
        return;
    }
    for (int axis = 0; axis < 3; ++axis) {
        // A damping that goes from 1 to 0 takes two seconds at this rate.
        damping[axis] = MoveTowards(damping[axis], wantedDamping[axis], k_DampingChangeRate * dt);
        if (damping[axis] <= 0) {
            // Without damping the point sits on its target, yet its velocity is kept up so that
            // SmoothDamp can take over smoothly. A dt of 0 must not divide.
            velocity[axis] = dt > 0 ? (target[axis] - position[axis]) / dt : 0;
            position[axis] = target[axis];
        } else if (dt > 0) {
            position[axis] = SmoothDamp(position[axis], target[axis], velocity[axis], damping[axis], dt);
        }
    }
}

} // namespace engine
