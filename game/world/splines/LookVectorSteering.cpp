#include "game/world/splines/LookVectorSteering.h"

#include "engine/physics/RigidBody.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/input/VehicleInputHandler.h"
#include "game/world/splines/SplineFollower.h"

namespace game {

DESCRIBE(LookVectorSteering) {
    BASE(Component);
    FIELD(LookTarget);
    FIELD(WagonTarget);
    FIELD(MaxSteeringAngle);
    FIELD(MaxDistance);
    OPERATION(ForceTeleportToWagon);
}

void LookVectorSteering::OnCreate() {
    m_VehicleController = Get<VehicleController>();
    m_Rigidbody = Get<RigidBody>();
    if (!m_VehicleController)
        Log::Error("VehicleController not found on {0}", Name());
    if (!m_Rigidbody)
        Log::Error("Rigidbody not found on {0}", Name());
}

void LookVectorSteering::ForceTeleportToWagon() {
    if (IsReady())
        GetObject().SetPose(WagonTarget->GetObject().Position(), WagonTarget->GetObject().Rotation());
}

void LookVectorSteering::OnPhysicsStep() {
    if (IsReady())
        Steer();
}

void LookVectorSteering::OnFrame() {
    if (!IsReady() || WagonTarget->StartDelay > 0)
        return;
    Steer();

    const Object& wagon = WagonTarget->GetObject();
    const Vec3 way = wagon.Position() - m_Rigidbody->Position(), towards = Normalized(way);
    Vec3 velocity = (towards + wagon.Forward()) * (0.5f * WagonTarget->DesiredSpeedKmh / k_KmhPerMetrePerSecond);
    // Only what would throw it up is damped: downhill it falls with the road.
    const float climb = m_Rigidbody->Velocity().y;
    velocity.y = climb > 0 ? climb * 0.5f : climb;
    m_Rigidbody->SetVelocity(velocity);
    // In the step of a move the body doesn't roll by itself. Without that way it would fall behind a fast wagon, and
    // cut the corners.
    if (Length(ProjectOnPlane(way, k_Up)) > MaxDistance)
        m_Rigidbody->MoveTo(m_Rigidbody->Position() + towards * (MaxDistance * 0.25f) + velocity * Clock::StepLength());
    TurnWithWagon();
}

void LookVectorSteering::Steer() {
    const Vec3 heading = GetObject().DirectionToLocal(LookTarget->Forward());
    m_VehicleController->input->SetSteering(std::atan2(heading.x, heading.z) * k_RadiansToDegrees / MaxSteeringAngle);
}

void LookVectorSteering::TurnWithWagon() {
    if (Clock::FrameTime() <= 1e-6f)
        return;
    // Halfway along the short turn: the mean of 359 and 1 degrees would point backwards.
    const float wagon = WagonTarget->GetObject().Euler().y;
    const float aim = wagon + DeltaAngle(wagon, LookTarget->Euler().y) / 2;
    const float turn = DeltaAngle(ToEuler(m_Rigidbody->Rotation()).y, aim) * k_DegreesToRadians;
    // The spin lasts for a whole step, however short the frame is.
    const float seconds = std::max(Clock::FrameTime(), Clock::StepLength());
    Vec3 spin = m_Rigidbody->AngularVelocity();
    spin.y = (spin.y + turn / seconds) * 0.5f;
    m_Rigidbody->SetAngularVelocity(spin);
}

} // namespace game
