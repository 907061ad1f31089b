// The story state of one save, and the rules that move it. Every change ends in a refresh, which reveals missions and
// works out what each point of the current scene offers. Each heading below names the file that holds its bodies.
#pragma once

#include "game/progression/points/POIState.h"
#include "game/progression/state/KeeperTable.h"
#include "game/progression/state/MissionKeeper.h"
#include "game/progression/state/ProgressionAnchors.h"

namespace game {

class ProgressionLogic : public Entity {
    DESCRIBED(ProgressionLogic)

    // ProgressionLogic.cpp: set-up and questions.

    // Call it once, first. An empty text is a new game. It doesn't refresh: the first scene's set-up does.
    void InitializePerSaveGame(Ref<ContentCollection> content, std::string_view serializedState);
    void InitializePerScene(const std::string& forcedSceneName); // empty: the current scene
    std::shared_ptr<POIState> RegisterScenePOI(const std::string& id, Delegate<void()> onPOIChangedCallback);
    // The object's OnProgressionStateChanged, called after the points' callbacks until the next scene.
    void RegisterProgressionBasedObject(Delegate<void()> onProgressionStateChanged);
    static void ResetStatics() { RunStatic::ResetAllOf<ProgressionLogic>(); }

    static inline PerRun<Event<>, ProgressionLogic> StateChanged; // after every refresh

    // None when the content has no such entry.
    Ref<MissionKeeper> GetMission(const std::string& missionId) const { return m_Missions.Find(missionId); }
    Ref<DialogKeeper> GetDialog(const std::string& dialogId) const { return m_Dialogs.Find(dialogId); }
    Ref<DialogKeeper> GetLoreDialog(const std::string& dialogId) const { return m_LoreDialogs.Find(dialogId); }
    Ref<VariableKeeper> GetVariable(Ref<VariableConfig> variable) const { return m_Variables.Find(variable); }
    Ref<CollectibleKeeper> GetCollectible(const std::string& id) const { return m_Collectibles.Find(id); }
    Ref<ConditionalConfig> GetConditionOwner(const ConditionalHandler& handler) const;
    Ref<MissionKeeper> ActiveMission() const { return m_ActiveMission; }
    Ref<SceneConfig> ActiveScene() const { return m_ActiveScene; }
    const OrderedMap<std::string, std::shared_ptr<POIState>>& POIStates() const { return m_POIStates; }

    // What is masked counts as not having happened.
    bool IsMissionCompleteInProgression(Ref<const MissionKeeper> keeper) const;
    bool IsMissionStepCompleteInProgression(Ref<const MissionKeeper> keeper, int stepIndex) const;
    bool IsDialogShownInProgression(Ref<const DialogKeeper> keeper) const;
    bool IsMissionInvalidated(Ref<const MissionKeeper> keeper) const;
    bool IsMissionAwaitingStartDialog(Ref<const MissionKeeper> keeper) const;
    bool IsPOIExtrasRevealed(const POI& point) const;

    bool IsSceneDiscovered(const std::string& sceneName) const { return m_DiscoveredScenes.Contains(sceneName); }
    void MarkSceneDiscovered(const std::string& sceneName) { m_DiscoveredScenes.Insert(sceneName); }

    std::vector<Ref<MissionKeeper>> GetAllRevealedMissions() const;
    // Where the story goes on: the steps on offer of whatever runs, or else the first one of the next main mission.
    std::vector<const MissionStep*> GetStepsAhead() const;
    // The latest story mission first, then the side missions.
    std::vector<Ref<MissionKeeper>> GetRevealedMissionsInJournalOrder(bool includeAwaitingStartDialog) const;
    Ref<MissionKeeper> GetLastCompletedStoryMission() const;
    std::vector<std::string> GetCompletedMissionIds() const;
    int CountCompletedMissions() const { return int(GetCompletedMissionIds().size()); }
    void CollectCarPartsFromCompletedMissionSteps(std::vector<std::string>& partsToUnlock) const;
    void CollectCarPartsFromCompletedDialogs(std::vector<std::string>& partsToUnlock) const;

    std::vector<std::string> GetFoundCollectibleIds() const;
    int CountFoundCollectibles() const { return int(GetFoundCollectibleIds().size()); }
    std::vector<Ref<CollectibleConfig>> GetCollectiblesInJournalOrder() const; // as found, then the rest
    Ref<CollectibleConfig> GetLastFoundCollectible() const;
    int GetNextCollectibleFoundOrder() const;
    void SetCollectibleFound(Ref<CollectibleConfig> collectible);

    // ProgressionRefresh.cpp

    void RefreshLogic(bool invokePOICallbacks);

    // ProgressionMissionFlow.cpp: one mission runs at a time.

