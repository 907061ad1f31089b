// The camera's values for one category of parts, and what the truck does while that category is looked at.
#pragma once

#include "game/truck/parts/CarPartType.h"

namespace game {

class GarageViewConfiguration;

class BaseGarageViewSetup {
public:
    static std::unique_ptr<BaseGarageViewSetup> For(CarPartType category);
    virtual ~BaseGarageViewSetup() = default;

    void Init(const GarageViewConfiguration& config);
    virtual void SnapIn() {}
    virtual void SnapOut() {}

    float CameraDistance = 0;
    Vec3 CameraRotation{0};
    Vec2 LookAroundStrength{0};
    Vec3 CameraOffset{0};
    float FOV = 0;
    float ClippingNear = 0;
};

// The only one that moves anything: it opens the bonnet.
class EngineGarageViewSetup final : public BaseGarageViewSetup {
public:
    void SnapIn() override { SetHoodOpened(true); }
    void SnapOut() override { SetHoodOpened(false); }

private:
    static void SetHoodOpened(bool isOpened);
};

} // namespace game
