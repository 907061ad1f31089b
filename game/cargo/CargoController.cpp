#include "game/cargo/CargoController.h"

#include "engine/render/Drawable.h"
#include "game/cargo/PackagesDatabase.h"
#include "game/cargo/packing/PackingViewManager.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"

namespace game {

DESCRIBE(CargoController) {
    BASE(Component);
    OPERATION(CurrentCargoSpace);
}

Ref<CargoController> CargoController::PlayerCargo() {
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    return truck && truck->CargoControllerTransform() ? truck->CargoControllerTransform()->Get<CargoController>()
                                                      : nullptr;
}

Ref<CargoController> CargoController::PackingCargo() {
    const Ref<PackingViewManager> packing = PackingViewManager::ActiveInstance();
    return packing ? packing->CargoController : nullptr;
}

Ref<CargoSpaceSettings> CargoController::CurrentCargoSpace() const {
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    return truck && truck->Setup() ? truck->Setup()->Configuration.CargoSpace : nullptr;
}

void CargoController::ApplyBrightnessMaterials(Object& root, SceneBrightnessLevel level) {
    const auto& replacements = PackagesDatabase::GetMaterialReplacements(level);
    for (const auto& drawable : root.FindAllInChildren<Drawable>())
        for (Ref<Material>& material : drawable->materials)
            if (const auto found = replacements.find(material); found != replacements.end())
                material = found->second;
}

} // namespace game
