// Measures how steeply the way goes down under and ahead of a vehicle. Angles are degrees, positive downhill.
#pragma once

#include "game/Game.h"

#include <span>

namespace engine {
class RigidBody;
}

namespace game {

class WheelComponent;
class WheelController;

class SlopeProbe {
public:
    using Wheels = std::span<const std::unique_ptr<WheelComponent>>;

    // The reach is the metres for which a wheel in the air looks down for ground.
    SlopeProbe(const RigidBody& body, Wheels wheels, float reach);

    // The body's own pitch; in the air, that of the ground below.
    std::optional<float> NoseDownAngle() const;
    // From the ground at the front wheels to that so far ahead. None at a wall, or where it drops further than maxDrop.
    std::optional<float> LookAheadAngle(float distance, float maxDrop) const;

private:
    std::optional<float> FitGround() const;
    std::optional<float> GroundBelow(const WheelController& wheel) const; // its height
    std::optional<float> Cast(const Vec3& from, const Vec3& direction, float length, LayerMask layers) const;

    const RigidBody& m_Body;
    Wheels m_Wheels;
    float m_Reach;
    std::optional<Vec3> m_Heading; // level; none while the nose points nearly straight up or down
};

} // namespace game
