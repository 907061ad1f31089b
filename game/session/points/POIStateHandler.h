// Turns what a point offers into play: it checks that the offer can be taken, and then runs its chain with the game's
// screens. The order of the story's chains is in POIChain.cpp.
//
// POIStateHandler.cpp holds the checks, and what the services do; POIScreens.cpp the screens.
#pragma once

#include "game/session/points/FastTravelMenu.h"
#include "game/session/points/POIChain.h"
#include "game/ui/Turn.h"

namespace game {

class OnScenePOI;

class POIStateHandler final : public Entity, public POIChain {
    DESCRIBED(POIStateHandler)

    static inline PerRun<bool> AllowNoCargo = false; // mission steps can be taken without their packages

    static constexpr const char* FastTravelUnlockDialogId = "DIAL-E_TheBoy_001";
    static constexpr const char* FastTravelUseDialogId = "DIAL-E_TheBoy_002";

    POIStateHandler(std::shared_ptr<POIState> poiState, Ref<OnScenePOI> onScenePoi);

    // True when a chain was started, or there is no offer; false when it was refused or a question came first.
    bool OnPlayerTriesToExecute(bool missionConfirmed, bool endgameAccepted, bool cargoVolumeAccepted);
    // Whoever asks again is told again what is missing.
    bool OnPromptPressed();
    void OnPlayerLeftTrigger();
    // The fast-travel menu, or for any other value the exchange. False unless the road is free.
    bool DebugOpenExtras(POIExtras extras);

    const POIState& State() const { return *m_POIState; }
    OnScenePOI& Point() const;
    static bool CargoOptional(); // steps can be taken without their packages

    // Chains nest: an offer that follows another opens a level.
    bool IsChainActive() const { return m_Turn.IsTaken(); }
    void StartChain(Routine offer);
    void EndChain();
    void SetPendingEventPopup(const std::string& textId) override;
    void SaveProgressInPOINow() override;
    // What a window will say. A chain that waits for anything else, such as a time, goes on by itself.
    template <class T>
    Answer<T> Ask() {
        const Answer<T> answer(Point());
        m_Asked = answer;
        return answer;
    }
    // Every frame: ends a chain whose window has gone without a word. The player would be stuck.
    void RecoverLostChain();

    bool AutoActivationSuppressed = false; // until the truck leaves

private:
    // The checks.
    bool TakeOffer(Consent given);
    bool PlayerMeetsRequirementsForExecution();
    bool IsSavedHere();
    void TryReportMissingCargo();
    void TryReportScrapyardFail();

    Routine Run(Routine offer);
    void BeginChain();
    void ResetChain();
    Routine TakeExtras();
    Routine TakeExchange();
    Routine TakeFastTravel();
    void SellScrap();
    static PackageList ScrapOnTruck();

    // The screens.
    Answer<bool> AskForCommission(Ref<MissionConfig> mission) override;
    Answer<bool> AskToContinue(const char* question) override;
    Answer<bool> Talk(const std::string& dialogId, const std::vector<DialogStage>& stages) override;
    Answer<bool> TalkOfFastTravel(const std::string& dialogId);
    Answer<bool> VisitGarage() override;
    void StopWaitingForGarage();
    Answer<bool> Pack(const MissionContext& mission) override;
    Answer<bool> ShowFind(const CollectibleConfig& collectible) override;
    Answer<bool> ShowSummary(Ref<MissionConfig> mission) override;
    Answer<bool> TellOf(const std::vector<std::string>& parts) override;
    Answer<bool> Exchange();

    void OnDeclined() override { AutoActivationSuppressed = true; }
    void OnAccepted(const MissionContext& mission) override;
    void OnActivated() override;
    void TryExecutingNextActionIfImportant() override;

    std::shared_ptr<POIState> m_POIState;
    Ref<OnScenePOI> m_OnScenePOI;
    FastTravelMenu m_FastTravelMenu{*this};

    Turn m_Turn{Turn::Kind::Chain};
    int m_ChainDepth = 0;
    RoutineHandle m_Level;     // the innermost
    RoutineHandle m_Asked;     // runs until the last question is answered
    float m_LastAliveTime = 0; // unscaled time
    bool m_IsAsking = false;   // before the offer is taken
    bool m_WaitingForGarageClose = false;
    std::string m_PendingEventPopup; // shown when the chain is over

    // Once a visit, for a point that tries by itself.
    bool m_MissingCargoPopupShown = false;
    bool m_ScrapyardFailReported = false;
    static inline Ref<POIStateHandler> s_SavedLast; // none when nobody knows
};

} // namespace game
