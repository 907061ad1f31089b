// Says what the ground of its object is made of: a grid of cells from the object's position along +x and +z, each with
// a weight for every layer of ground.
#pragma once

#include "engine/scene/Component.h"

namespace engine {

class Terrain final : public Component {
    DESCRIBED(Terrain)
public:
    // Of the cell under the point; empty outside the grid.
    std::span<const float> WeightsAt(const Vec3& point) const;

    void Validate(Validation& validation) override;

    Vec2 size{1}; // metres along x and z
    int columns = 1, rows = 1, layers = 0;
    std::vector<float> weights; // row by row, cell by cell, layer by layer

private:
    bool IsWhole() const { return columns > 0 && rows > 0 && std::ssize(weights) == columns * rows * layers; }
};

} // namespace engine
