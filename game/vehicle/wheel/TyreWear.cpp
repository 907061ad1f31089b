/*
 * Adds up a tyre's wear over time and lowers its grip to match. OnCreate remembers the grips that
 * the wheel starts with; while the component is enabled, a routine turns slip and load into wear
 * at a fixed interval and writes both grips back.
 */
#include "game/vehicle/wheel/TyreWear.h"

#include "engine/physics/RigidBody.h"
#include "game/vehicle/wheel/WheelInterface.h"

namespace game {

DESCRIBE(TyreWear) {
    BASE(Component);
    FIELD(wearRate);
    FIELD(maxGripReduction);
    FIELD(loadWearContribution);
    FIELD(lateralSlipWearContribution);
    FIELD(longitudinalSlipWearContribution);
    FIELD(updateRate);
    FIELD(wear);
}

void TyreWear::OnCreate() {
    _wc = Get<WheelInterface>();
    if (!_wc)
        return;
    _initLatGrip = _wc->LateralFrictionGrip();
    _initLngGrip = _wc->LongitudinalFrictionGrip();
}

void TyreWear::OnEnable() {
    _routine = StartRoutine(WearDown());
}

Routine TyreWear::WearDown() {
    while (_wc) {
        wear = Clamp01(wear + WearPerSecond() * updateRate);
        // Taken from the first grip, so that reductions don't pile up. At full wear the default
        // leaves 1 - 0.4 = 0.6. A grip set elsewhere is overwritten at the next update.
        _wc->SetLateralFrictionGrip(_initLatGrip - maxGripReduction * wear);
        _wc->SetLongitudinalFrictionGrip(_initLngGrip - maxGripReduction * wear);
        co_await Seconds{updateRate};
    }
}

float TyreWear::WearPerSecond() const {
    const Ref<RigidBody> body = _wc->ParentRigidbody();
    // This is a squared speed: up to about 0.7 m/s nothing wears.
    if (!body || LengthSquared(body->Velocity()) <= 0.5f)
        return 0;
    const float slip = std::abs(_wc->LongitudinalSlip()) * longitudinalSlipWearContribution +
                       std::abs(_wc->LateralSlip()) * lateralSlipWearContribution;
    return wearRate * loadWearContribution * InverseLerp(0, _wc->MaxLoad(), _wc->Load()) * slip;
}

} // namespace game
