// Where the garage's camera stands for one category of parts, or for one skill.
#pragma once

#include "game/foundation/kinds/SkillType.h"
#include "game/truck/parts/CarPartType.h"

namespace game {

class GarageViewConfiguration final : public Asset {
    DESCRIBED(GarageViewConfiguration)

    CarPartType Category = CarPartType::Engine;
    game::SkillType SkillType = SkillType::None;
    Vec3 CameraRotation{0};
    Vec2 LookAroundStrength{15}; // degrees of yaw and pitch
    Vec3 CameraOffset{0};        // what it looks at
    float CameraDistance = 0;
    float FOV = 60;
    float CameraClippingNear = 0;
};

} // namespace game
