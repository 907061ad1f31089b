// What happens when an offer of the story is taken: each of these routines tells it in its order. Left as it is, it
// shows nothing, and the player says yes to everything. POIStateHandler opens the game's screens.
// Game time stands still meanwhile: for a pause, wait `UnscaledSeconds`.
#pragma once

#include "engine/scene/Answer.h"
#include "game/session/points/MissionContext.h"

namespace game {

class POIChain {
public:
    virtual ~POIChain() = default;

protected:
    struct Consent {
        bool mission = false, endgame = false, cargoVolume = false;
    };
    Routine TakeMissionStep(MissionContext mission, Consent given);
    Routine TakeDialog(POIState::Offer<DialogPOI> offer);
    Routine TakeLoreDialog(POIState::Offer<LoreDialogPOI> offer);

    // True is yes, or only that it is over.
    virtual Answer<bool> AskForCommission(Ref<MissionConfig>) { return true; }
    virtual Answer<bool> AskToContinue(const char*) { return true; }
    virtual Answer<bool> Talk(const std::string&, const std::vector<DialogStage>&) { return true; }
    virtual Answer<bool> VisitGarage() { return true; }
    virtual Answer<bool> Pack(const MissionContext& mission) = 0;
    virtual Answer<bool> ShowFind(const CollectibleConfig&) { return true; }
    virtual Answer<bool> ShowSummary(Ref<MissionConfig> mission) = 0; // it pays; no: the mission is driven again
    virtual Answer<bool> TellOf(const std::vector<std::string>&) { return true; } // parts, unlocked

    virtual void OnDeclined() {}
    virtual void OnAccepted(const MissionContext&) {} // before anything has changed
    virtual void SetPendingEventPopup(const std::string&) {}
    virtual void SaveProgressInPOINow() = 0;
    virtual void OnActivated() {}
    virtual void TryExecutingNextActionIfImportant() {}

private:
    void UnlockCarParts(const std::vector<std::string>& parts);
    Answer<bool> TellOfUnlockedParts() { return TellOf(std::exchange(m_PendingUnlockedPartNotifications, {})); }
    Routine TakeGifts(Ref<DialogConfig> dialog);

    std::vector<std::string> m_PendingUnlockedPartNotifications;
};

} // namespace game
