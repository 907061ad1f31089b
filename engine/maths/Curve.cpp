/*
 * Evaluates and edits curves made of cubic Hermite pieces, and converts them to and from JSON
 * lists. Everything relies on the keys being ordered by time: AddKey inserts at the right place
 * and ReadJson checks each key against the one before. Tangents are slopes in value per unit of
 * time, so Evaluate multiplies them by the span between two keys before blending.
 */
#include "engine/maths/Curve.h"

#include "engine/core/Json.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {
float Slope(const CurveKey& from, const CurveKey& to) {
    return to.time == from.time ? 0 : (to.value - from.value) / (to.time - from.time);
}
} // namespace

Curve Curve::Line(float time0, float value0, float time1, float value1) {
    const float slope = Slope({time0, value0}, {time1, value1});
    return {{time0, value0, slope, slope}, {time1, value1, slope, slope}};
}

float Curve::Evaluate(float time) const {
    if (keys.empty())
        return 0;
    // Negated so that a NaN time ends here too. A single key is always answered by this test or
    // the next, so the search below has two keys at least.
    if (!(time > keys.front().time))
        return keys.front().value;
    if (time >= keys.back().time)
        return keys.back().value;
    const CurveKey* to = keys.data() + 1;
    // Stops at the last key at the latest, since time lies before it. It passes every key at an
    // equal time, which keeps span above zero.
    while (to->time <= time)
        ++to;
    const CurveKey& from = to[-1];
    if (std::isinf(from.outTangent) || std::isinf(to->inTangent))
        return from.value; // a step
    const float span = to->time - from.time, rise = to->value - from.value;
    const float t = (time - from.time) / span;
    const float m0 = from.outTangent * span, m1 = to->inTangent * span;
    // With rise 1, flat tangents and t 0.5 this adds 0.5 * (0.5 * (3 - 1)) = 0.5.
    return from.value + t * (m0 + t * (3 * rise - 2 * m0 - m1 + t * (m0 + m1 - 2 * rise)));
}

void Curve::AddKey(const CurveKey& key) {
    // A key goes behind those that share its time.
    keys.insert(std::ranges::upper_bound(keys, key.time, {}, &CurveKey::time), key);
}

void Curve::SmoothTangents(int index) {
    CurveKey& key = keys.at(index);
    const bool hasBefore = index > 0, hasAfter = index + 1 < std::ssize(keys);
    const float sum = (hasBefore ? Slope(keys[index - 1], key) : 0) + (hasAfter ? Slope(key, keys[index + 1]) : 0);
    // An end key takes the slope of its only side, a lone key 0.
    key.inTangent = key.outTangent = hasBefore && hasAfter ? sum / 2 : sum;
}

void Curve::ReadJson(const Json& json, Reading&) {
    const auto items = json.Items();
    keys.clear();
    for (const Json& item : items) {
        const auto numbers = item.Items();
        if (numbers.size() != 2 && numbers.size() != 4)
            item.Fail("a curve's key is [time, value] or [time, value, inTangent, outTangent]");
        CurveKey key{numbers[0].AsFloat(), numbers[1].AsFloat()};
        if (!keys.empty() && key.time < keys.back().time)
            item.Fail("a curve's keys stand in the order of their times");
        if (numbers.size() == 4)
            key = {key.time, key.value, numbers[2].AsFloat(), numbers[3].AsFloat()};
        keys.push_back(key);
    }
    // Slopes need both neighbours, so they wait until all keys are read: [0, 0] and [2, 4] get 2
    // between them.
    for (size_t i = 1; i < keys.size(); ++i) {
        if (items[i - 1].Items().size() == 2)
            keys[i - 1].outTangent = Slope(keys[i - 1], keys[i]);
        if (items[i].Items().size() == 2)
            keys[i].inTangent = Slope(keys[i - 1], keys[i]);
    }
}

Json Curve::WriteJson() const {
    Json list = Json::Array();
    for (const CurveKey& key : keys)
        list.Add(Json::Array({key.time, key.value, key.inTangent, key.outTangent}));
    return list;
}

} // namespace engine
