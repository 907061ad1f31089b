// Where a land's ground is worked or trodden, so that nothing grows by itself: its patches and footpaths.
#pragma once

#include "tools/cook/land/Relief.h"

namespace engine {

class BareGround {
public:
    explicit BareGround(const Relief& relief);

    // Below 0 on the patch.
    float Outside(const LandRecipe::Patch& patch, Vec3 position) const;
    // Of two that overlap, the later. Null where there is none.
    const LandRecipe::Patch* PatchAt(Vec3 position) const;
    // Whether a footpath comes within that distance.
    bool IsTrodden(Vec3 position, float reach) const;

    // Copies of the ground's faces, cut to the footpaths and lying just above it. They are too narrow to be cut out.
    Shape Footpaths(const Shape& ground) const;

private:
    // A straight piece of a footpath, in x and z.
    struct Step {
        const LandRecipe::Footpath* path;
        Vec2 from, to;
        std::array<Vec2, 4> outline; // anticlockwise

        float DistanceTo(Vec3 position) const;
    };

    void AddSteps(const LandRecipe::Footpath& path);

    const Relief& m_Relief;
    std::vector<Step> m_Steps;
};

} // namespace engine
