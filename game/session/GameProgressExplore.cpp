// GameProgressController: making the explore slot.
#include "engine/platform/Prefs.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/progression/content/ContentCollection.h"
#include "game/session/GameProgressController.h"
#include "game/session/cloud/CloudSaveSync.h"
#include "game/session/cloud/StoryPeakSave.h"

namespace game {

// The progression text stands for the whole slot: if it is missing or empty, the slot counts as
// not yet made, whatever its other keys hold.
bool GameProgressController::HasExploreSlot() {
    return !Prefs::GetString(SaveSlot::Key(SaveSlotType::Explore, SaveKeyNames::ProgressionLogic)).empty();
}

// Looks only for a completed story in either source. TryPrepareExploreSlot also asks whether the
// peak's save is compatible, so it can still return false after this has said yes.
bool GameProgressController::CanSeedExploreSlot() {
    return IsSlotGameCompleted(SaveSlotType::FirstPass) || StoryPeakSave::IsGameCompleted();
}

// Goes through the sources in order: an explore slot that exists is kept as it is, then comes the
// completed first pass, and last the recorded story peak. True means that the slot can be used,
// not that it was made just now.
bool GameProgressController::TryPrepareExploreSlot() {
    if (HasExploreSlot())
        return true;
    if (IsSlotGameCompleted(SaveSlotType::FirstPass)) {
        SeedExploreSlot(SaveSnapshot::CaptureFirstPass());
        Log::Info("[Explore] Seeded the explore slot from the completed first pass");
        return true;
    }
    const std::optional<StoryPeakRecord> peak = StoryPeakSave::Record();
    if (!peak || !peak->gameCompleted || !peak->save.IsCompatible()) {
        Log::Warning("[Explore] No completed save to seed the explore slot from");
        return false;
    }
    SeedExploreSlot(peak->save);
    Log::Info("[Explore] Seeded the explore slot from the story peak captured at {}", peak->CapturedAtUtc());
    return true;
}

void GameProgressController::SeedExploreSlot(const SaveSnapshot& source) {
    // Each logical key names one value in both slots: it is read from the source under the first
    // pass and written under the explore slot. The first pass itself isn't changed.
    for (const std::string& logicalKey : SaveSlot::GetSlotOnlyKeys(SaveSlotType::FirstPass)) {
        const std::string key = SaveSlot::Key(SaveSlotType::Explore, logicalKey);
        const std::string value = source.GetValue(SaveSlotType::FirstPass, logicalKey);
        // An empty value deletes the key, so that no older explore text survives where the source
        // has nothing.
        if (value.empty())
            Prefs::Delete(key);
        else
            Prefs::SetString(key, value);
    }
    SaveSlot::SavePrefs();
}

// The saved cargo goes, but scrap that nobody has sold must not: for each piece one used pile of its kind lies there
// again.
void GameProgressController::GiveBackScrapOfSavedCargo() {
    const std::optional<CargoData> cargo = LoadCargo();
    const Ref<ContentCollection> content = ContentManager::ActiveInstance()->Content();
    if (!cargo || !content)
        return;
    // Works on a copy read from the stored text, which is written back once at the end; the data
    // of the running scene isn't touched.
    SceneStoredData stored(DestructableEnviroJson());
    // The return leaves the whole search at the first pile that is given back, so a package
    // restores one pile at most, in the order of the scenes. If no pile fits, the package is
    // passed over.
    const auto giveBackPileOf = [&](const std::string& packageId) {
        for (const SceneData& scene : content->Scenes)
            for (const ScrapPile& pile : scene.Config->ScrapPiles)
                if (pile.PackageId == packageId && stored.GiveBackObject(scene.SceneName, pile.StoredId))
                    return;
    };
    for (const auto& package : cargo->Content)
        if (package->IsScrapSource())
            giveBackPileOf(package->PackageId);
    SetDestructableEnviroJson(stored.ToSerializedString());
}

void GameProgressController::ConvertExploreSlotIfNeeded() {
    const Ref<ProgressionLogic> progression = ContentManager::ProgressionLogic();
    const Ref<ContentManager> content = ContentManager::ActiveInstance();
    // Explore mode marks a slot that is already converted, so later calls leave the player's
    // position and cargo alone.
    if (!progression || !content || progression->IsExploreMode())
        return;
    progression->EnterExploreMode();
    // Must run before the saved position is cleared, because that deletes the cargo text which is
    // read here.
    GiveBackScrapOfSavedCargo();
    // Must run before the new checkpoint is set, or it would delete that one as well.
    ClearSavedPosition();
    if (!SetCheckpointAtTeresa())
        Log::Warning("[Explore] No scene contains POI '{}', the explore slot keeps no checkpoint", TeresaRestartPoiId);
    // Stores the switch to explore mode, without which the next load would convert the slot again.
    content->SaveProgressionToPrefs();
    CloudSaveSync::RequestUpload(); // which flushes the store
    Log::Info("[Explore] Converted the explore slot: active mission aborted, checkpoint moved to Teresa");
}

} // namespace game
