/*
 * Stretches the range that worn sticks and triggers really cover to 0 to 1, and squeezes positions
 * back into it with the same limits.
 */
#include "engine/input/PadWear.h"

#include "engine/input/Processors.h"

namespace engine {
namespace {

constexpr float k_LeftStickRest = 0.26f;
constexpr float k_RightStickRest = 0.36f; // it turns views, which need no fine control and must not drift
constexpr float k_StickFull = 0.925f;
constexpr float k_TriggerRest = 0.12f;
constexpr float k_TriggerFull = 0.9f;

float RestOf(std::string_view stick) {
    return stick == "rightStick" ? k_RightStickRest : k_LeftStickRest;
}

} // namespace

Vec2 PadWear::StickPosition(std::string_view stick, Vec2 said) {
    return ApplyDeadZone(said, RestOf(stick), k_StickFull);
}

float PadWear::TriggerPosition(float said) {
    // A trigger that says 0.51 is at (0.51 - 0.12) / 0.78 = 0.5.
    return ApplyDeadZone({said, 0.0f}, k_TriggerRest, k_TriggerFull).x;
}

Vec2 PadWear::SaidByStick(std::string_view stick, Vec2 position) {
    const float length = glm::length(position);
    // Half way on the left stick becomes 0.26 + 0.5 * 0.665 = 0.5925. A position of 0 has no
    // direction to divide out and is returned as it is.
    return length > 0.0f ? position / length * Lerp(RestOf(stick), k_StickFull, length) : position;
}

float PadWear::SaidByTrigger(float position) {
    return Lerp(k_TriggerRest, k_TriggerFull, position);
}

} // namespace engine
