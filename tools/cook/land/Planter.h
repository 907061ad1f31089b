// Decides where a land's plants, stones and buildings stand.
#pragma once

#include "engine/content/ScatterData.h"
#include "tools/cook/land/BareGround.h"
#include "tools/cook/land/GroundMesh.h"
#include "tools/cook/land/ModelShelf.h"

namespace engine {

struct Planted {
    const ModelShelf::Model* model = nullptr;
    ScatterInstance instance;
    LandRecipe::Habit habit = LandRecipe::Habit::Lone;
    const ModelShelf::Model* cut = nullptr; // what is left of a crop

    Vec3 ToWorld(Vec3 local) const;
};

class Planter {
public:
    Planter(const Relief& relief, const GroundMesh& ground, ModelShelf& shelf);

    // The recipe's points, then all that grows, as far as there is ground for it.
    std::vector<Planted> PlantAll(Stretch stretch);
    // On the ground, or on the water if its model floats. None beyond the ground's edge.
    std::optional<Vec3> PositionOf(const LandRecipe::Point& point) const;

private:
    struct Site {
        Vec3 position;
        float side, margin;
    };

    void PlantPoints(std::vector<Planted>& planted);
    void TrySquare(const LandRecipe::Plant& plant, int column, int row, int seed, std::vector<Planted>& planted);
    float Liking(const LandRecipe::Plant& plant, const Site& site) const;
    bool HasRoom(const LandRecipe::Plant& plant, const Site& site, float dice) const;
    bool LeavesViewFree(const Planted& planted, float side) const;
    // Whether a truck fits between it and all that stands.
    static bool LeavesWayThrough(const Planted& candidate, const std::vector<Planted>& planted);

    const Relief& m_Relief;
    const LandRecipe& m_Land;
    const GroundMesh& m_Ground;
    ModelShelf& m_Shelf;
    BareGround m_Bare;
};

} // namespace engine
