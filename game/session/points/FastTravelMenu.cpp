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

enum MenuOption { k_Travel, k_Back, k_Improve };

std::string GetFastTravelName(const POI& stop) {
    return stop.Address_Key.empty() ? stop.Id : ReadyMadeText::Piece(stop.Address_Key);
}

std::string TimeLine(std::string_view textId, float seconds) {
    return LocalText::Filled(textId, {ProgressionLogic::FormatFastTravelTime(seconds)});
}

} // namespace

void FastTravelMenu::ShowFastTravelMenu() {
    HideHudForFastTravel();
    PopupManager::ShowChoice("FASTTRAVEL_POPUP",
                             {{"FASTTRAVEL_TRAVEL", PopupButtonSlot::A},
                              {PopupLabels::Back, PopupButtonSlot::B},
                              {"FASTTRAVEL_IMPROVE", PopupButtonSlot::Y}},
                             {this, &FastTravelMenu::OnMenuChosen}, {}, 1, false, {}, PopupLayout::FastTravelMenu);
}

void FastTravelMenu::OnMenuChosen(int index) {
    if (index == k_Back) {
        RestoreHudAfterFastTravel();
        m_Chain.PerformNextEnqueuedAction();
    } else if (index == k_Improve && ContentManager::ProgressionLogic()->ActiveMission()) {
        PopupManager::ShowConfirm("FASTTRAVEL_IMPROVE_MISSION", {this, &FastTravelMenu::ShowFastTravelMenu});
    } else {
        ShowFastTravelDestinations(index == k_Improve);
    }
}

void FastTravelMenu::ShowFastTravelDestinations(bool improveTime) {
    const std::vector<const POI*> stops = ContentManager::ProgressionLogic()->GetFastTravelPOIs();
    std::vector<PopupListEntry> rows;
    for (const POI* stop : stops)
        rows.push_back(RowFor(*stop, improveTime));
    if (std::ranges::none_of(rows, &PopupListEntry::Enabled))
        return PopupManager::ShowConfirm("FASTTRAVEL_NOWHERE", {this, &FastTravelMenu::ShowFastTravelMenu});
    const auto onChosen = [this, stops, improveTime](int row) {
        if (row < 0)
            ShowFastTravelMenu();
        else if (improveTime)
            StartFastTravelRun(*stops.at(row));
        else
            StartFastTravel(*stops.at(row));
    };
    PopupManager::ShowList(PopupLayout::FastTravelList,
                           improveTime ? "FASTTRAVEL_LIST_IMPROVE" : "FASTTRAVEL_LIST_TRAVEL", std::move(rows),
                           PopupLabels::Back, {this, onChosen});
}

PopupListEntry FastTravelMenu::RowFor(const POI& stop, bool improveTime) const {
    const ProgressionLogic& story = *ContentManager::ProgressionLogic();
    if (!story.IsFastTravelDiscovered(stop.Id))
        return {ReadyMadeText::Piece("FASTTRAVEL_UNDISCOVERED"), false, stop.Id};
    const std::string& here = m_Chain.Point().ID();
    std::string label = GetFastTravelName(stop);
    if (improveTime && stop.Id != here)
        label = ReadyMadeText::Line(
            {label, "  ", ProgressionLogic::FormatFastTravelTime(story.GetFastTravelRecord(here, stop.Id))});
    return {label, stop.Id != here, stop.Id, stop.Id == here};
}

void FastTravelMenu::StartFastTravel(const POI& destination) {
    if (ProgressionLogic& story = *ContentManager::ProgressionLogic(); story.IsFastTravelRunActive()) {
        story.CancelFastTravelRun();
        return PopupManager::ShowConfirm("FASTTRAVEL_RUN_CANCELLED",
                                         {this, [this, &destination] { StartFastTravel(destination); }});
    }
    const Ref<SceneConfig> scene = ContentManager::FindSceneConfigWithPoi(destination.Id);
    m_Chain.PerformNextEnqueuedAction();
    if (scene)
        return m_Chain.Point().StartFastTravel(scene, destination.Id);
    Log::Error("[FastTravel] No scene contains POI {}", destination.Id);
    RestoreHudAfterFastTravel();
}

void FastTravelMenu::StartFastTravelRun(const POI& destination) {
    ContentManager::ProgressionLogic()->StartFastTravelRun(m_Chain.Point().ID(), destination.Id);
    RestoreHudAfterFastTravel();
    m_Chain.SaveProgressInPOINow();
    m_Chain.Point().OnPOIActivated.Raise();
    PopupManager::ShowAuto(LocalText::Filled("FASTTRAVEL_RUN_STARTED", {destination.Address_Key}));
    m_Chain.PerformNextEnqueuedAction();
}

void FastTravelMenu::ShowFastTravelRunResult() {
    const ProgressionLogic::FastTravelResult result = ContentManager::ProgressionLogic()->FinishFastTravelRun();
    std::string text = TimeLine("FASTTRAVEL_RESULT_TIME", result.time) + "\n" +
                       TimeLine("FASTTRAVEL_RESULT_PREVIOUS", result.previousRecord);
    if (result.isNewRecord)
        text += "\nFASTTRAVEL_RESULT_RECORD";
    PopupManager::ShowConfirm(text, {&m_Chain, &POIStateHandler::PerformNextEnqueuedAction});
}

void FastTravelMenu::HideHudForFastTravel() {
    if (!std::exchange(m_FastTravelHudHidden, true))
        UIManager::SwitchCanvas(UIViewType::None, true, false);
}

void FastTravelMenu::RestoreHudAfterFastTravel() {
    if (!std::exchange(m_FastTravelHudHidden, false))
        return;
    const auto restore = [this] {
        if (!m_FastTravelHudHidden)
            UIManager::SwitchCanvas(UIViewType::Gameplay, true, false);
    };
    PopupManager::RunAfterPopups({this, restore});
}

} // namespace game