    void OnMissionPOIPassed(const MissionStepPOI& meaning);
    void StartMission(Ref<MissionConfig> mission); // the step that follows refreshes
    void SetMissionStepComplete(Ref<MissionConfig> mission, int stepIndex);
    void OnDialogPOIPassed(const DialogPOI& meaning) { SetDialogComplete(meaning.Dialog); }
    void OnLoreDialogPassed(const LoreDialogPOI& meaning) { SetLoreDialogComplete(meaning.LoreDialog); }
    void SetDialogComplete(Ref<DialogConfig> dialog) { CompleteDialog(GetDialog(dialog->DialogId)); }
    void SetLoreDialogComplete(Ref<DialogConfig> dialog) { CompleteDialog(GetLoreDialog(dialog->DialogId)); }
    void ReportCargoVolumeWarningAccepted(Ref<MissionConfig> mission);
    void ClearPendingCargoVolumeWarning() { m_PendingCargoVolumeWarningMissionId.reset(); }

    void AbortMission(Ref<MissionConfig> mission);            // leaves its cargo alone
    void RestartCompletedMission(Ref<MissionConfig> mission); // as a replay, without moving the truck
    bool CanReplayCompletedMission(Ref<MissionConfig> mission) const;
    int GetMissionIndex(Ref<MissionConfig> mission) const { return m_Anchors.MissionIndex(mission); }
    // These also unload the running mission's cargo and move the truck.
    void RestartActiveMission();
    void ReplayCompletedMission(Ref<MissionConfig> mission);
    void AbortActiveMissionAndReturn();
    static void TeleportToFirstStep(const MissionConfig& mission);
    bool TryTeleportToCheckpoint(const std::string& checkpoint); // "scene#point"
    bool TryReturnFromCompletedReplay();

    // For developers.
    void ForceRevealMission(Ref<MissionConfig> mission);
    int ForceCompleteRevealChain(Ref<MissionConfig> mission); // returns the chain's length
    void ForceCompleteAvailableDialogs();
    void GrantDialogCollectible(Ref<DialogConfig> dialog);

    // ProgressionReports.cpp: the running mission.

    void OnUpdate();
    void ReportMissionHandicap(MissionHandicapType handicap);
    void ReportMissionPackageDestroyed(const std::string& sourceMissionId);
    void ReportMissionPackageDropped(const std::string& sourceMissionId);

    // ProgressionMask.cpp: a replay's overlay, or explore mode's base mask, hides the story from a point on.

    bool IsProgressionMaskActive() const { return m_MaskActive && m_MaskSuspendDepth == 0; }
    bool IsReplayMaskActive() const { return m_OverlayActive && m_MaskSuspendDepth == 0; }
    bool IsExploreMode() const { return m_ExploreMode; }
    ProgressionPoint ProgressionMaskPoint() const { return m_MaskPoint; }
    const std::string& ReplayReturnCheckpoint() const { return m_ReplayReturnCheckpoint; }
    bool IsMaskedByProgression(Ref<const MissionKeeper> keeper) const;
    bool IsMaskedByProgression(Ref<const DialogKeeper> keeper) const;
    bool EvaluateWithoutMask(const ConditionalHandler& handler) const;
    ProgressionPoint GetProgressionAnchor(Ref<ConditionalConfig> record) const { return m_Anchors.Of(record); }
    ProgressionPoint GetSideMissionCompletePoint(Ref<MissionConfig> mission) const;
    ProgressionPoint GetReplayOverlayPoint(Ref<MissionConfig> mission, int missionIndex) const;
    void SetProgressionMask(ProgressionPoint point);
    void ClearProgressionMask();
    void EnterExploreMode();

    // ProgressionFastTravel.cpp: stops found, and timed runs between them. Times are seconds unless named otherwise.

    struct FastTravelResult {
        float time = 0;
        float previousRecord = 0;
        bool isNewRecord = false;
    };
    std::vector<const POI*> GetFastTravelPOIs() const;
    bool IsFastTravelDiscovered(const std::string& poiId) const { return m_DiscoveredFastTravelPOIs.Contains(poiId); }
    bool DiscoverFastTravel(const std::string& poiId); // true when it is new
    int GetFastTravelRecordMilliseconds(const std::string& routeKey) const;
    float GetFastTravelRecord(const std::string& fromPoiId, const std::string& toPoiId) const;
    void StartFastTravelRun(const std::string& fromPoiId, const std::string& toPoiId);
    void CancelFastTravelRun() { StartFastTravelRun("", ""); }
    FastTravelResult FinishFastTravelRun();
    void RestartFastTravelRun();
    bool IsFastTravelRunActive() const { return !m_FastTravelRunTo.empty(); }
    bool HasActiveMissionOrFastTravelRun() const { return m_ActiveMission || IsFastTravelRunActive(); }
    const std::string& FastTravelRunSource() const { return m_FastTravelRunFrom; }
    const std::string& FastTravelRunTarget() const { return m_FastTravelRunTo; }
    float FastTravelRunTime() const { return m_FastTravelRunTime; }
    static std::string GetFastTravelRouteKey(std::string_view fromPoiId, std::string_view toPoiId);
    static std::string FormatFastTravelTime(float seconds);

    // ProgressionSaving.cpp: "key|value|key|value...".

