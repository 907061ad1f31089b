// Tilts the wheel on its object as the spring is compressed.
#pragma once

#include "engine/maths/Curve.h"
#include "game/Game.h"

namespace game {

class WheelController;

class CamberController final : public Component {
    DESCRIBED(CamberController)

    void OnCreate() override;
    void OnPhysicsStep() override;

    Curve camberCurve; // degrees over compression

private:
    Ref<WheelController> _wc;
};

} // namespace game
