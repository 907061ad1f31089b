/*
 * Keeps dirt as colour and cover in a box of cells that moves with the truck. Paint blends a decal
 * into the cells it overlaps, CoverAt reads one cell back, and WriteTo turns them all into bytes
 * for a texture. They share one order of cells, with x running fastest, then y, then z.
 */
#include "game/truck/dirt/DirtGrid.h"

#include "engine/render/Material.h"
#include "engine/render/Texture.h"
#include "game/truck/dirt/UVDecal.h"

namespace game {

Mat4 DirtGrid::CellsToTruck() {
    // With cells 0.22 wide, x runs from -1.21 to 11 * 0.22 - 1.21 = 1.21, and z from -2.53 to
    // 2.53.
    return ComposeMatrix(Vec3(-1.21f, 0, -2.53f), {}, Vec3(0.22f));
}

float DirtGrid::CoverAt(const Vec3& onTruck) const {
    const Vec3 place(glm::inverse(CellsToTruck()) * Vec4(onTruck, 1));
    // A point outside the box gets the cover of the nearest cell at its edge.
    const glm::ivec3 cell = glm::clamp(glm::round(place), Vec3(0), Vec3(k_Across, k_Across, k_Along) - 1.0f);
    return m_Cells[(cell.z * k_Across + cell.y) * k_Across + cell.x].w;
}

void DirtGrid::Paint(const UVDecal& decal, const Mat4& truckToWorld, float seconds) {
    const PropertyBlock& look = decal.DecalMaterial->properties;
    const Color* color = look.Find<Color>("_Color");
    const float* rate = look.Find<float>("_Rate");
    const Vec4 paint = color ? Vec4(color->r, color->g, color->b, 1) : Vec4(1);
    // Exponential, so that two short frames cover as much as one of their summed length.
    const float share = rate ? 1 - std::exp(-*rate * seconds) : 1;

    const Mat4 toDecal = glm::inverse(decal.GetObject().WorldMatrix()) * truckToWorld * CellsToTruck();
    for (int index = 0; Vec4 & cell : m_Cells) {
        const Vec4 middle(index % k_Across, index / k_Across % k_Across, index / (k_Across * k_Across), 1);
        if (const float cover = share * decal.StrengthAt(Vec3(toDecal * middle)); cover > 0) {
            // Cells start at zero, so the colour stays multiplied by the cover: half a coat of red
            // gives (0.5, 0, 0, 0.5).
            cell += (paint - cell) * cover;
            m_IsClean = false;
        }
        ++index;
    }
}

void DirtGrid::WriteTo(Texture& texture) const {
    auto byte = texture.EditPixels().begin();
    for (const Vec4& cell : m_Cells)
        for (int channel = 0; channel < 4; ++channel)
            *byte++ = std::uint8_t(RoundToInt(255 * Clamp01(cell[channel])));
}

} // namespace game