    struct ProgressSummary {
        std::set<std::string> completedMissions, foundCollectibles; // ids
        bool isWhole = true;                                        // nothing in the text was damaged
    };
    std::string SerializeState();
    std::string AddCollectibleTo(std::string savedText, const std::string& collectibleId) const;
    static std::optional<ProgressSummary> TryReadProgressSummary(std::string_view serializedState);

private:
    class SavedEntries;
    class ChangedPOIMarker;
    using Meanings = std::vector<std::shared_ptr<const POIMeaning>>;

    struct WatchedCondition {
        bool lastState = false;
        Ref<ConditionalConfig> owner;
    };

    void BuildJournalOrder();
    void RegisterConditions();

    void SettleConditionsAndReveals();
    bool RunConditionPass();
    void AddStalePointMarkers(Meanings& meanings) const;
    void AddMissionStepMeanings(Meanings& meanings) const;
    void AddDialogMeanings(Meanings& meanings) const;
    void AddRepeatableMissions(Meanings& meanings) const;
    const std::string* GetActiveSideMissionStartPOI() const;
    std::vector<const POIState*> PrepareNewPOIStates(const Meanings& sorted);
    void NotifyScene(const std::vector<const POIState*>& changedStates);

    void BeginRun(MissionKeeper& keeper);
    void FinishRun(bool wasReplay);
    void ClearPopupFlags();
    void UnloadAndAbortActiveMission();
    void CompleteDialog(Ref<DialogKeeper> keeper);

    void TryReportTimeLimitExceeded();
    void TryReportDistanceLimitExceeded();
    void TryReportCargoDamageExceeded();
    void TryReportRepackFailed();
    void TryReportForbiddenSkillUsed();
    bool IsLiveCargoOfActiveMission(const std::string& sourceMissionId) const;

    void SetReplayOverlay(ProgressionPoint point);
    void ClearReplayOverlay();
    void RecordDialogCompletedUnderMask(const std::string& dialogId);
    void UpdateBaseMask();
    void UpdateEffectiveMask();

    void BuildFastTravelStartRecords();

    void SerializeFastTravel(std::vector<std::string>& states) const;
    void SerializeProgressionMask(std::vector<std::string>& states) const;
    void RestoreState(std::string_view serializedState);
    void RestoreKeepers(const SavedEntries& saved);
    void RestoreFastTravel(const SavedEntries& saved);
    void RestoreProgressionMask(const SavedEntries& saved);
    void DropWhatIsLeftOfALostReplay();

    Ref<ContentCollection> m_Content;
    std::unordered_map<std::string, Ref<SceneConfig>> m_SceneNameToConfig;
    KeeperTable<MissionKeeper> m_Missions;
    KeeperTable<DialogKeeper> m_Dialogs;
    KeeperTable<DialogKeeper> m_LoreDialogs;
    KeeperTable<VariableKeeper, Ref<VariableConfig>> m_Variables;
    KeeperTable<CollectibleKeeper> m_Collectibles;
    std::vector<Ref<MissionKeeper>> m_JournalOrderedMissionKeepers;
    OrderedMap<const ConditionalHandler*, WatchedCondition> m_Conditions;
    OrderedSet<std::string> m_DiscoveredScenes;

    // The current scene.
    Ref<SceneConfig> m_ActiveScene;
    OrderedMap<std::string, std::shared_ptr<POIState>> m_POIStates;
    OrderedMap<std::string, Delegate<void()>> m_OnPOIUpdatedActions;
    Event<> m_SceneProgressionObjects;

    // The running mission.
    Ref<MissionKeeper> m_ActiveMission;
    std::optional<MissionLog> m_ReplayedMissionLog; // from before the replay
    std::optional<std::string> m_PendingCargoVolumeWarningMissionId;
    // Each failure is shown once in a run.
    bool m_TimeLimitPopupShown = false;
    bool m_DistanceLimitPopupShown = false;
    bool m_CargoPopupShown = false; // damaged or destroyed
    bool m_RepackPopupShown = false;
    bool m_SkillPopupShown = false;

    // The mask.
    ProgressionAnchors m_Anchors;
    ProgressionPoint m_MaskPoint;
    bool m_MaskActive = false;
    mutable int m_MaskSuspendDepth = 0;
    OrderedSet<std::string> m_MaskCompletedDialogs; // heard again under the overlay
    bool m_ExploreMode = false;
    bool m_HasBaseMask = false;
    ProgressionPoint m_BaseMaskPoint;
    bool m_OverlayActive = false;
    ProgressionPoint m_OverlayPoint;
    std::string m_ReplayReturnCheckpoint;
    std::string m_CompletedReplayReturnCheckpoint; // kept until the player accepts the replay's summary

    // Fast travel; records are milliseconds by route key.
    OrderedMap<std::string, int> m_FastTravelStartRecords;
    int m_FastTravelDefaultStartRecord = 600'000;
    OrderedSet<std::string> m_DiscoveredFastTravelPOIs;
    OrderedMap<std::string, int> m_FastTravelRecords;
    std::string m_FastTravelRunFrom;
    std::string m_FastTravelRunTo;
    float m_FastTravelRunTime = 0;
};

} // namespace game
