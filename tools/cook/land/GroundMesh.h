// The triangles of a land: columns that follow the road and grow coarser away from it, finer where small forms lie.
#pragma once

#include "tools/cook/land/Relief.h"

#include <unordered_map>

namespace engine {

class GroundMesh {
public:
    struct Spot {
        float height = 0;
        float upness = 1; // the y of the normal
    };

    GroundMesh(const Relief& relief, Stretch stretch);

    const Shape& Faces() const { return m_Shape; }
    // On the triangles themselves, which between their corners differ from the relief. None beyond the edge.
    std::optional<Spot> At(float x, float z) const;
    // The y of the mean normal of the triangles around a place.
    float UpnessAround(Vec3 position) const;

private:
    void SortIntoSquares();

    Shape m_Shape;
    std::unordered_map<int64_t, std::vector<uint32_t>> m_Squares;
};

} // namespace engine
