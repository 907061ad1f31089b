#include "game/cargo/packing/PackingViewManager.h"

#include "engine/scene/Assets.h"
#include "game/cargo/CargoController.h"
#include "game/truck/parts/CargoSpaceSettings.h"

namespace game {

DESCRIBE(PackingViewManager) {
    BASE(Component);
    FIELD(CargoController);
}

namespace {

Ref<CargoSpaceSettings> StartingBed() {
    return Assets::Load<CargoSpaceSettings>("BED_Small");
}

} // namespace

Vec3i PackingViewManager::CargoSpace() {
    return StartingBed()->CargoSize;
}

int PackingViewManager::CargoMaxHeight() {
    return StartingBed()->MaxHeight();
}

} // namespace game
