#include "game/cargo/CargoController.h"

#include "engine/render/Drawable.h"
#include "game/cargo/PackagesDatabase.h"
#include "game/cargo/packing/PackingViewManager.h"

namespace game {

DESCRIBE(CargoController) {
    BASE(Component);
}

Ref<CargoController> CargoController::PlayerCargo() {
    return nullptr;
}

Ref<CargoController> CargoController::PackingCargo() {
    const Ref<PackingViewManager> packing = PackingViewManager::ActiveInstance();
    return packing ? packing->CargoController : nullptr;
}

Ref<CargoSpaceSettings> CargoController::CurrentCargoSpace() const {
    return nullptr;
}

void CargoController::ApplyBrightnessMaterials(Object& root, SceneBrightnessLevel level) {
    const auto& replacements = PackagesDatabase::GetMaterialReplacements(level);
    for (const auto& drawable : root.FindAllInChildren<Drawable>())
        for (Ref<Material>& material : drawable->materials)
            if (const auto found = replacements.find(material); found != replacements.end())
                material = found->second;
}

} // namespace game
