/*
 * Puts the truck at the world save point whose name is stored in the active slot. TryLoadingSave
 * looks for that name below SavepointsRoot, notes the index, moves truck and camera, and then
 * loads the cargo. If nothing is stored or no point here bears the name, the truck stays where it
 * is and LoadedSaveIndex keeps its -1.
 */
#include "game/session/GameplayAssets.h"

#include "engine/platform/Prefs.h"
#include "game/cargo/CargoController.h"
#include "game/session/GameProgressController.h"
#include "game/session/points/SaveCheckpointController.h"
#include "game/truck/CarTeleporter.h"
#include "game/truck/PlayerCar.h"

namespace game {

DESCRIBE(GameplayAssets) {
    BASE(Component);
    FIELD(SavepointsRoot);
    STATE(LoadedSaveIndex);
    OPERATION(TryLoadingSave);
}

namespace {

// Searches direct children only, and the first with the name wins.
Ref<SaveCheckpointController> FindSavePoint(const Object& root, std::string_view saveName) {
    for (const Ref<Object>& child : root.Children())
        if (const auto point = child->Get<SaveCheckpointController>(); point && point->SaveName() == saveName)
            return point;
    return nullptr;
}

} // namespace

void GameplayAssets::TryLoadingSave() {
    // The flag is set before the root is checked, so a call without a root uses up the one attempt
    // too.
    if (std::exchange(m_TriedLoadingSave, true) || !SavepointsRoot)
        return;
    const std::optional<int> index = SaveCheckpointController::StoredIndex();
    const std::string saveName = Prefs::GetString(GameProgressController::SavedSpotKey());
    // A stored index is required, but it is the name that picks the point; the index is merely
    // passed on to LoadedSaveIndex.
    const Ref<SaveCheckpointController> point = index ? FindSavePoint(*SavepointsRoot, saveName) : nullptr;
    if (!point)
        return;

    LoadedSaveIndex = *index;
    const Object& place = *point->RespawnPoint;
    if (const Ref<PlayerCar> truck = PlayerCar::ActiveInstance())
        CarTeleporter::WarpCamera(truck->RepositionOnSave(place.Position(), place.Rotation()));
    if (const Ref<CargoController> cargo = CargoController::PlayerCargo())
        cargo->LoadCargo();
    Log::Info("Loaded {}", saveName);
}

} // namespace game
