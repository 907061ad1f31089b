/*
 * Draws start values between two ends and converts the ranges from and to JSON, where a range with
 * equal ends is written as a single value.
 */
#include "engine/render/particles/Ranges.h"

#include "engine/core/Kind.h"
#include "engine/core/Random.h"

namespace engine {
namespace {

template <class T>
void ReadEnds(const Json& json, T& min, T& max, Reading& reading) {
    // Anything but a list of exactly two is read as a constant, into both ends.
    const bool isPair = json.IsArray() && json.Items().size() == 2;
    FromJson(isPair ? json.Items()[0] : json, min, reading);
    FromJson(isPair ? json.Items()[1] : json, max, reading);
}

template <class T>
Json WriteEnds(const T& min, const T& max) {
    return min == max ? ToJson(min) : ToJson(std::array{min, max});
}

} // namespace

float FloatRange::Pick() const {
    return min == max ? min : Lerp(min, max, Random::Value());
}

void FloatRange::ReadJson(const Json& json, Reading& reading) {
    ReadEnds(json, min, max, reading);
}

Json FloatRange::WriteJson() const {
    return WriteEnds(min, max);
}

Color ColorRange::Pick() const {
    // One draw serves the whole colour, so the result lies on the line between the two and
    // channels do not vary separately.
    return min == max ? min : Lerp(min, max, Random::Value());
}

void ColorRange::ReadJson(const Json& json, Reading& reading) {
    ReadEnds(json, min, max, reading);
}

Json ColorRange::WriteJson() const {
    return WriteEnds(min, max);
}

} // namespace engine
