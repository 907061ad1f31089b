// A Hermite curve through keys, constant outside its ends.
// In files: a list of [time, value, inTangent, outTangent]; [time, value] joins its neighbours in straight lines.
#pragma once

#include <initializer_list>
#include <vector>

namespace engine {

class Json;
class Reading;

struct CurveKey {
    float time = 0, value = 0, inTangent = 0, outTangent = 0;
    bool operator==(const CurveKey&) const = default;
};

struct Curve {
    std::vector<CurveKey> keys; // ordered by time

    Curve() = default;
    Curve(std::initializer_list<CurveKey> list) : keys(list) {}
    static Curve Line(float time0, float value0, float time1, float value1);

    float Evaluate(float time) const; // 0 without keys
    void AddKey(const CurveKey& key);
    // Gives a key the mean slope of the lines to its neighbours.
    void SmoothTangents(int index);

    bool operator==(const Curve&) const = default;
    void ReadJson(const Json& json, Reading&);
    Json WriteJson() const;
};

} // namespace engine
