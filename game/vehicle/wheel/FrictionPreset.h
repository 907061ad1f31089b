// A tyre's friction over its slip, from the four coefficients of Pacejka's magic formula.
#pragma once

#include "engine/maths/Curve.h"
#include "game/Game.h"

namespace game {

class FrictionPreset : public Asset {
    DESCRIBED(FrictionPreset)

    static float GetFrictionValue(float slip, const Vec4& p);

    // The formula, sampled. Call UpdateFrictionCurve after a change of BCDE.
    const Curve& GetCurve() const { return _curve; }
    void UpdateFrictionCurve();
    // -1 for a curve that is nowhere positive.
    float GetPeakSlip() const;

    void OnLoaded() override { UpdateFrictionCurve(); }

    Vec4 BCDE{10, 1.9f, 1, 0.97f}; // stiffness, shape, peak, curvature

    float peakSlip = 0.12f;

private:
    Curve _curve;
};

} // namespace game
