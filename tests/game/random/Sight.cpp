/*
 * Works out what the player is facing at this moment and returns it as one Sight value. Look first
 * rules out a missing UI manager, then a tutorial text, and only then asks Turn::Now which kind of
 * input is expected, handing menus and the road to helpers of their own. Several conditions can
 * hold at once and the first match wins, so the order of the checks is part of the answer. Nothing
 * is kept between calls.
 */
#include "tests/game/random/Sight.h"

#include "game/cargo/packing/screen/UIPackingPanelView.h"
#include "game/input/InputController.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/screens/journal/UIJournalPanelView.h"
#include "game/screens/settings/UISettingsButtonsContainer.h"
#include "game/session/QuorinSceneManager.h"
#include "game/session/points/OnScenePOI.h"
#include "game/ui/UIManager.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/tutorials/TutorialManager.h"
#include "game/world/enemies/BossSpawner.h"

namespace test {

using namespace game;

namespace {

Sight LookAtMenu() {
    // Looked for before the journal, so Settings wins if both are there.
    if (UIManager::Instance()->GetObject().FindInChildren<UISettingsButtonsContainer>())
        return Sight::Settings;
    const Ref<UIJournalPanelView> journal = UIJournalPanelView::Find();
    if (!journal)
        return Sight::Title;
    switch (journal->CurrentViewType()) {
    case UIJournalViewType::System:
        return Sight::SystemPage;
    case UIJournalViewType::Missions:
        return Sight::MissionsPage;
    case UIJournalViewType::Map:
        return Sight::Map;
    case UIJournalViewType::Collectibles:
        return Sight::FindsPage;
    case UIJournalViewType::Commission:
        return Sight::Offer;
    case UIJournalViewType::MissionSummary:
        return Sight::Summary;
    default:
        return Sight::Cover;
    }
}

Sight LookAtRoad() {
    // A boss outranks a popup: with both present the answer is Chase, not Prompt.
    if (BossSpawner::HasActiveBoss())
        return Sight::Chase;
    if (UIManager::IsAnyPopupReadyForInteraction())
        return Sight::Prompt;
    return ContentManager::ProgressionLogic()->IsExploreMode() ? Sight::Exploring : Sight::Driving;
}

bool IsFilmPlaying() {
    const ProgressionLogic& story = *ContentManager::ProgressionLogic();
    return QuorinSceneManager::CurrentScene() == "ColdWater" && // not while an earlier job is driven again
           story.IsMissionCompleteInProgression(story.GetMission("MISSION_04-021"));
}

} // namespace

Sight Look() {
    if (!UIManager::Instance())
        return Sight::Cover;
    // Stands before the switch, so a tutorial text wins over whatever kind of input is expected.
    // While the screen fades it counts as Cover.
    if (!TutorialManager::CurrentTextId().empty())
        return InputController::IsFadeInProgress ? Sight::Cover : Sight::Bubble;
    switch (Turn::Now()) {
    case InputType::BrightnessSetup:
        return Sight::Brightness;
    case InputType::Popup:
        // The first match decides, so a kill screen hides an exchange, and plain Popup is what
        // remains when none of the three holds.
        return PopupManager::IsKillscreenShown()       ? Sight::KillScreen
               : PopupManager::IsExchangeShown()       ? Sight::Exchange
               : PopupManager::HidesGameplayTouchHud() ? Sight::FastTravel
                                                       : Sight::Popup;
    case InputType::Menu:
        return LookAtMenu();
    case InputType::Dialogue:
        return IsFilmPlaying() ? Sight::Ending : Sight::Talk;
    case InputType::Garage:
        return Sight::Garage;
    case InputType::Packing:
        return UIManager::GetMenuView<UIPackingPanelView>(UIViewType::PackingView)->IsPreviewing() ? Sight::ShakeTest
                                                                                                   : Sight::Packing;
    case InputType::Gameplay:
        return IsFilmPlaying() ? Sight::Ending : LookAtRoad();
    case InputType::None:
        break;
    }
    // Reached for None, since the other listed cases return. Fast travel wins over a running film.
    return OnScenePOI::IsFastTravelInProgress ? Sight::FastTravel : IsFilmPlaying() ? Sight::Ending : Sight::Cover;
}

} // namespace test
