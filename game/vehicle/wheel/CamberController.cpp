/*
 * Sets the wheel's camber in each physics step from a curve over its spring compression; without a
 * WheelController it does nothing.
 */
#include "game/vehicle/wheel/CamberController.h"

#include "game/vehicle/wheel/WheelController.h"

namespace game {

DESCRIBE(CamberController) {
    BASE(Component);
    FIELD(camberCurve);
}

void CamberController::OnCreate() {
    _wc = Get<WheelController>();
}

void CamberController::OnPhysicsStep() {
    if (_wc)
        _wc->SetCamber(camberCurve.Evaluate(_wc->SpringCompression()));
}

} // namespace game
