// A cargo bed: its grid of cells, and how the packing view looks at it.
#pragma once

#include "game/truck/parts/BaseCarSettings.h"

namespace engine {
class Mesh;
}

namespace game {

class CargoSpaceSettings final : public BaseCarSettings {
    DESCRIBED(CargoSpaceSettings)

    int MaxHeight() const { return std::max(MaxStackHeight, CargoSize.y); }
    int TotalSlots() const { return CargoSize.x * CargoSize.y * CargoSize.z; }

    Vec3i CargoSize{2, 3, 2}; // cells; y is the height
    Vec3 CargoOffset{0};
    Ref<Mesh> BodyCargoMesh;          // for the truck's main collider
    Ref<Object> PackingBodyWireframe; // a template
    bool IsFullyEnclosed = false;
    float PackingCameraFOV = 84.7f; // degrees
    bool OverridePackingCameraPlacement = false;
    float PackingCameraHeight = 1.67f, PackingCameraDistance = 3.05f; // m
    int MaxStackHeight = 0;                                           // cells
};

} // namespace game
