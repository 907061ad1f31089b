// Colours a land's triangles, floods it, and says which surface each triangle is to wheels.
#pragma once

#include "tools/cook/land/BareGround.h"
#include "tools/cook/land/GroundMesh.h"

namespace engine {

class GroundPainter {
public:
    static constexpr const char* k_MudSurface = "mud";
    static constexpr float k_WetMudShare = 0.1f; // the wet sheet lies this much of a pit's depth under its rim

    GroundPainter(const Relief& relief, const GroundMesh& ground);

    // Faces are cut along cliffs, shores, pits, regions and the course, so that those have clean edges.
    Shape Painted() const;
    Shape Water() const;
    std::string SurfaceOf(const Face& face) const;

private:
    bool IsRoadBed(Vec3 position) const;
    float AboveBeach(Vec3 position) const;
    float InDitch(Vec3 position) const;
    float BesideCourse(Vec3 position) const;
    const LandRecipe::Paving& PavingAt(Vec3 position) const;

    Paint RoadPaint(Vec3 position) const;
    Paint GrassPaint(Vec3 position, const LandRecipe::Region& region) const;
    Paint CliffPaint(Vec3 position) const;
    Shape WetMud(Shape pits) const;
    Shape Layered(Shape cliffs, const LandRecipe::Strata& strata) const;
    Vec3 OnEvenCrest(Vec3 corner) const;

    const Relief& m_Relief;
    const GroundMesh& m_Ground;
    const LandRecipe& m_Land;
    BareGround m_Bare;
};

} // namespace engine
