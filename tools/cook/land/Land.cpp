/*
 * Puts a land together from its recipe and hands out what wheels and bodies touch. The constructor
 * shapes the relief and the ground first, since painting, roadworks and planting all measure
 * against them, and keeps the results. Floors and Obstacles are derived from these on demand, and
 * both drop what IsReachable puts too far out.
 */
#include "tools/cook/land/Land.h"

#include "tools/cook/land/GroundPainter.h"
#include "tools/cook/land/Roadworks.h"

namespace engine {

// Members are built in the order of their declaration, not of this list: relief, ground and shelf
// must be declared before the planter that takes them.
Land::Land(const LandRecipe& recipe, const ModelBook& book, Stretch stretch)
    : m_Relief(recipe), m_Ground(m_Relief, stretch), m_Shelf(book, recipe.palette),
      m_Planter(m_Relief, m_Ground, m_Shelf) {
    const GroundPainter painter(m_Relief, m_Ground);
    m_PaintedGround = painter.Painted();
    m_Water = painter.Water();

    Roadworks roadworks(m_Relief, m_Ground, m_Shelf);
    m_Fences = roadworks.Fences(stretch);
    m_Works = roadworks.Bridges(stretch);
    m_Works.Add(roadworks.Rails(stretch));
    m_Works.Add(roadworks.Rows(stretch));
    m_Works.Add(roadworks.Boundary(stretch));
    m_BridgeFloors = roadworks.BridgeFloors();
    m_Walls = roadworks.Walls();

    m_Scatter = m_Planter.PlantAll(stretch);
    std::ranges::copy(roadworks.SoftRows(stretch), std::back_inserter(m_Scatter));
}

std::map<std::string, Shape> Land::Floors() const {
    std::map<std::string, Shape> floors;
    const GroundPainter painter(m_Relief, m_Ground);
    // Sorts the uncut triangles and not the painted ones, so the cuts made for colour add no faces
    // here.
    for (const Face& face : m_Ground.Faces().faces)
        if (IsReachable(face.Center()))
            floors[painter.SurfaceOf(face)].Add(face);
    if (!m_BridgeFloors.faces.empty())
        floors["wood"].Add(m_BridgeFloors);
    return floors;
}

Shape Land::Obstacles() const {
    Shape obstacles = m_Works.Solid();
    obstacles.Add(m_Walls);
    // Plants that yield are left out, so they don't stand in the way as fixed obstacles.
    for (const Planted& planted : m_Scatter)
        if (!planted.model->solid.faces.empty() && IsReachable(planted.instance.position) && !Yields(planted)) {
            // A copy, as the model is shared by other plants and must stay in its own space.
            Shape solid = planted.model->solid;
            solid.Move([&](Vec3 corner) { return planted.ToWorld(corner); });
            obstacles.Add(solid);
        }
    return obstacles;
}

// The recipe must list the plant's model as living, and it needs a solid shape within reach;
// without one there is nothing to give way.
bool Land::Yields(const Planted& planted) const {
    return Recipe().living.contains(planted.model->recipe) && !planted.model->solid.faces.empty() &&
           IsReachable(planted.instance.position);
}

bool Land::IsReachable(Vec3 position) const {
    constexpr float k_Spare = 8; // a face's center may lie this far beyond a wall while a corner is within
    const auto holds = [](Stretch stretch, float value) {
        // Bounds from 0 to 100 let through centres between -8 and 108.
        return value > stretch.from - k_Spare && value < stretch.to + k_Spare;
    };
    return holds(Recipe().bounds, position.z) && holds(Roadworks::k_ReachableSides, m_Relief.SideOf(position));
}

} // namespace engine
