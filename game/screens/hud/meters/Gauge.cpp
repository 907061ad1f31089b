/*
 * Maps one share linearly onto an angle and a fill: with the default angles, 0.75 turns the needle
 * to 45 degrees.
 */
#include "game/screens/hud/meters/Gauge.h"

#include "engine/canvas/Image.h"

namespace game {

DESCRIBE(Gauge) {
    FIELD(Needle);
    FIELD(MinAngle);
    FIELD(MaxAngle);
    FIELD(Fill);
    FIELD(InversedFill);
    FIELD(FillMinMax);
}

void Gauge::Show(float share) const {
    Point(Needle, share);
    if (Fill)
        Fill->fillAmount = FillAt(share);
    // Fill limits of 0.1 and 0.9 turn 0.25 into 0.3 here, and 0.7 for the opposite.
    if (InversedFill)
        InversedFill->fillAmount = 1 - FillAt(share);
}

void Gauge::Point(Ref<Object> hand, float share) const {
    if (hand)
        hand->SetLocalEuler({0, 0, Lerp(MinAngle, MaxAngle, share)});
}

} // namespace game
