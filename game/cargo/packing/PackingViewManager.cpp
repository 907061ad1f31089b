#include "game/cargo/packing/PackingViewManager.h"

#include "game/cargo/CargoController.h"
#include "game/truck/parts/CarPartsDatabase.h"

namespace game {

DESCRIBE(PackingViewManager) {
    BASE(Component);
    FIELD(CargoController);
}

namespace {

Ref<CargoSpaceSettings> StartingBed() {
    return CarPart::SettingOf<CargoSpaceSettings>(CarPartsDatabase::GetDefaultCarPart(CarPartType::CargoSpace));
}

} // namespace

Vec3i PackingViewManager::CargoSpace() {
    return StartingBed()->CargoSize;
}

int PackingViewManager::CargoMaxHeight() {
    return StartingBed()->MaxHeight();
}

} // namespace game
