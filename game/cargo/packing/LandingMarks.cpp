/*
 * Lays a copy of the template tile under each of a package's lowest cells, as children of its own
 * object, after clearing those laid before.
 */
#include "game/cargo/packing/LandingMarks.h"

#include "game/cargo/CargoController.h"
#include "game/cargo/packing/PackingViewManager.h"

namespace game {

DESCRIBE(LandingMarks) {
    BASE(Component);
    FIELD(m_Tile);
}

void LandingMarks::ShowUnder(const PackageItemContent& item) {
    Hide();
    const std::vector<Vec3i> cells = item.GetAllRotatedCargoSlotCoords();
    // A package that reaches from y 1 to y 2 gets tiles at y 1 only.
    const int lowest = std::ranges::min(cells, {}, [](const Vec3i& cell) { return cell.y; }).y;
    for (const Vec3i& cell : cells)
        if (cell.y == lowest)
            m_Tile->Copy(CargoController::GetWorldPosForPackage(PackingViewManager::CargoSpace(), cell),
                         Quat(1, 0, 0, 0), &GetObject());
}

void LandingMarks::Hide() const {
    // Walks a copy, as destroying a tile may change the list.
    for (const Ref<Object>& tile : std::vector(GetObject().Children()))
        tile->Destroy();
}

} // namespace game
