/*
 * Moves the stored save spot of a scene forward as its save points are reached. The number at the
 * end of an object's name gives the order: OnLocationSaved compares it with StoredIndex and writes
 * SaveName when it is higher.
 */
#include "game/session/points/SaveCheckpointController.h"

#include "engine/platform/Prefs.h"
#include "engine/scene/Validation.h"
#include "engine/sound/SoundSource.h"
#include "game/foundation/saving/SaveSlot.h"
#include "game/session/GameProgressController.h"
#include "game/session/QuorinSceneManager.h"
#include "game/session/cloud/CloudSaveSync.h"

namespace game {

DESCRIBE(SaveCheckpointController) {
    BASE(Component);
    FIELD(RespawnPoint);
    FIELD(SaveCargo);
    OPERATION(SaveName);
    OPERATION(OnLocationSaved);
}

namespace {

constexpr std::string_view k_Separator = "__";

std::optional<int> ParseIndex(std::string_view text) {
    const std::optional<int64_t> number = ParseInteger(text);
    // A number that doesn't fit an int is refused, not cut down: 4294967297 would otherwise turn
    // into 1.
    return number && *number == int(*number) ? std::optional(int(*number)) : std::nullopt;
}

} // namespace

std::optional<int> SaveCheckpointController::StoredIndex() {
    const std::string stored = Prefs::GetString(GameProgressController::SavedSpotKey());
    std::vector<std::string_view> parts = Split(stored, k_Separator);
    std::erase(parts, "");
    return parts.size() == 2 && parts[0] == Scenes::CurrentName() ? ParseIndex(parts[1]) : std::nullopt;
}

std::optional<int> SaveCheckpointController::Index() const {
    const std::vector<std::string_view> parts = Split(Name(), k_Separator);
    // "gate__3" gives 3, while "gate__a__3" has three parts and gives none.
    return parts.size() == 2 ? ParseIndex(parts[1]) : std::nullopt;
}

std::string SaveCheckpointController::SaveName() const {
    return Index() ? Format("{}{}{}", Scenes::CurrentName(), k_Separator, *Index()) : std::string();
}

void SaveCheckpointController::OnLocationSaved() {
    if (QuorinSceneManager::IsWorldInteractionBlocked())
        return;
    if (!Index())
        return Log::Error("Skipping save for game object {}", Name());
    // With 4 stored, points 3 and 4 change nothing and 5 is written. A spot stored for another
    // scene counts as none, so any index replaces it.
    if (const std::optional<int> stored = StoredIndex(); stored && *stored >= *Index())
        return;

    Prefs::SetString(GameProgressController::SavedSpotKey(), SaveName());
    CloudSaveSync::RequestUpload();
    if (SaveCargo)
        Log::Warning("[TODO] Save checkpoint cargo: {}", SaveName());
    const bool isSaved = SaveSlot::SavePrefs();
    // The chime tells the player that the save is on the disk, so a failed write stays silent.
    if (const Ref<SoundSource> chime = Get<SoundSource>(); chime && isSaved) {
        chime->SetEnabled(true);
        chime->PlayOnce(chime->Clip(), 1);
    }
}

void SaveCheckpointController::Validate(Validation& validation) {
    if (!Index())
        validation.Error("the name of the save point \"{}\" must end in \"__\" and a whole number", Name());
    if (!RespawnPoint)
        validation.Error("the save point \"{}\" has no RespawnPoint", Name());
}

} // namespace game
