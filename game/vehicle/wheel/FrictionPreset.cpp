/*
 * Samples the friction formula into a curve and finds the slip at which that curve peaks, so that
 * a tyre can look both up instead of working out the formula.
 */
#include "game/vehicle/wheel/FrictionPreset.h"

namespace game {

DESCRIBE(FrictionPreset) {
    BASE(Asset);
    FIELD(BCDE);
    STATE(peakSlip);
}

float FrictionPreset::GetFrictionValue(float slip, const Vec4& p) {
    const float x = p.x * std::abs(slip);
    return p.z * std::sin(p.y * std::atan(x - p.w * (x - std::atan(x))));
}

void FrictionPreset::UpdateFrictionCurve() {
    constexpr int k_Keys = 20, k_CloseKeys = 11; // close together around the peak
    _curve = {};
    float slip = 0;
    for (int key = 0; key < k_Keys; ++key) {
        _curve.AddKey({slip, GetFrictionValue(slip, BCDE)});
        // Keys 0 to 11 lie 0.02 apart and reach 0.22; the rest lie 0.1 apart and end at 1.02, just
        // past what GetPeakSlip searches.
        slip += key < k_CloseKeys ? 0.02f : 0.1f;
    }
    for (int key = 0; key < k_Keys; ++key)
        _curve.SmoothTangents(key);
    // Has to come last, since it reads the smoothed curve.
    peakSlip = GetPeakSlip();
}

float FrictionPreset::GetPeakSlip() const {
    float peak = -1, highest = 0;
    for (int percent = 0; percent < 100; ++percent) {
        const float slip = static_cast<float>(percent) / 100;
        if (const float value = _curve.Evaluate(slip); value > highest) {
            highest = value;
            peak = slip;
        }
    }
    return peak;
}

} // namespace game
