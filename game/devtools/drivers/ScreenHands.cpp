/*
 * Finds out each call which screen has the player's turn and presses the gamepad action that leads
 * on from it, until the wanted screen is up. WorkUntil is the body of that loop: it notes when the
 * screen changed, keeps the pauses between presses, and lets Answer choose the press for what Look
 * found. Packing takes more than one press, so Answer only sets up the packer, and WorkUntil then
 * runs it to its end before it looks again. Timers, packer and wishes live in the object, so one
 * instance has to serve a whole run.
 */
#include "game/devtools/drivers/ScreenHands.h"

#include "engine/console/Console.h"
#include "engine/input/VirtualPlayer.h"
#include "engine/scene/World.h"
#include "game/input/InputController.h"
#include "game/screens/journal/UIJournalPanelView.h"
#include "game/screens/journal/system/UIJournal_System_ButtonReloadCheckpoint.h"
#include "game/session/QuorinSceneManager.h"
#include "game/ui/Turn.h"
#include "game/ui/popups/UIPopupView.h"
#include "game/ui/tutorials/TutorialManager.h"

namespace game {

CONSOLE_COMMAND("readon", "[SCREEN]",
                "Answers every screen by pad until the truck can drive, or until the Offer, Talk, Packing, Garage, "
                "Summary, Question or Bubble is up. An offer that follows a summary or the garage is put off.") {
    const Sight wanted = line.Count() > 0 ? ScreenHands::Named(line.Text(0)) : Sight::Road;
    // The lambda owns the hands and is mutable, so their timers and packer last from one call to
    // the next.
    line.HoldUntil([hands = ScreenHands(), wanted]() mutable { return hands.WorkUntil(wanted); });
}

namespace {

constexpr float k_Glance = 0.7f, k_Pace = 0.3f; // seconds before the first press, and from one to the next
constexpr float k_Patience = 60;                // seconds for one screen

Sight PageOfJournal() {
    const Ref<UIJournalPanelView> journal = UIJournalPanelView::Find();
    if (!journal || !journal->IsOpen())
        return Sight::Between;
    const UIJournalViewType page = journal->CurrentViewType();
    return page == UIJournalViewType::Commission       ? Sight::Offer
           : page == UIJournalViewType::MissionSummary ? Sight::Summary
                                                       : Sight::Journal;
}

std::string_view PressTowardsLastSave() {
    // The journal isn't checked for null here: Answer calls this only for Sight::Journal, which
    // Look has just got from an open journal.
    if (UIJournalPanelView::Find()->CurrentViewType() != UIJournalViewType::System)
        return "MenuInput/NextCategory";
    const bool isChosen = std::ranges::any_of(World::FindAll<UIJournal_System_ButtonReloadCheckpoint>(),
                                              [](const auto& button) { return button->IsReadyToExecute(); });
    return isChosen ? "MenuInput/Accept" : "MenuInput/SelectSouth";
}

// A warning has its "Continue" on the north button, so that nobody agrees to it in passing.
bool IsWarning(Ref<UIPopupView> popup) {
    return popup->GetChoiceButtonRect(PopupButtonSlot::Y) && !popup->GetChoiceButtonRect(PopupButtonSlot::A);
}

} // namespace

Sight ScreenHands::Look() {
    // A bubble wins over whatever Turn reports. During a fade it counts as Between, for which
    // Answer presses nothing.
    if (!TutorialManager::CurrentTextId().empty())
        return InputController::IsFadeInProgress ? Sight::Between : Sight::Bubble;
    switch (Turn::Now()) {
    case InputType::Popup:
        return Sight::Question;
    case InputType::Dialogue:
        return Sight::Talk;
    case InputType::Packing:
        return Sight::Packing;
    case InputType::Garage:
        return Sight::Garage;
    case InputType::Menu:
        return PageOfJournal();
    case InputType::Gameplay:
        return Sight::Road;
    default:
        return Sight::Between;
    }
}

Sight ScreenHands::Named(const std::string& name) {
    // Journal must stay the last enumerator, since a screen added after it would not be found by
    // name.
    for (int index = 0; index <= int(Sight::Journal); ++index)
        if (ToText(Sight(index)) == name)
            return Sight(index);
    throw CommandError(Format("there is no screen \"{}\"", name));
}

void ScreenHands::Press(std::string_view action) {
    VirtualPlayer::Press(action, VirtualPlayer::k_TapSeconds, DeviceKind::Gamepad);
}

bool ScreenHands::WorkUntil(Sight wanted) {
    // While the packer works, nothing else is looked at, and the patience limit isn't checked
    // either.
    if (m_Packing && !m_Packing->Work())
        return false;
    m_Packing.reset();

    const float now = Clock::UnscaledTime();
    // A change of screen restarts both clocks. A screen first seen at 10.0 s gets its first press
    // from 10.7 on, the next from 11.0 on, and is given up after 70.0.
    if (const Sight screen = Look(); std::exchange(m_Sight, screen) != screen) {
        m_ShownSince = now;
        m_NextMoveTime = now + k_Glance;
    }
    // The wish for the last save is fulfilled once the game starts to leave the scene; from then
    // on the road counts as the goal again.
    m_WantsLastSave &= !QuorinSceneManager::IsLeavingScene;
    // The road is tested before the pauses, so it is reported at once. It also forgets m_IsDone,
    // so that the next offer is accepted again.
    if (m_Sight == Sight::Road && !m_WantsLastSave) {
        if (wanted != Sight::Road)
            throw CommandError(Format("the {} didn't come", ToText(wanted)));
        m_IsDone = false;
        return true;
    }
    if (now - m_ShownSince > k_Patience)
        throw CommandError(Format("nothing leads on from the screen \"{}\"", ToText(m_Sight)));
    if (now < m_NextMoveTime)
        return false;
    // This stands after the pause, so a wanted screen is reported only when its glance is over.
    if (m_Sight == wanted && !m_WantsLastSave)
        return true;
    m_NextMoveTime = now + k_Pace;
    Answer();
    return false;
}

void ScreenHands::Answer() {
    switch (m_Sight) {
    case Sight::Bubble:
        // Without a gate the bubble is simply dismissed. With one, the press goes to the game
        // behind it: the next category if the journal is open at a page other than an offer or a
        // summary, the pause button otherwise.
        if (!TutorialManager::IsGateActive())
            return Press("PopupInput/Accept");
        return Press(PageOfJournal() == Sight::Journal ? "MenuInput/NextCategory" : "DrivingInput/Pause");
    case Sight::Question:
        return Press(std::ranges::any_of(World::FindAll<UIPopupView>(), IsWarning) ? "PopupInput/ChooseNorth"
                                                                                   : "PopupInput/Accept");
    case Sight::Offer:
        return Press(m_IsDone ? "MenuInput/BackToGame" : "MenuInput/Accept");
    case Sight::Talk:
        return Press("AgreeInDialog");
    case Sight::Packing:
        m_Packing.emplace(DeviceKind::Gamepad, false);
        return;
    case Sight::Garage:
        m_IsDone = true;
        return Press("GarageInput/BackToGame");
    case Sight::Summary:
        m_IsDone = true;
        return Press("MenuInput/Accept");
    case Sight::Journal:
        return Press(m_WantsLastSave ? PressTowardsLastSave() : "MenuInput/BackToGame");
    // Reached only while the last save is wanted, since WorkUntil returns or throws on the road in
    // the other cases. Pausing is the way to the journal.
    case Sight::Road:
        return Press("DrivingInput/Pause");
    case Sight::Between:
        return;
    }
}

} // namespace game
