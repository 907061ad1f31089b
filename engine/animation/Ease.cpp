/*
 * Turns a share of time into a share of change with one formula per curve, each leading from 0 to
 * 1.
 */
#include "engine/animation/Ease.h"

#include "engine/maths/Maths.h"

namespace engine {

float Eased(Ease ease, float t) {
    constexpr float overshoot = 1.70158f;
    const float left = 1 - t;
    switch (ease) {
    case Ease::Linear:
        break;
    case Ease::InQuad:
        return t * t;
    case Ease::OutQuad:
        return 1 - left * left;
    case Ease::InOutSine:
        return (1 - std::cos(k_Pi * t)) / 2;
    case Ease::OutCubic:
        return 1 - left * left * left;
    case Ease::OutBack:
        // At half the time this gives about 1.088, then sinks back to 1.
        return 1 - left * left * ((overshoot + 1) * left - overshoot);
    }
    return t;
}

} // namespace engine
