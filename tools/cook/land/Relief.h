// The form of a land as functions of (side, z): the road's bed, the hills, hollows and levelled places, and the water.
#pragma once

#include "tools/cook/land/LandRecipe.h"

namespace engine {

class Relief {
public:
    static constexpr float k_Verge = 1; // the road's bed goes on this far beyond its width

    explicit Relief(const LandRecipe& land);

    const LandRecipe& Recipe() const { return m_Land; }

    float X(float side, float z) const;
    float SideOf(Vec3 position) const;
    // Of the road, in radians from +z towards +x.
    float Heading(float z) const;
    // Of a point's model, which faces the road.
    float YawOf(const LandRecipe::Point& point) const;
    // How far beyond the road's edge a side lies; below 0 on the road.
    float Margin(float side, float z) const;

    // The smooth, banked road, also where it is a bridge.
    Vec3 Road(float side, float z) const;
    Vec3 Ground(float side, float z) const;
    // Where there is no water, this lies below the ground.
    float WaterLevel(float side, float z) const;

    // From the course's middle line; very large where there is no course.
    float CourseDistance(float side, float z) const;
    // From a creek's middle line, in its half widths.
    float CreekDistance(float side, float z) const;
    // The same for one creek, below 0 on its lower z.
    float CreekOffset(size_t creek, float side, float z) const;
    // Of the water in a creek's middle, which never rises with the side.
    float CreekLevel(size_t creek, float side) const;
    // Below 1 in a mud pit, ragged at the rim.
    float MudDistance(Vec3 position) const;
    // The z at which a place reads the table of regions, so that their borders meander.
    float RegionZ(Vec3 position) const;
    const LandRecipe::Region& RegionAt(Vec3 position) const { return m_Land.RegionAt(RegionZ(position)); }

private:
    struct Footing {
        float side, z, radius, height;
    };

    float UncarvedHeight(float side, float z) const;
    float RoadBed(float side, float z) const;
    float Hills(float side, float z, float beyond) const;
    float WithCourse(float height, float side, float z) const;
    float WithCreeks(float height, float side, float z) const;
    float WithFootings(float height, float side, float z) const;
    std::vector<float> TraceBed(const LandRecipe::Creek& creek) const;
    float CreekBed(size_t creek, float side) const;

    const LandRecipe& m_Land;
    std::vector<Footing> m_Footings;
    std::vector<std::vector<float>> m_CreekBeds; // for each creek a height for every metre of side
};

} // namespace engine
