/*
 * Sets up the story state of a save, follows the player from scene to scene, and answers questions
 * about missions, dialogs and collectibles. The save's set-up builds the lookup tables and
 * restores the keepers; a scene's set-up then creates its point states and runs the refresh, after
 * which scene objects can register their callbacks. Questions whose names end in InProgression
 * also respect the mask, while most lists read the keepers directly. The journal lists share one
 * order that is worked out at set-up.
 */
#include "game/progression/ProgressionLogic.h"

#include "engine/core/Lists.h"
#include "engine/scene/Scenes.h"
#include "game/progression/achievements/AchievementManager.h"

namespace game {

DESCRIBE(ProgressionLogic) {
    STATE(m_TimeLimitPopupShown);
    STATE(m_DistanceLimitPopupShown);
    STATE(m_CargoPopupShown);
    STATE(m_RepackPopupShown);
    STATE(m_SkillPopupShown);
    OPERATION(ActiveMission);
    OPERATION(GetMission);
    OPERATION(GetLastCompletedStoryMission);
    OPERATION(CountCompletedMissions);
    OPERATION(CountFoundCollectibles);
    OPERATION(SetCollectibleFound);
    OPERATION(ReportMissionHandicap);
    OPERATION(RestartActiveMission);
    OPERATION(RestartCompletedMission);
    OPERATION(ReplayCompletedMission);
    OPERATION(AbortActiveMissionAndReturn);
    OPERATION(TryReturnFromCompletedReplay);
    OPERATION(ReplayReturnCheckpoint);
    OPERATION(IsProgressionMaskActive);
    OPERATION(IsExploreMode);
    OPERATION(EnterExploreMode);
    OPERATION(StartFastTravelRun);
    OPERATION(FastTravelRunTime);
    OPERATION(ForceRevealMission);
    OPERATION(ForceCompleteRevealChain);
    OPERATION(SerializeState);
}

namespace {

// Adds to what the caller already gathered, so several collectors can fill one list without
// repeating a part. Empty names are dropped.
void AppendNew(std::vector<std::string>& list, const std::vector<std::string>& names) {
    for (const std::string& name : names)
        if (!name.empty())
            AddOnce(list, name);
}

} // namespace

// The order matters. The fast-travel records read m_Content, while the journal order and the
// conditions go through the keepers and so follow RestoreState.
void ProgressionLogic::InitializePerSaveGame(Ref<ContentCollection> content, std::string_view serializedState) {
    m_Content = content;
    for (const SceneData& scene : content->Scenes)
        m_SceneNameToConfig[scene.SceneName] = scene.Config;
    m_Anchors.Build(content);
    BuildFastTravelStartRecords();
    RestoreState(serializedState);
    BuildJournalOrder();
    RegisterConditions();
}

// Holds hidden missions too; the readers filter by state at the time they ask, so the list needs
// no rebuilding when a mission is revealed.
void ProgressionLogic::BuildJournalOrder() {
    for (const auto& mission : m_Content->GetSideMissionsInRevealOrder())
        m_JournalOrderedMissionKeepers.push_back(GetMission(mission->MissionId));
    for (MissionKeeper& keeper : m_Missions.All())
        if (!keeper.Config()->IsSideMission)
            m_JournalOrderedMissionKeepers.push_back(&keeper);
    // Side missions S1, S2 followed by main missions M1, M2 become M2, M1, S2, S1, which puts the
    // latest main mission first.
    std::ranges::reverse(m_JournalOrderedMissionKeepers);
}

// The table is keyed by the address of each handler inside its config. A copy of a handler is
// therefore not found, and the configs must stay where they are while this object lives.
void ProgressionLogic::RegisterConditions() {
    const auto registerPairs = [this](const ConditionalHandlerPair& list, Ref<ConditionalConfig> owner) {
        for (const ConditionalPair& pair : list.Conditions) {
            m_Conditions[&pair.Enabler].owner = owner;
            m_Conditions[&pair.Disabler].owner = owner;
        }
    };
    for (const MissionKeeper& keeper : m_Missions.All()) {
        m_Conditions[&keeper.Config()->RevealedBy].owner = keeper.Config();
        m_Conditions[&keeper.Config()->InvalidatedBy].owner = keeper.Config();
    }
    for (const auto* dialogs : {&m_Dialogs, &m_LoreDialogs})
        for (const DialogKeeper& keeper : dialogs->All())
            registerPairs(keeper.Config()->Conditions, keeper.Config());
    for (const VariableKeeper& keeper : m_Variables.All())
        registerPairs(keeper.Config()->ConditionalPair, keeper.Config());

    // A second pass, so that each handler is already registered with its owner when the first one
    // is evaluated. The readings come from the restored save, which makes its state the baseline
    // for later changes instead of false.
    for (auto& [handler, watched] : m_Conditions)
        watched.lastState = handler->IsTrueInProgression(*this);
}

// A scene that is unknown or has no config changes nothing, so the previous scene's points and
// callbacks stay in place.
void ProgressionLogic::InitializePerScene(const std::string& forcedSceneName) {
    const std::string& sceneName = forcedSceneName.empty() ? Scenes::CurrentName() : forcedSceneName;
    const auto found = m_SceneNameToConfig.find(sceneName);
    if (found == m_SceneNameToConfig.end() || !found->second)
        return;
    MarkSceneDiscovered(sceneName);
    // Cleared even when the same scene loads again, because the callbacks belong to the objects of
    // the earlier load. Objects must register after this call or their callbacks are lost.
    m_OnPOIUpdatedActions.Clear();
    m_SceneProgressionObjects.Clear();
    // A reload of the same scene keeps its point states and skips the refresh.
    if (found->second == m_ActiveScene)
        return;

    m_ActiveScene = found->second;
    m_POIStates.Clear();
    for (const POI& point : m_ActiveScene->POIs)
        m_POIStates[point.Id] = std::make_shared<POIState>(point);
    // Callbacks are not asked for, since the lists were emptied above and the new scene's objects
    // have yet to register.
    RefreshLogic(false);
}

// The caller shares the state with this object. One callback is kept for each id, so a second
// registration replaces the first. It isn't called here, so the caller must read the returned
// state for its first display. An id outside the active scene gives null.
std::shared_ptr<POIState> ProgressionLogic::RegisterScenePOI(const std::string& id,
                                                             Delegate<void()> onPOIChangedCallback) {
    const auto* state = m_POIStates.Find(id);
    if (!state) {
        Log::Warning("No POI with the name of {} exists in current logic", id);
        return nullptr;
    }
    m_OnPOIUpdatedActions[id] = std::move(onPOIChangedCallback);
    return *state;
}

void ProgressionLogic::RegisterProgressionBasedObject(Delegate<void()> onProgressionStateChanged) {
    m_SceneProgressionObjects.Subscribe(std::move(onProgressionStateChanged));
}

// Looks the handler up by address and gives null for one that RegisterConditions didn't enter.
Ref<ConditionalConfig> ProgressionLogic::GetConditionOwner(const ConditionalHandler& handler) const {
    const WatchedCondition* watched = m_Conditions.Find(&handler);
    return watched ? watched->owner : nullptr;
}

// A null keeper counts as not complete, so callers can pass the result of a failed lookup. The
// step and dialog questions below follow the same rule.
bool ProgressionLogic::IsMissionCompleteInProgression(Ref<const MissionKeeper> keeper) const {
    return keeper && keeper->IsProgressionComplete() && !IsMaskedByProgression(keeper);
}

bool ProgressionLogic::IsMissionStepCompleteInProgression(Ref<const MissionKeeper> keeper, int stepIndex) const {
    return keeper && keeper->IsStepComplete(stepIndex) && !IsMaskedByProgression(keeper);
}

bool ProgressionLogic::IsDialogShownInProgression(Ref<const DialogKeeper> keeper) const {
    return keeper && keeper->WasShown() && !IsMaskedByProgression(keeper);
}

// A mission whose InvalidatedBy holds no Condition is never invalidated.
bool ProgressionLogic::IsMissionInvalidated(Ref<const MissionKeeper> keeper) const {
    if (!keeper || !keeper->Config())
        return false;
    const ConditionalHandler& invalidatedBy = keeper->Config()->InvalidatedBy;
    return invalidatedBy.Condition && invalidatedBy.IsTrueInProgression(*this);
}

// True while a hidden mission can be had by hearing its start dialog: the mission is neither
// masked nor invalidated, and the dialog shows an icon, hasn't been heard and has its conditions
// met. A dialog hidden by the mask counts as unheard.
bool ProgressionLogic::IsMissionAwaitingStartDialog(Ref<const MissionKeeper> keeper) const {
    if (!keeper || keeper->State() != MissionKeeperState::Hidden || IsMaskedByProgression(keeper) ||
        IsMissionInvalidated(keeper))
        return false;
    const Ref<DialogConfig> dialog = keeper->Config()->StartDialog();
    if (!dialog || dialog->Has(DialogConfig::DialogExtras::HideIcon))
        return false;
    Ref<DialogKeeper> dialogKeeper = GetDialog(dialog->DialogId);
    return dialogKeeper && !IsDialogShownInProgression(dialogKeeper) && dialog->Conditions.IsTrueInProgression(*this);
}

// A service once opened stays open in a replay.
bool ProgressionLogic::IsPOIExtrasRevealed(const POI& point) const {
    // Extras with no condition, or with one that isn't registered, are open from the start. The
    // rest are judged with the mask left out.
    const ConditionalHandler& revealedBy = point.ExtrasRevealedBy;
    return !revealedBy.Condition || !revealedBy.IsRegisteredInProgression(*this) || EvaluateWithoutMask(revealedBy);
}

std::vector<Ref<MissionKeeper>> ProgressionLogic::GetAllRevealedMissions() const {
    std::vector<Ref<MissionKeeper>> revealed;
    for (MissionKeeper& keeper : m_Missions.All())
        if (keeper.State() != MissionKeeperState::Hidden)
            revealed.push_back(&keeper);
    return revealed;
}

// The pointers lead into the mission configs and are not owned by the caller.
std::vector<const MissionStep*> ProgressionLogic::GetStepsAhead() const {
    std::vector<const MissionStep*> steps;
    const std::vector<Ref<MissionKeeper>> missions = GetAllRevealedMissions();
    for (const Ref<MissionKeeper> mission : missions)
        if (mission->IsRunning())
            mission->ForeachActiveStep([&](int, const MissionStep& step) { steps.push_back(&step); });
    // A running mission ends the search even if it offers no step at the moment, so the next main
    // mission isn't suggested beside it.
    if (m_ActiveMission)
        return steps;
    // Takes the first main mission, in table order, that waits in the journal and whose first step
    // has a route to show. One without a route is passed over for a later one. The check for empty
    // Steps must stay ahead of Steps[0].
    const auto next = std::ranges::find_if(missions, [this](Ref<MissionKeeper> mission) {
        const Ref<MissionConfig> config = mission->Config();
        return mission->State() == MissionKeeperState::RevealedInJournal && config && !config->IsSideMission &&
               !IsMissionInvalidated(mission) && !IsMaskedByProgression(mission) && !config->Steps.empty() &&
               config->Steps[0].DefineRoute && !config->Steps[0].RouteFragments.empty();
    });
    if (next != missions.end())
        steps.push_back(&(*next)->Config()->Steps[0]);
    return steps;
}

// With the flag set, hidden missions whose start dialog is waiting are listed too, in their usual
// places.
std::vector<Ref<MissionKeeper>>
ProgressionLogic::GetRevealedMissionsInJournalOrder(bool includeAwaitingStartDialog) const {
    std::vector<Ref<MissionKeeper>> revealed;
    for (Ref<MissionKeeper> keeper : m_JournalOrderedMissionKeepers)
        if (keeper->State() != MissionKeeperState::Hidden ||
            (includeAwaitingStartDialog && IsMissionAwaitingStartDialog(keeper)))
            revealed.push_back(keeper);
    return revealed;
}

// The journal list runs from the latest main mission back, so the first hit is the furthest one in
// story order, not the one finished most recently. The mask isn't consulted.
Ref<MissionKeeper> ProgressionLogic::GetLastCompletedStoryMission() const {
    for (Ref<MissionKeeper> keeper : m_JournalOrderedMissionKeepers)
        if (!keeper->Config()->IsSideMission && keeper->IsProgressionComplete())
            return keeper;
    return nullptr;
}

std::vector<std::string> ProgressionLogic::GetCompletedMissionIds() const {
    std::vector<std::string> ids;
    for (const MissionKeeper& keeper : m_Missions.All())
        if (keeper.WasEverCompleted())
            ids.push_back(keeper.Config()->MissionId);
    return ids;
}

// A completed mission gives the parts of all its unlocking steps; otherwise each step counts by
// itself. With just step 0 of three done, the parts of step 0 are added and the others wait.
void ProgressionLogic::CollectCarPartsFromCompletedMissionSteps(std::vector<std::string>& partsToUnlock) const {
    for (const MissionKeeper& keeper : m_Missions.All())
        for (int index = 0; const MissionStep& step : keeper.Config()->Steps) {
            if (step.UnlockCarParts && (keeper.WasEverCompleted() || keeper.IsStepComplete(index)))
                AppendNew(partsToUnlock, step.CarPartsToUnlock);
            // Has to advance for steps that unlock nothing as well, or the index would no longer
            // match the step that IsStepComplete is asked about.
            ++index;
        }
}

void ProgressionLogic::CollectCarPartsFromCompletedDialogs(std::vector<std::string>& partsToUnlock) const {
    for (const auto* dialogs : {&m_Dialogs, &m_LoreDialogs})
        for (const DialogKeeper& keeper : dialogs->All())
            if (keeper.WasShown())
                AppendNew(partsToUnlock, keeper.Config()->CarPartsToUnlock);
}

std::vector<std::string> ProgressionLogic::GetFoundCollectibleIds() const {
    std::vector<std::string> ids;
    for (const CollectibleKeeper& keeper : m_Collectibles.All())
        if (keeper.IsFound())
            ids.push_back(keeper.Config()->CollectibleId);
    return ids;
}

// Found ones sort before the rest because false comes before true. Orders 2 and 1 and one not
// found give the keys (false, 2), (false, 1) and (true, 0), so order 1 leads. The stable sort
// leaves those not found in table order, and a negative order is treated as 0.
std::vector<Ref<CollectibleConfig>> ProgressionLogic::GetCollectiblesInJournalOrder() const {
    std::vector<Ref<CollectibleConfig>> collectibles;
    for (const CollectibleKeeper& keeper : m_Collectibles.All())
        collectibles.push_back(keeper.Config());
    std::ranges::stable_sort(collectibles, {}, [this](Ref<CollectibleConfig> collectible) {
        const CollectibleKeeper& keeper = *GetCollectible(collectible->CollectibleId);
        return std::pair(!keeper.IsFound(), keeper.IsFound() ? std::max(keeper.FoundOrder(), 0) : 0);
    });
    return collectibles;
}

// The comparison starts at 0, so a found collectible whose order is 0 or lower is not picked. If
// there is no other, the result is null.
Ref<CollectibleConfig> ProgressionLogic::GetLastFoundCollectible() const {
    const CollectibleKeeper* last = nullptr;
    for (const CollectibleKeeper& keeper : m_Collectibles.All())
        if (keeper.IsFound() && keeper.FoundOrder() > (last ? last->FoundOrder() : 0))
            last = &keeper;
    return last ? last->Config() : nullptr;
}

// Goes one past the highest number in use, so the first find gets 1, and after orders 1 and 4 the
// next is 5. Gaps are not filled, which keeps later finds last.
int ProgressionLogic::GetNextCollectibleFoundOrder() const {
    int highest = 0;
    for (const CollectibleKeeper& keeper : m_Collectibles.All())
        highest = std::max(highest, keeper.FoundOrder());
    return highest + 1;
}

// An id without a keeper is ignored, but the config itself must not be null.
void ProgressionLogic::SetCollectibleFound(Ref<CollectibleConfig> collectible) {
    Ref<CollectibleKeeper> keeper = GetCollectible(collectible->CollectibleId);
    if (!keeper)
        return;
    // The number is worked out before the keeper changes, and the count reported below is taken
    // after, so it includes this find.
    keeper->SetFound(GetNextCollectibleFoundOrder());
    if (const auto achievements = AchievementManager::ActiveInstance())
        achievements->ReportCollectibleFound(collectible->CollectibleId, CountFoundCollectibles());
    // Conditions may depend on the find, so the refresh comes last and lets the scene's points
    // update at once.
    RefreshLogic(true);
}

} // namespace game
