/*
 * Owns the progression logic of the current save and answers look-ups in the authored content. The
 * logic is static and is built from the stored text by the first manager created; later managers
 * find it and only register their per-scene step. The content belongs to the manager of the scene,
 * so the static look-ups go through s_ActiveInstance and give empty results without one. Progress
 * reaches the preferences only through SaveProgressionToPrefs, and a reload builds the logic again
 * from what is stored there.
 */
#include "game/progression/ContentManager.h"

#include "engine/platform/Prefs.h"
#include "engine/platform/Shutdown.h"
#include "engine/scene/Scenes.h"
#include "game/foundation/CurrentRun.h"
#include "game/foundation/saving/SavedTexts.h"
#include "game/foundation/startup/GameInitializer.h"
#include "game/truck/loadout/PlayerDataLoader.h"
#include "game/truck/parts/CarPartsDatabase.h"

namespace game {

DESCRIBE(ContentManager) {
    BASE(Component);
    FIELD(m_Content);
    OPERATION(ProgressionLogic);
    OPERATION(ReloadProgressionFromPrefs);
}

STARTUP_HOOK(Registration, ContentManager::OnLoad);

std::unique_ptr<ProgressionLogic> ContentManager::s_ProgressionLogic;

void ContentManager::OnLoad() {
    // Statics are cleared explicitly, so that nothing left from earlier use is taken for the
    // current manager or save.
    s_ActiveInstance = nullptr;
    s_ProgressionLogic.reset();
    // Frees the logic at this event rather than leaving it to the destruction of statics, whose
    // order across source files isn't fixed.
    Shutdown::SceneGone.Subscribe([] { s_ProgressionLogic.reset(); });
}

void ContentManager::OnCreate() {
    s_ActiveInstance = this;
    if (!s_ProgressionLogic)
        InitializeProgressionLogicForSaveGame();
    Core::GameInitializer::Register(Core::InitLayer::ProgressionLogicPerScene,
                                    {this, &ContentManager::InitializeProgressionLogicPerScene});
}

void ContentManager::OnFrame() {
    if (s_ProgressionLogic)
        s_ProgressionLogic->OnUpdate();
}

Ref<ProgressionLogic> ContentManager::ProgressionLogic() {
    return s_ProgressionLogic.get();
}

void ContentManager::InitializeProgressionLogicForSaveGame() {
    // The type needs its namespace here, because the method of the same name hides it inside the
    // class.
    auto logic = std::make_unique<game::ProgressionLogic>();
    logic->InitializePerSaveGame(m_Content, Prefs::GetString(SavedTexts::ProgressionLogicKey()));
    // Published only once it is initialized, so an exception above leaves no half-built logic
    // behind. It must precede the restore below, which reads the logic through the static.
    s_ProgressionLogic = std::move(logic);
    RestoreMissedCarPartUnlocks();
}

// Needs existing logic. Running it again is harmless to the save: parts that are already unlocked
// are filtered out, and then nothing is written.
void ContentManager::RestoreMissedCarPartUnlocks() {
    std::vector<std::string> missing;
    ProgressionLogic()->CollectCarPartsFromCompletedMissionSteps(missing);
    ProgressionLogic()->CollectCarPartsFromCompletedDialogs(missing);
    // The player's data is loaded only when finished steps or dialogs have parts to offer.
    std::optional<PlayerData> player = missing.empty() ? std::nullopt : PlayerDataLoader::LoadData();
    if (!player)
        return;
    // What remains is earned but not unlocked: with parts A and B earned and A in the save, only B
    // is left.
    std::erase_if(missing,
                  [&](const std::string& part) { return std::ranges::count(player->UnlockedCarParts, part) > 0; });
    if (missing.empty())
        return;
    for (const std::string& part : missing)
        player->UnlockCarPart(part);
    // The parts go both into the saved data and to the parts database, so that the two agree
    // without another load.
    PlayerDataLoader::SaveData(player);
    CarPartsDatabase::UnlockParts(missing);
    Log::Info("[ContentManager] Restored car part unlocks missing in the save: {}", Join(missing, ", "));
}

void ContentManager::InitializeProgressionLogicPerScene() {
    ProgressionLogic()->InitializePerScene("");
}

void ContentManager::ReloadProgressionFromPrefs() {
    // Dropped even when there is no manager; the next one to be created then builds it from the
    // preferences.
    s_ProgressionLogic.reset();
    if (s_ActiveInstance)
        s_ActiveInstance->InitializeProgressionLogicForSaveGame();
}

// Call it only while the logic exists, as there is no test for null.
void ContentManager::SaveProgressionToPrefs() {
    const std::string state = ProgressionLogic()->SerializeState();
    Prefs::SetString(SavedTexts::ProgressionLogicKey(), state);
    Log::Info(state);
}

// The span looks into the content's own list and copies nothing, so don't keep it beyond the
// content's life.
std::span<const Ref<MissionConfig>> ContentManager::GetAllMissions() {
    if (!s_ActiveInstance || !s_ActiveInstance->m_Content)
        return {};
    return s_ActiveInstance->m_Content->Missions;
}

std::span<const SceneData> ContentManager::AllScenes() {
    if (!s_ActiveInstance || !s_ActiveInstance->m_Content)
        return {};
    return s_ActiveInstance->m_Content->Scenes;
}

std::vector<std::string> ContentManager::GetAllSceneNames() {
    std::vector<std::string> names;
    for (const SceneData& scene : AllScenes())
        names.push_back(scene.SceneName);
    return names;
}

std::string ContentManager::GetSceneName(Ref<SceneConfig> targetSceneConfig) {
    if (!targetSceneConfig) {
        Log::Error("[ContentManager] GetSceneName:targetSceneConfig is null!");
        return "";
    }
    // The first scene listed with this config wins. Without a manager the list is empty, so the
    // search ends in the error below.
    for (const SceneData& scene : AllScenes())
        if (scene.Config == targetSceneConfig)
            return scene.SceneName;
    Log::Error("Couldn't find scene for this config: {}", targetSceneConfig->Name());
    return "";
}

Ref<SceneConfig> ContentManager::FindSceneConfigWithPoi(std::string_view poiId) {
    // An empty id matches nothing, and scenes without a config are passed over.
    for (const SceneData& scene : AllScenes())
        if (!poiId.empty() && scene.Config && scene.Config->FindPOI(poiId))
            return scene.Config;
    return nullptr;
}

std::vector<std::string> ContentManager::GetSceneGatesForCurrentScene() {
    std::vector<std::string> ids;
    for (const SceneData& scene : AllScenes())
        if (scene.Config && scene.SceneName == Scenes::CurrentName())
            std::ranges::copy(scene.Config->SceneGateIds(), std::back_inserter(ids));
    return ids;
}

// If several entries carry the current scene's name, the search goes on until one of them has the
// gate.
const SceneGatePOI* ContentManager::GetSceneGatePOI(std::string_view id) {
    for (const SceneData& scene : AllScenes())
        if (scene.Config && scene.SceneName == CurrentRun::SceneName)
            if (const SceneGatePOI* gate = scene.Config->FindSceneGate(id))
                return gate;
    Log::Error("Couldn't Find Scene Gate POI: {}", id);
    return nullptr;
}

std::string ContentManager::GetAddressKey(Ref<SceneConfig> sceneConfig, std::string_view targetPoi) {
    // A config that the content doesn't list gives an empty key, even if it has the point.
    const bool isListed = sceneConfig && std::ranges::count(AllScenes(), sceneConfig, &SceneData::Config) > 0;
    const POI* point = isListed ? sceneConfig->FindPOI(targetPoi) : nullptr;
    return point ? point->Address_Key : "";
}

std::string ContentManager::GetAddressKey(std::string_view scenePoiPath, Ref<SceneConfig> fallbackSceneConfig) {
    const Ref<ContentCollection> content = s_ActiveInstance ? s_ActiveInstance->m_Content : nullptr;
    const POI* point = content ? content->FindPOI(scenePoiPath, fallbackSceneConfig) : nullptr;
    return point ? point->Address_Key : "";
}

std::string ContentManager::GetAddressKey(const MissionStep* step) {
    if (!step)
        return "";
    // The overriding address counts only while SpecialSettings is on; otherwise it is ignored,
    // even when filled in. A path without a scene is looked up in the step's own scene.
    if (step->SpecialSettings && !step->OverriddenAddress.empty())
        return GetAddressKey(step->OverriddenAddress, step->SceneConfig);
    return GetAddressKey(step->SceneConfig, step->POI);
}

// Only the first step matters: its point is the origin unless the mission names one in
// AddressFrom, and its scene is the fallback for that path. A mission without steps has no origin,
// even with AddressFrom set.
std::string ContentManager::GetAddressFromKey(Ref<MissionConfig> mission) {
    if (!mission || mission->Steps.empty())
        return "";
    const MissionStep& first = mission->Steps[0];
    return mission->AddressFrom.empty() ? GetAddressKey(first.SceneConfig, first.POI)
                                        : GetAddressKey(mission->AddressFrom, first.SceneConfig);
}

} // namespace game
