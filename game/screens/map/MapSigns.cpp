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
    const MapInstance::PlacedMarker* placed;
    Vec2 foot; // on the map
    Ref<Rectangle> disc, stalk, name;
};

bool IsFree(const Rect& area, const std::vector<Rect>& taken) {
    return std::ranges::none_of(taken, [&](const Rect& other) { return area.Overlaps(other); });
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
    const MapMarkerKind kind = marked.placed->marker.Kind;
    return kind == PlayerCar ? 0 : kind == MissionTo ? 1 : kind == MissionFrom ? 2 : 3;
}

// As near to the disc's own place as it can be, and on that side of the road.
Vec2 FindPlace(const Marked& marked, const std::vector<Rect>& taken) {
    const Vec2 home = marked.placed->discHome, size = marked.disc->Size() + k_Gap;
    for (int steps = 0; steps <= k_MostSteps; ++steps)
        for (const Vec2& away : {Vec2(1, 0), Vec2(-1, 0), Vec2(0.5f, 1), Vec2(-0.5f, 1)}) {
            const Vec2 place = home + away * Vec2(1, Sign(home.y)) * (k_Step * float(steps));
            if (IsFree(Around(marked.foot + place, size), taken))
                return place;
        }
    return home;
}

void PutName(const Marked& marked, float mapScale, std::vector<Rect>& taken) {
    marked.name->GetObject().SetActive(true);
    Layout::Rebuild(marked.name->GetObject());
    const Vec2 size = marked.name->Size();
    const float inward = marked.foot.x > 0 ? -1.0f : 1.0f;
    for (const float side : {inward, -inward}) {
        const Vec2 start = marked.disc->anchoredPosition + Vec2(side * (marked.disc->Size().x / 2 + k_Gap), 0);
        const Rect area = Around(marked.foot + start + Vec2(side * size.x / 2, 0), size);
        if (!IsFree(area, taken) || std::max(-area.min.x, area.max.x) > k_HalfMap * mapScale)
            continue;
        marked.name->pivot = {side > 0 ? 0 : 1, 0.5f};
        marked.name->anchoredPosition = start;
        return taken.push_back(area);
    }
    marked.name->GetObject().SetActive(false);
}

} // namespace

void MapSigns::Arrange(const std::vector<MapInstance::PlacedMarker>& markers, float mapScale) {
    std::vector<Marked> all;
    for (const MapInstance::PlacedMarker& placed : markers)
        if (const Ref<Rectangle> foot = placed.Rect())
            all.push_back({&placed, foot->anchoredPosition * mapScale, PartOf(*placed.object, "Disc"),
                           PartOf(*placed.object, "Stalk"), placed.hasName ? PartOf(*placed.object, "Name") : nullptr});
    std::erase_if(all, [](const Marked& marked) { return !marked.disc; });
    std::ranges::stable_sort(all, {}, RankOf);

    std::vector<Rect> taken;
    for (const Marked& marked : all) {
        if (marked.stalk) {
            const Vec2 place = marked.disc->anchoredPosition = FindPlace(marked, taken);
            marked.stalk->SetHeight(Length(place));
            marked.stalk->GetObject().SetLocalRotation(
                AngleAxis(std::atan2(-place.x, place.y) * k_RadiansToDegrees, {0, 0, 1}));
        }
        taken.push_back(Around(marked.foot + marked.disc->anchoredPosition, marked.disc->Size()));
    }
    for (const Marked& marked : all)
        if (marked.name)
            PutName(marked, mapScale, taken);
}

} // namespace game
