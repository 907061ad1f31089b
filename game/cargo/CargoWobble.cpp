/*
 * Chooses which packages may rattle by walking the objects at and below this one. A package counts
 * only while its object is active and has a DestructionAudioController.
 */
#include "game/cargo/CargoWobble.h"

#include "game/audio/impacts/DestructionAudioController.h"
#include "game/cargo/PackageIdentifier.h"

namespace game {

DESCRIBE(CargoWobble) {
    BASE(Component);
}

// It runs on most knocks, so it walks the tree and makes no list.
void CargoWobble::UpdateAudibleCargoWobble() {
    audibleCargos.clear();
    uniqueMaterialTypes.clear();
    GetObject().VisitTree([this](Object& object) {
        const Ref<PackageIdentifier> package = object.Get<PackageIdentifier>();
        if (!package || !package->Package || !object.IsActive() || !object.Get<DestructionAudioController>())
            return;
        const PackageInfo::MaterialType material = package->Package->materialTypes;
        // Tested before the material is recorded, as the choice below needs it too. Three Human
        // packages and two of one other material give four entries.
        const bool isNew = std::ranges::count(uniqueMaterialTypes, material) == 0;
        if (isNew)
            uniqueMaterialTypes.push_back(material);
        if (isNew || material == PackageInfo::MaterialType::Human)
            audibleCargos.push_back(&object);
    });
}

} // namespace game
