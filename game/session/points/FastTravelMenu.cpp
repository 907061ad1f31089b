/*
 * Leads the player through the fast-travel popups: what to do, which stop, and then either the
 * journey or a timed run to that stop. Each popup gets an Answer from m_Chain that the routine
 * awaits, so the flow reads from top to bottom although it pauses at every question. The menu
 * hides the HUD at the start, and the ways out bring it back unless a journey begins.
 * ShowFastTravelRunResult is the other end of a timed run.
 */
#include "game/session/points/FastTravelMenu.h"

#include "game/localisation/LocalText.h"
#include "game/localisation/ReadyMadeText.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/session/points/OnScenePOI.h"
#include "game/session/points/POIStateHandler.h"
#include "game/ui/UIManager.h"
#include "game/ui/popups/PopupManager.h"

namespace game {

namespace {

// The popup's answer is compared with these, and AskWhatFor lists its choices in the same order.
// Keep the two in step.
enum MenuOption { k_Travel, k_Back, k_Improve };

// A stop without an address key is shown by its id.
std::string GetFastTravelName(const POI& stop) {
    return stop.Address_Key.empty() ? stop.Id : ReadyMadeText::Piece(stop.Address_Key);
}

std::string TimeLine(std::string_view textId, float seconds) {
    return LocalText::Filled(textId, {ProgressionLogic::FormatFastTravelTime(seconds)});
}

} // namespace

Routine FastTravelMenu::ShowFastTravelMenu() {
    UIManager::SwitchCanvas(UIViewType::None, true);
    const ProgressionLogic& story = *ContentManager::ProgressionLogic();
    // The answered row is used as an index into this list, while ShowFastTravelDestinations builds
    // its rows from a call of its own. Both need the same stops in the same order.
    const std::vector<const POI*> stops = story.GetFastTravelPOIs();
    for (;;) {
        const Answer<int> option = AskWhatFor();
        co_await option;
        if (*option == k_Back)
            co_return RestoreHudAfterFastTravel();
        const bool improveTime = *option == k_Improve;
        // A timed run can't be started during a mission; the player is told so and returns to the
        // first question.
        if (improveTime && story.ActiveMission()) {
            co_await Confirm("FASTTRAVEL_IMPROVE_MISSION");
            continue;
        }
        const Answer<int> row = ShowFastTravelDestinations(improveTime);
        co_await row;
        // A negative row means that no stop was chosen. It leads back to the first question
        // instead of closing the menu.
        if (*row < 0)
            continue;
        if (improveTime)
            co_return StartFastTravelRun(*stops.at(*row));
        co_await StartFastTravel(*stops.at(*row));
        co_return;
    }
}

Answer<int> FastTravelMenu::AskWhatFor() const {
    const Answer<int> option = m_Chain.Ask<int>();
    PopupManager::ShowChoice("FASTTRAVEL_POPUP",
                             {{"FASTTRAVEL_TRAVEL", PopupButtonSlot::A},
                              {PopupLabels::Back, PopupButtonSlot::B},
                              {"FASTTRAVEL_IMPROVE", PopupButtonSlot::Y}},
                             option, {}, 1, false, {}, PopupLayout::FastTravelMenu);
    return option;
}

Answer<int> FastTravelMenu::ShowFastTravelDestinations(bool improveTime) const {
    std::vector<PopupListEntry> rows;
    // Every stop gets a row, even one that can't be chosen. Leaving one out would shift the rows
    // after it, and the answer would point at the wrong stop.
    for (const POI* stop : ContentManager::ProgressionLogic()->GetFastTravelPOIs())
        rows.push_back(RowFor(*stop, improveTime));
    const Answer<int> row = m_Chain.Ask<int>();
    PopupManager::ShowList(PopupLayout::FastTravelList,
                           improveTime ? "FASTTRAVEL_LIST_IMPROVE" : "FASTTRAVEL_LIST_TRAVEL", std::move(rows),
                           PopupLabels::Back, row);
    return row;
}

Answer<bool> FastTravelMenu::Confirm(std::string text) const {
    const Answer<bool> isRead = m_Chain.Ask<bool>();
    // The popup gets an answer already bound to true, so awaiting it only tells that the message
    // was dismissed, not what was picked.
    PopupManager::ShowConfirm(std::move(text), isRead.With(true));
    return isRead;
}

PopupListEntry FastTravelMenu::RowFor(const POI& stop, bool improveTime) const {
    const ProgressionLogic& story = *ContentManager::ProgressionLogic();
    // An undiscovered stop keeps its place in the list but hides its name.
    if (!story.IsFastTravelDiscovered(stop.Id))
        return {ReadyMadeText::Piece("FASTTRAVEL_UNDISCOVERED"), false, stop.Id};
    const std::string& here = m_Chain.Point().ID();
    std::string label = GetFastTravelName(stop);
    // The record belongs to the pair of this point and the stop, so the row of the point itself
    // shows none.
    if (improveTime && stop.Id != here)
        label = ReadyMadeText::Line(
            {label, "  ", ProgressionLogic::FormatFastTravelTime(story.GetFastTravelRecord(here, stop.Id))});
    return {label, stop.Id != here, stop.Id};
}

Routine FastTravelMenu::StartFastTravel(const POI& destination) {
    // A journey ends a timed run that is still going, and the player reads about it before
    // leaving.
    if (ProgressionLogic& story = *ContentManager::ProgressionLogic(); story.IsFastTravelRunActive()) {
        story.CancelFastTravelRun();
        co_await Confirm("FASTTRAVEL_RUN_CANCELLED");
    }
    const Ref<SceneConfig> scene = ContentManager::FindSceneConfigWithPoi(destination.Id);
    // The scene has been looked up by now, but the chain ends whether or not one was found. In the
    // failing case only the HUD is left to restore.
    m_Chain.EndChain(); // the journey has a turn of its own
    if (scene)
        co_return m_Chain.Point().StartFastTravel(scene, destination.Id);
    Log::Error("[FastTravel] No scene contains POI {}", destination.Id);
    RestoreHudAfterFastTravel();
}

void FastTravelMenu::StartFastTravelRun(const POI& destination) {
    // The run has to be started first, so that the save and the listeners of OnPOIActivated below
    // find it already running.
    ContentManager::ProgressionLogic()->StartFastTravelRun(m_Chain.Point().ID(), destination.Id);
    RestoreHudAfterFastTravel();
    m_Chain.SaveProgressInPOINow();
    m_Chain.Point().OnPOIActivated.Raise();
    PopupManager::ShowAuto(LocalText::Filled("FASTTRAVEL_RUN_STARTED", {destination.Address_Key}));
}

Routine FastTravelMenu::ShowFastTravelRunResult() {
    // Finishing hands over the time and the previous record together. Asking for the record
    // afterwards could already give the new one.
    const ProgressionLogic::FastTravelResult result = ContentManager::ProgressionLogic()->FinishFastTravelRun();
    std::string text = TimeLine("FASTTRAVEL_RESULT_TIME", result.time) + "\n" +
                       TimeLine("FASTTRAVEL_RESULT_PREVIOUS", result.previousRecord);
    if (result.isNewRecord)
        text += "\nFASTTRAVEL_RESULT_RECORD";
    co_await Confirm(text);
}

void FastTravelMenu::RestoreHudAfterFastTravel() {
    // The switch waits for the popups to finish, so that the HUD doesn't come back beneath one
    // that is still open.
    PopupManager::RunAfterPopups([] { UIManager::SwitchCanvas(UIViewType::Gameplay, true); });
}

} // namespace game
