#include "game/cargo/PackageIdentifier.h"

#include "engine/physics/RigidBody.h"
#include "game/truck/PlayerCar.h"

namespace game {

DESCRIBE(PackageIdentifier) {
    BASE(Component);
    FIELD(m_Rigidbody);
    STATE(m_InsideTrunk);
}

std::vector<PositionWithRotation> PackageIdentifier::GenerateLastPositionsList() const {
    const RigidBody& truck = *PlayerCar::ActiveInstance()->CarRigidbody;
    const Quat toTruck = Inverse(truck.Rotation());
    return {{toTruck * (m_Rigidbody->Position() - truck.Position()), toTruck * m_Rigidbody->Rotation()}};
}

PositionWithRotation PackageIdentifier::GetPositionAt(std::span<const PositionWithRotation> poses, float t) {
    if (poses.empty())
        return {};
    const float place = Clamp01(t) * float(poses.size() - 1);
    const size_t index = size_t(place);
    const PositionWithRotation &from = poses[index], &to = poses[std::min(index + 1, poses.size() - 1)];
    const float share = place - float(index);
    return {Lerp(from.Position, to.Position, share), Slerp(from.Rotation, to.Rotation, share)};
}

} // namespace game
