// A stretch of a land, built from its recipe: everything that is seen of it and everything that is solid.
#pragma once

#include "tools/cook/land/Yielding.h"

namespace engine {

class Land {
public:
    // Recipe and book must outlast it.
    Land(const LandRecipe& recipe, const ModelBook& book, Stretch stretch);
    Land(const Land&) = delete;

    const LandRecipe& Recipe() const { return m_Relief.Recipe(); }
    const Relief& Form() const { return m_Relief; }
    const GroundMesh& Ground() const { return m_Ground; }
    std::optional<Vec3> PositionOf(const LandRecipe::Point& point) const { return m_Planter.PositionOf(point); }

    const Shape& PaintedGround() const { return m_PaintedGround; }
    const Shape& Water() const { return m_Water; }
    // Bridges, rails, rows and the walls around.
    const Shape& Works() const { return m_Works; }
    const std::vector<Yielding>& Fences() const { return m_Fences; }
    const std::vector<Planted>& Scatter() const { return m_Scatter; }

    bool Yields(const Planted& planted) const; // to a vehicle

    // Both as far as a vehicle can get. The floors are sorted by what they are to wheels.
    std::map<std::string, Shape> Floors() const;
    Shape Obstacles() const;

private:
    bool IsReachable(Vec3 position) const;

    Relief m_Relief;
    GroundMesh m_Ground;
    ModelShelf m_Shelf;
    Planter m_Planter;
    Shape m_PaintedGround, m_Water, m_Works, m_BridgeFloors, m_Walls;
    std::vector<Yielding> m_Fences;
    std::vector<Planted> m_Scatter;
};

} // namespace engine
