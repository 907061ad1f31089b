/*
 * Places the camera at a world-axis offset from the vehicle, smoothing only height and facing,
 * while x and z follow at once.
 */
#include "game/truck/PlainFollowCamera.h"

#include "game/vehicle/Vehicle.h"

namespace game {

DESCRIBE(PlainFollowCamera) {
    BASE(Component);
    FIELD(offset);
    FIELD(aimOffset);
    FIELD(turnTime);
    FIELD(heightTime);
}

void PlainFollowCamera::OnLateFrame() {
    const Ref<Vehicle> vehicle = Vehicle::PlayerCar();
    if (!vehicle)
        return;
    Vec3 target = vehicle->GetObject().Position();
    // Doubled and clamped, so any heading within 60 degrees of the z axis counts as fully facing:
    // 0.5 gives 1, 0.25 gives 0.5.
    const float facing = Clamp(2 * vehicle->GetObject().Forward().z, -1, 1);
    // The first frame snaps into place instead of gliding in from nowhere.
    if (!m_Height) {
        m_Height = target.y;
        m_Facing = facing;
    } else if (const float dt = Clock::FrameTime(); dt > 0) {
        m_Height = SmoothDamp(*m_Height, target.y, m_HeightVelocity, heightTime, dt);
        m_Facing = SmoothDamp(m_Facing, facing, m_FacingVelocity, turnTime, dt);
    }
    target.y = *m_Height;
    // Only z flips: at -1 the default offset z of -28 becomes 28, while x stays on its side.
    const Vec3 mirror(1, 1, m_Facing);
    GetObject().SetPose(target + offset * mirror, LookRotation((aimOffset - offset) * mirror));
}

} // namespace game
