// Turns what a point offers into play: it checks that the offer can be taken, may ask first, and then runs a chain of
// actions, each of which asks for the next when what it waits for has ended.
//
// POIStateHandler.cpp holds the checks, the questions and what each offer queues; POIActions.cpp the actions.
#pragma once

#include "game/session/points/FastTravelMenu.h"
#include "game/session/points/MissionContext.h"
#include "game/ui/Turn.h"

#include <deque>

namespace game {

class OnScenePOI;

class POIStateHandler final : public Entity {
    DESCRIBED(POIStateHandler)
    using Action = std::function<void()>;

    static inline PerRun<bool> AllowNoCargo = false; // mission steps can be taken without their packages

    static constexpr const char* FastTravelUnlockDialogId = "DIAL-E_TheBoy_001";
    static constexpr const char* FastTravelUseDialogId = "DIAL-E_TheBoy_002";

    POIStateHandler(std::shared_ptr<POIState> poiState, Ref<OnScenePOI> onScenePoi);

    // True when a chain was started, or there is no offer; false when it was refused or a question came first.
    bool OnPlayerTriesToExecute(bool missionConfirmed, bool endgameAccepted, bool cargoVolumeAccepted);
    void DiscoverStop(); // also when the truck only drives through
    void OnPlayerLeftTrigger();
    // The fast-travel menu, or for any other value the exchange. False unless the road is free.
    bool DebugOpenExtras(POIExtras extras);

    const POIState& State() const { return *m_POIState; }
    OnScenePOI& Point() const;
    static bool CargoOptional(); // steps can be taken without their packages

    // Chains nest: a question, and an offer that follows another, each open a level.
    bool IsChainActive() const { return m_Turn.IsTaken(); }
    void BeginChain();
    void EndChain();
    void ResetChain();
    void EnqueueAction(Action action) { m_EnqueuedActions.push_back(std::move(action)); }
    void PerformNextEnqueuedAction(); // with none left, it ends the level
    void SetPendingEventPopup(const std::string& textId);
    void SaveProgressInPOINow() const;
    // Every frame: ends a chain whose window has gone without a word, or that failed. The player would be stuck.
    void RecoverLostChain();

    bool AutoActivationSuppressed = false; // until the truck leaves

private:
    bool PlayerMeetsRequirementsForExecution();
    bool IsSavedHere();
    void TryReportMissingCargo();
    void TryReportScrapyardFail();

    bool TryStartMissionStep(const MissionContext& mission, bool missionConfirmed, bool endgameAccepted,
                             bool cargoVolumeAccepted);
    void AskForCommission(Ref<MissionConfig> mission);
    void AskToContinue(const char* question, Action onContinue);
    void OnQuestionAnswered(bool isAccepted, const Action& onAccepted);

    void EnqueueMissionStep(const MissionContext& mission);
    void FaceTheWay(bool isRoadCovered); // or black covers it
    void EnqueueDialog(const POIState::Offer<DialogPOI>& offer);
    void EnqueueLoreDialog(const POIState::Offer<LoreDialogPOI>& offer);
    void EnqueueTalkAndGifts(Ref<DialogConfig> dialog);
    void EnqueueFastTravel();
    void EnqueueSavingAndActivation();
    void EnqueueInstant(Action action); // one that waits for nothing
    Delegate<void()> Next() { return {this, &POIStateHandler::PerformNextEnqueuedAction}; }

    void UnlockCarParts(const std::vector<std::string>& parts);
    void OpenGarage();
    void OnGarageClosed();
    void StopWaitingForGarage();
    void GiveCargo(const MissionContext& mission);
    void OnPackingCancelled();
    void GiveCollectible(Ref<CollectibleConfig> collectible);
    void PassStep(const MissionContext& mission);
    void AnnounceUnlockedParts(Delegate<void()> then);
    void ShowJournalConfirmationIfNeeded(const MissionContext& mission);
    void OnMissionResultAccepted();
    void OnMissionReplayed(Ref<MissionConfig> mission);
    void TryExecutingNextActionIfImportant();
    void ShowFastTravelDialog(const std::string& dialogId);
    void ShowExchangeMenu();
    void SellScrap();
    static PackageList ScrapOnTruck();

    std::shared_ptr<POIState> m_POIState;
    Ref<OnScenePOI> m_OnScenePOI;
    FastTravelMenu m_FastTravelMenu{*this};

    std::deque<Action> m_EnqueuedActions;
    Turn m_Turn{Turn::Kind::Chain};
    int m_ChainDepth = 0;
    float m_LastAliveTime = 0; // unscaled time
    bool m_WaitingForGarageClose = false;
    std::vector<std::string> m_PendingUnlockedPartNotifications;
    std::string m_PendingEventPopup; // shown when the chain is over

    // Once a visit.
    bool m_MissingCargoPopupShown = false;
    bool m_ScrapyardFailReported = false;
    bool m_WasSavedOnThisVisit = false;
};

} // namespace game
