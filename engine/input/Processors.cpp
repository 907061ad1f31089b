/*
 * Reads the notation once into a list of steps and runs values through them in the order written.
 * The order matters: a dead zone behind a scaling measures the scaled length.
 */
#include "engine/input/Processors.h"

#include "engine/input/Notation.h"

#include <algorithm>
#include <stdexcept>

namespace engine {

Vec2 ApplyDeadZone(Vec2 value, float min, float max) {
    const float length = glm::length(value);
    // Also catches length 0, which must not reach the division. With min 0.2 and max 0.7, a length
    // of 0.45 becomes 0.5.
    if (length <= min)
        return Vec2(0.0f);
    return value / length * std::min(1.0f, (length - min) / (max - min));
}

Processors::Processors(std::string_view notation) {
    for (const NotationTerm& term : ParseNotation(notation)) {
        // Without parameters, lengths up to 1 pass unchanged and longer ones are cut to 1.
        if (term.name == "StickDeadzone" || term.name == "AxisDeadzone")
            m_Steps.push_back({.isDeadZone = true, .min = term.Parameter("min", 0), .max = term.Parameter("max", 1)});
        else if (term.name == "Scale")
            m_Steps.push_back({.factor = term.Parameter("factor", 1)});
        else if (term.name == "InvertVector2")
            m_Steps.push_back({.factor = -1.0f});
        else
            throw std::invalid_argument("There is no processor \"" + term.name + "\"");
    }
}

Vec2 Processors::Apply(Vec2 value) const {
    for (const Step& step : m_Steps)
        value = step.isDeadZone ? ApplyDeadZone(value, step.min, step.max) : value * step.factor;
    return value;
}

} // namespace engine
