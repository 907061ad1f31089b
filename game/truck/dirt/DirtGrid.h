// Painted dirt, as cells in a box around the truck. Any body and any part shows it, and it has no seams.
#pragma once

#include "engine/maths/Color.h"
#include "game/Game.h"

#include <array>

namespace engine {
class Texture;
} // namespace engine

namespace game {

class UVDecal;

class DirtGrid {
public:
    static constexpr int k_Across = 12, k_Along = 24; // cells in x and in y; in z

    // The middles of the cells lie at whole numbers.
    static Mat4 CellsToTruck();

    bool IsClean() const { return m_IsClean; }
    // From 0 to 1, of the cell nearest to a point of the truck.
    float CoverAt(const Vec3& onTruck) const;

    void Clear() { *this = {}; }
    void Paint(const UVDecal& decal, const Mat4& truckToWorld, float seconds);
    // The slices along z follow each other in v; colours are times their cover.
    void WriteTo(Texture& texture) const;

private:
    std::array<Vec4, k_Across * k_Across * k_Along> m_Cells{};
    bool m_IsClean = true;
};

} // namespace game
