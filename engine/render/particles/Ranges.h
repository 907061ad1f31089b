// Start values of particles: a constant, or two between which each particle draws its own.
#pragma once

#include "engine/maths/Color.h"

namespace engine {

class Json;
class Reading;

// In files: a number or [min, max].
struct FloatRange {
    float min = 0, max = 0;

    FloatRange() = default;
    FloatRange(float constant) : min(constant), max(constant) {}
    FloatRange(float low, float high) : min(low), max(high) {}

    float Pick() const;

    bool operator==(const FloatRange&) const = default;
    void ReadJson(const Json& json, Reading& reading);
    Json WriteJson() const;
};

// In files: a colour or a list of two.
struct ColorRange {
    Color min, max;

    ColorRange() = default;
    ColorRange(const Color& constant) : min(constant), max(constant) {}
    ColorRange(const Color& one, const Color& other) : min(one), max(other) {}

    Color Pick() const;

    bool operator==(const ColorRange&) const = default;
    void ReadJson(const Json& json, Reading& reading);
    Json WriteJson() const;
};

} // namespace engine
