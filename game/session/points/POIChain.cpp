/*
 * Tells what follows when the player takes a mission step, a dialog or a lore dialog, as routines
 * that wait for one screen after another. Questions come first, so a refusal ends the chain before
 * the step takes effect; then come talk, unlocks and gifts, and only after them is the offer
 * passed to the progression logic. Screens are reached through virtual methods whose answers the
 * routines await. Unlocked parts gather in one list, which TellOfUnlockedParts empties.
 */
#include "game/session/points/POIChain.h"

#include "game/foundation/GeneralMediator.h"
#include "game/progression/ContentManager.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"

namespace game {

namespace {

ProgressionLogic& Story() {
    return *ContentManager::ProgressionLogic();
}

} // namespace

Routine POIChain::TakeMissionStep(MissionContext mission, Consent given) {
    const MissionStep& step = mission.Step(); // authored, so it outlives the chain
    // A consent already given skips its question, so a player who has said yes is not asked again.
    if (mission.IsFirstStep() && !given.mission) {
        const Answer<bool> isTaken = AskForCommission(mission.Config());
        co_await isTaken;
        if (!*isTaken)
            co_return OnDeclined();
    }
    if (mission.BeginsTheEndgame() && !given.endgame) {
        const Answer<bool> isAccepted = AskToContinue("MENU_POPUP_ENDGAME");
        co_await isAccepted;
        if (!*isAccepted)
            co_return OnDeclined();
    }
    if (mission.ExceedsCapacity() && !given.cargoVolume) {
        const Answer<bool> isAccepted = AskToContinue("MENU_POPUP_MISSION_VOLUME");
        co_await isAccepted;
        if (!*isAccepted)
            co_return OnDeclined();
        // This is the last question, so no refusal can follow once the acceptance has been
        // reported.
        Story().ReportCargoVolumeWarningAccepted(mission.Config());
    }
    OnAccepted(mission);
    mission.UnloadActiveMission();

    if (step.Dialogue)
        co_await Talk(step.DialogId, step.DialogStages);
    if (step.UnlockCarParts)
        UnlockCarParts(step.CarPartsToUnlock);
    if (step.OpenGarage)
        co_await VisitGarage();
    if (step.ReceiveCargo)
        mission.ReceiveCargo();
    if (step.GiveCargo) {
        const Answer<bool> isPacked = Pack(mission);
        co_await isPacked;
        // Without packed cargo the step is neither passed nor saved here. Parts unlocked earlier
        // in the chain are still told of before it ends.
        if (!*isPacked) {
            Story().ClearPendingCargoVolumeWarning();
            co_await TellOfUnlockedParts();
            co_return;
        }
    }
    if (step.GiveCollectible && step.CollectibleToGive) {
        Story().SetCollectibleFound(step.CollectibleToGive);
        co_await ShowFind(*step.CollectibleToGive);
    }
    mission.PrepareMissionStart();
    // Read before the step is passed, so that the popup depends on how the mission stood until
    // then.
    const bool isReplay = mission.Keeper().IsReplayed();
    Story().OnMissionPOIPassed(mission.Offer());
    if (!isReplay)
        SetPendingEventPopup(step.EffectiveEventPopupKey());
    SaveProgressInPOINow();
    OnActivated();

    if (mission.Keeper().IsProgressionComplete()) {
        const Answer<bool> isAccepted = ShowSummary(mission.Config());
        co_await isAccepted;
        if (!*isAccepted)
            Story().RestartCompletedMission(mission.Config());
        SaveProgressInPOINow();
        // After a no the mission has already been restarted, and the short circuit keeps
        // TryReturnFromCompletedReplay from being called on it.
        const bool leaves = !*isAccepted || Story().TryReturnFromCompletedReplay();
        // Telling is started here but awaited only below, so the summary event goes out without
        // waiting for the player to read about the parts.
        const Answer<bool> told = TellOfUnlockedParts();
        if (*isAccepted)
            GeneralMediator::UpdateMissionSummaryAccepted();
        co_await told;
        if (leaves)
            co_return;
    } else {
        co_await TellOfUnlockedParts();
    }
    TryExecutingNextActionIfImportant();
}

Routine POIChain::TakeDialog(POIState::Offer<DialogPOI> offer) {
    co_await TakeGifts(offer->Dialog);
    Story().OnDialogPOIPassed(*offer);
    SetPendingEventPopup(offer->Dialog->EventPopupKey);
    SaveProgressInPOINow();
    OnActivated();
    if (!offer->Dialog->CarPartsToUnlock.empty())
        co_await TellOfUnlockedParts();
    TryExecutingNextActionIfImportant();
}

// Unlike TakeDialog, this neither saves nor sets an event popup, and it does not look for a next
// action.
Routine POIChain::TakeLoreDialog(POIState::Offer<LoreDialogPOI> offer) {
    co_await TakeGifts(offer->LoreDialog);
    Story().OnLoreDialogPassed(*offer);
    if (!offer->LoreDialog->CarPartsToUnlock.empty())
        co_await TellOfUnlockedParts();
    OnActivated();
}

// The talk has to end before anything is given. Collectibles are then recorded and shown one at a
// time, and empty entries in the list are skipped.
Routine POIChain::TakeGifts(Ref<DialogConfig> dialog) {
    co_await Talk(dialog->DialogTextId(), {});
    UnlockCarParts(dialog->CarPartsToUnlock);
    for (const Ref<CollectibleConfig> collectible : dialog->CollectiblesToGive)
        if (collectible) {
            Story().SetCollectibleFound(collectible);
            co_await ShowFind(*collectible);
        }
}

void POIChain::UnlockCarParts(const std::vector<std::string>& parts) {
    // Parts for which UnlockCarPart returns false are not noted, so the player is not told of
    // them.
    if (const Ref<PlayerSetup> loadout = PlayerCar::ActiveSetup()) // none on the title
        for (const std::string& part : parts)
            if (loadout->UnlockCarPart(part, false))
                m_PendingUnlockedPartNotifications.push_back(part);
}

} // namespace game
