// One thing has asked for the player, and is coming, there or going, when another asks too.
#include "engine/console/Console.h"
#include "engine/input/VirtualPlayer.h"
#include "engine/scene/Assets.h"
#include "game/cargo/packing/PackingViewManager.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/screens/garage/UIGaragePanelView.h"
#include "game/screens/hud/UIGameplayPanelView.h"
#include "game/screens/journal/UIJournalPanelView.h"
#include "game/session/CommonObjectReferences.h"
#include "game/session/GameProgressController.h"
#include "game/session/QuorinSceneManager.h"
#include "game/session/points/OnScenePOI.h"
#include "game/ui/UIManager.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/tutorials/TutorialManager.h"
#include "tests/game/random/Errands.h"
#include "tests/game/random/RandomPlayer.h"

namespace test {
namespace {

constexpr auto k_AnyJob = "MISSION_01-001";

Ref<MissionConfig> AnyJob() {
    return Assets::Load<MissionConfig>(k_AnyJob);
}

// A question has to name someone to call. Here the answer doesn't matter.
void AnswerNothing(int) {}

void ShowBubble(TutorialGate gate) {
    // Forgets what has been shown, so that the same bubble can come up many times in one run.
    TutorialManager::ResetShownTutorials();
    TutorialManager::ActiveInstance()->ShowTutorial(gate == TutorialGate::None ? "TUT_10_MEDAL" : "TUT_07_JOURNAL", {},
                                                    {}, gate);
}

// The name goes into the report. The function is a plain pointer, so the lambdas below can't
// capture anything and get the dice handed in.
struct Asker {
    const char* name;
    void (*ask)(Dice&);
};

// A new entry may be called on any screen but the title, also while another asker's screen opens
// or closes. It has to check for itself what it needs beyond that.
const Asker k_Askers[] = {
    {"the journal", [](Dice&) { UIJournalPanelView::Find()->OnPausePerformed(); }},
    {"a prompt", [](Dice&) { UIManager::TriggerGameplayPopupInteraction(); }},
    {"a message", [](Dice&) { PopupManager::ShowAuto("EVENT_FORD"); }},
    {"a confirmation", [](Dice&) { PopupManager::ShowConfirm("EVENT_FORD"); }},
    {"a question",
     [](Dice&) {
         PopupManager::ShowChoice(
             "MENU_POPUP_ENDGAME",
             {{"MENU_POPUP_CONTINUE", PopupButtonSlot::Y}, {PopupLabels::Back, PopupButtonSlot::B}}, &AnswerNothing);
     }},
    {"a failed job",
     [](Dice&) {
         // The popup is about the active job, so without one nothing is asked.
         if (ContentManager::ProgressionLogic()->ActiveMission())
             UIManager::GetMenuView<UIGameplayPanelView>(UIViewType::Gameplay)->ShowMissionTimeoutPopup();
     }},
    {"a kill", [](Dice&) { CommonObjectReferences::ActiveInstance()->StartKillProcedure(KillReason::TooDeep); }},
    {"a point",
     [](Dice& dice) {
         const auto points = World::FindAll<OnScenePOI>();
         // A scene may have no points, and there must be one to pick from.
         if (!points.empty())
             dice.Pick(points)->PerformPOIAction();
     }},
    {"the garage", [](Dice&) { UIManager::GetMenuView<UIGaragePanelView>(UIViewType::GarageView)->OpenGarage(); }},
    {"an offer", [](Dice&) { UIJournalPanelView::Find()->ShowCommission(AnyJob(), {}); }},
    {"a summary", [](Dice&) { UIJournalPanelView::Find()->ShowMissionDetails(AnyJob(), {}, {}); }},
    {"packing",
     [](Dice&) {
         // A session that is already running is left alone, not started a second time.
         if (!PackingViewManager::ActiveInstance()->IsSessionRunning())
             Console::Run("TestPacking 1 PKG_Eggs");
     }},
    {"an unlocked part", [](Dice&) { Console::Run("UnlockPart all"); }},
    {"the exchange", [](Dice&) { Console::Run("Exchange"); }},
    {"fast travel", [](Dice&) { Console::Run("FastTravel"); }},
    {"a bubble", [](Dice&) { ShowBubble(TutorialGate::None); }},
    {"a gated bubble", [](Dice&) { ShowBubble(TutorialGate::WaitForJournal); }},
    {"a lost window",
     [](Dice&) {
         // Away and back within one frame. Unlike LoseFocus, it leaves the devices enabled.
         for (const bool isInFront : {false, true}) {
             Application::SetFocused(isInFront);
             Application::SetPaused(!isInFront);
         }
     }},
    {"another scene", [](Dice&) { QuorinSceneManager::LeaveScene(&QuorinSceneManager::RestartScene); }},
};

} // namespace

void RandomPlayer::PlayPairs(int pairs) {
    for (int pair = 0; pair < pairs && !testing::Test::HasFailure(); ++pair) {
        GoToTheWheel();
        // One time in three the truck is first taken to where the road itself may ask as well. The
        // action that would lead on is not pressed.
        if (m_Dice.OneIn(3))
            Errands::SetOutFor(m_Dice.Pick({Sight::Talk, Sight::Packing, Sight::FastTravel, Sight::Popup}), m_Dice);
        // One device for the whole pair, for the presses in between. CheckWayBack draws its own.
        const DeviceKind device =
            m_Dice.Pick({DeviceKind::Gamepad, DeviceKind::Keyboard, DeviceKind::Mouse, DeviceKind::Touchscreen});
        for (int asker = 0, count = m_Dice.OneIn(3) ? 3 : 2; asker < count; ++asker) {
            const Asker& next = m_Dice.Pick(k_Askers);
            Note(Format("{} asks/{}", next.name, m_Sight));
            // Askers reach for the stored game and the objects of the scene, which may be absent
            // while a scene changes. Nothing is asked then.
            const bool isSetUp = GameProgressController::StoredData() && CommonObjectReferences::ActiveInstance();
            if (m_Sight != Sight::Title && isSetUp)
                next.ask(m_Dice);
            // Half of the waits are under 0.6 s, to catch a screen as it opens. The others last up
            // to 4 s, by when it may be open or gone.
            Wait(m_Dice.OneIn(2) ? m_Dice.Between(0, 0.6f) : m_Dice.Between(0, 4));
            // A press now and then sends the first screen away, so that the next asker can meet it
            // as it closes.
            if (m_Dice.OneIn(2) && !IsHome(m_Sight))
                PressOnward(device);
            Wait(m_Dice.Between(0, 0.6f));
        }
        // Whatever the askers have left behind, the player must get home from it before the next
        // pair begins.
        CheckWayBack();
    }
}

void RandomPlayer::GoToTheWheel() {
    // The way back may end at the title, so it can take several turns. If there is none,
    // CheckWayBack fails the test, and that ends the loop.
    while (!IsAtTheWheel(m_Sight) && !testing::Test::HasFailure()) {
        if (m_Sight == Sight::Title) // where a story that is over would only show its end again
            LeaveTheTitle();
        CheckWayBack();
    }
}

} // namespace test
