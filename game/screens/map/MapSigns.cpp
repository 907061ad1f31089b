/*
 * Lays out the map's markers in one pass: a disc with a stalk gets a free place near its own, then
 * names go beside the discs where they fit. Lengths are in canvas units, so places read from the
 * map are first multiplied by the map scale. A shared list of taken areas starts with the valley
 * names and grows as discs and names are placed, so whatever comes earlier holds its ground. The
 * discs are finished before the first name is tried, and their stalks keep names off as well.
 */
#include "game/screens/map/MapSigns.h"

#include "engine/canvas/Rectangle.h"
#include "engine/canvas/layout/Layout.h"

namespace game {

namespace {

constexpr float k_Gap = 6;   // canvas units, as all below
constexpr float k_Step = 84; // by which a disc gives way
constexpr int k_MostSteps = 4;
constexpr float k_HalfMap = 108; // map units from its middle to where names would be cut off

struct Marked {
    // Points into the caller's vector, so a Marked must not outlive the call to Arrange.
    const MapInstance::PlacedMarker* placed;
    Vec2 foot; // on the map
    Ref<Rectangle> disc, stalk, name;
};

// From a place on the road to its disc.
struct Stalk {
    Vec2 foot, head;

    bool Crosses(const Rect& area) const {
        // Clips the stalk, in shares from 0 at the foot to 1 at the head, against the area on both
        // axes; they meet if some share is left. From (0, 0) to (0, 100), an area around x = 0
        // that spans 40 to 60 in y leaves 0.4 to 0.6. With the head at (0, 30) that range becomes
        // 1.33 to 2, beyond the head, so they don't meet.
        float from = 0, to = 1;
        for (const int axis : {0, 1}) {
            const float way = head[axis] - foot[axis];
            // Without movement along this axis the division below would be by zero. The stalk then
            // either misses the area altogether or isn't limited by this axis.
            if (Near(way, 0) && (foot[axis] < area.min[axis] || foot[axis] > area.max[axis]))
                return false;
            if (Near(way, 0))
                continue;
            const float least = (area.min[axis] - foot[axis]) / way, most = (area.max[axis] - foot[axis]) / way;
            from = std::max(from, std::min(least, most));
            to = std::min(to, std::max(least, most));
        }
        return from <= to;
    }
};

bool IsFree(const Rect& area, const std::vector<Rect>& taken) {
    return std::ranges::none_of(taken, [&](const Rect& other) { return area.Overlaps(other); });
}

// The names of the valleys, which stand on the map itself.
void FindTags(const Object& object, const Placement& place, float mapScale, std::vector<Rect>& tags) {
    for (const Ref<Object>& child : object.Children()) {
        // An inactive child hides its whole branch, so tags below it take up no room.
        if (!child->IsActiveSelf())
            continue;
        if (child->Name() == "Tag") {
            Layout::Rebuild(*child);
            const Placement tag = place.Below(*child);
            const Rect area = tag.area.Transformed(tag.toCanvas);
            tags.push_back({area.min * mapScale, area.max * mapScale});
        } else {
            FindTags(*child, place.Below(*child), mapScale, tags);
        }
    }
}

Ref<Rectangle> PartOf(Object& marker, std::string_view name) {
    const Ref<Object> part = marker.FindChild(name);
    return part ? part->Get<Rectangle>() : nullptr;
}

Rect Around(Vec2 center, Vec2 size) {
    return {center - size / 2.0f, center + size / 2.0f};
}

// The goal before the offers before the services: who comes later gives way.
int RankOf(const Marked& marked) {
    using enum MapMarkerKind;
    // The truck outranks even the goal, and kinds not named here share the last rank.
    const MapMarkerKind kind = marked.placed->marker.Kind;
    return kind == PlayerCar ? 0 : kind == MissionTo ? 1 : kind == MissionFrom ? 2 : 3;
}

// As near to the disc's own place as it can be, and on that side of the road.
Vec2 FindPlace(const Marked& marked, const std::vector<Rect>& taken, const std::vector<Rect>& tags) {
    const Vec2 home = marked.placed->discHome, size = marked.disc->Size() + k_Gap;
    // Step 0 is the home place itself; later steps move 84, 168, 252 and 336 units away. With a
    // positive home.y, step 1 tries offsets of (84, 0), (-84, 0), (42, 84) and (-42, 84).
    for (int steps = 0; steps <= k_MostSteps; ++steps)
        for (const Vec2& away : {Vec2(1, 0), Vec2(-1, 0), Vec2(0.5f, 1), Vec2(-0.5f, 1)}) {
            const Vec2 place = home + away * Vec2(1, Sign(home.y)) * (k_Step * float(steps));
            const Stalk stalk{marked.foot, marked.foot + place};
            if (IsFree(Around(stalk.head, size), taken) &&
                std::ranges::none_of(tags, [&](const Rect& tag) { return stalk.Crosses(tag); }))
                return place;
        }
    // With no free place left, the disc stays at home even if it overlaps something.
    return home;
}

void PutName(const Marked& marked, float mapScale, const std::vector<Stalk>& stalks, std::vector<Rect>& taken) {
    marked.name->GetObject().SetActive(true);
    Layout::Rebuild(marked.name->GetObject());
    const Vec2 size = marked.name->Size();
    const float inward = marked.foot.x > 0 ? -1.0f : 1.0f;
    const bool isChosen = marked.placed->isChosen;
    // The side towards the middle of the map comes first, then the outer one. The third attempt is
    // for a chosen marker alone: it takes the inward side without asking for room, so its name is
    // shown in any case.
    for (const auto& [side, isForced] : {std::pair(inward, false), {-inward, false}, {inward, true}}) {
        const Vec2 start = marked.disc->anchoredPosition + Vec2(side * (marked.disc->Size().x / 2 + k_Gap), 0);
        const Rect area = Around(marked.foot + start + Vec2(side * size.x / 2, 0), size);
        // At a map scale of 3, neither end of the name may be more than 324 units from the middle.
        const bool fits = IsFree(area, taken) && std::max(-area.min.x, area.max.x) <= k_HalfMap * mapScale &&
                          std::ranges::none_of(stalks, [&](const Stalk& stalk) { return stalk.Crosses(area); });
        if (isForced ? !isChosen : !fits)
            continue;
        // The pivot is the edge that faces the disc, so a longer name grows away from it.
        marked.name->pivot = {side > 0 ? 0 : 1, 0.5f};
        marked.name->anchoredPosition = start;
        return taken.push_back(area);
    }
    marked.name->GetObject().SetActive(false);
}

} // namespace

void MapSigns::Arrange(const Object& map, const std::vector<MapInstance::PlacedMarker>& markers, float mapScale) {
    std::vector<Marked> all;
    for (const MapInstance::PlacedMarker& placed : markers)
        if (const Ref<Rectangle> foot = placed.Rect())
            all.push_back({&placed, foot->anchoredPosition * mapScale, PartOf(*placed.object, "Disc"),
                           PartOf(*placed.object, "Stalk"), placed.hasName ? PartOf(*placed.object, "Name") : nullptr});
    std::erase_if(all, [](const Marked& marked) { return !marked.disc; });
    std::ranges::stable_sort(all, {}, RankOf);

    std::vector<Rect> tags;
    FindTags(map, {.area = map.Get<Rectangle>()->LocalRect()}, mapScale, tags);
    std::vector<Rect> taken = tags;
    std::vector<Stalk> stalks;
    for (const Marked& marked : all) {
        if (marked.stalk) {
            // The disc's position is relative to the foot, while stalks and taken areas are
            // relative to the map; hence the foot is added below.
            const Vec2 place = marked.disc->anchoredPosition = FindPlace(marked, taken, tags);
            stalks.push_back({marked.foot, marked.foot + place});
            marked.stalk->SetHeight(Length(place));
            // The stalk points up when unturned. A place of (84, 0) gives -90 degrees, which lays
            // it to the right.
            marked.stalk->GetObject().SetLocalRotation(
                AngleAxis(std::atan2(-place.x, place.y) * k_RadiansToDegrees, {0, 0, 1}));
        }
        taken.push_back(Around(marked.foot + marked.disc->anchoredPosition, marked.disc->Size()));
    }
    // Chosen markers get their names before others use up the room; both groups keep their order
    // by rank.
    std::ranges::stable_partition(all, [](const Marked& marked) { return marked.placed->isChosen; });
    for (const Marked& marked : all)
        if (marked.name)
            PutName(marked, mapScale, stalks, taken);
}

} // namespace game
