/*
 * Describes the fields of a cargo bed on top of those of BaseCarSettings, and offers TotalSlots,
 * which gives 12 for the default size of 2 by 3 by 2.
 */
#include "game/truck/parts/CargoSpaceSettings.h"

#include "engine/render/Mesh.h"

namespace game {

DESCRIBE(CargoSpaceSettings) {
    BASE(BaseCarSettings);
    FIELD(CargoSize);
    FIELD(CargoOffset);
    FIELD(BodyCargoMesh);
    FIELD(PackingBodyWireframe);
    FIELD(IsFullyEnclosed);
    FIELD(PackingCameraFOV);
    FIELD(OverridePackingCameraPlacement);
    FIELD(PackingCameraHeight);
    FIELD(PackingCameraDistance);
    FIELD(MaxStackHeight);
    OPERATION(TotalSlots);
}

} // namespace game
