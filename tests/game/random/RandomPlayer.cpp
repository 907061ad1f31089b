/*
 * Plays the game in rounds: a fitting first move for the screen in sight, then random presses,
 * then perhaps an interruption, until the time is up or the test has failed. Time passes through
 * Frame, which turns logged errors into failures, starts the game again after a quit and renews
 * m_Sight, on which the next decision rests. PlayFor lets the hands begin new things and counts
 * the seconds played; Wait merely finishes what they hold. Deliberate presses come after LetGo, so
 * that nothing held gets in their way.
 */
#include "tests/game/random/RandomPlayer.h"

#include "engine/input/Input.h"
#include "engine/input/VirtualPlayer.h"
#include "engine/platform/Prefs.h"
#include "game/screens/title/UIMainMenuButton.h"
#include "game/screens/title/UIMainMenuPanelView.h"
#include "game/session/GameProgressController.h"
#include "game/session/QuorinSceneManager.h"
#include "game/session/StoryMode.h"
#include "game/ui/UIManager.h"
#include "game/ui/tutorials/TutorialManager.h"
#include "game/world/enemies/BossSpawner.h"
#include "tests/game/random/Errands.h"
#include "tests/support/TestStory.h"

namespace test {
namespace {

constexpr int k_OffersInTheStory = 75;

// Covers failures from anywhere in the running test, not just those that Fail reports.
bool HasFailed() {
    return testing::Test::HasFailure();
}

} // namespace

// The throws come in a fixed order. One more or less shifts those after it, and a known seed then
// plays another game.
RandomPlayer::RandomPlayer(int seed) : m_Seed(seed), m_Dice(seed), m_Game("Menu") {
    Options& options = m_Game.options;
    options.seed = seed;
    options.profile = m_Dice.Pick({Profile::Desktop, Profile::Desktop, Profile::Phone, Profile::Pc});
    options.language = m_Dice.Pick({"en", "de", "ja", "ar"});
    if (m_Dice.OneIn(4))
        options.cloudFolder = m_Game.data.path / "cloud";
    WalkIntoTheStory();
    // The walk is over, so from the next start on the default first scene applies.
    options.firstScene = Options().firstScene;
    StartAnew();
}

// A first start, any offer of the story, its very last, or a story that is over.
void RandomPlayer::WalkIntoTheStory() {
    // The last digit of the seed decides. Seed 10 takes no offer, 13 takes 1 to 75, and 18 goes on
    // until step 3 of the last mission is complete. A 9 at the end goes on to step 5.
    const int place = m_Seed % 10;
    ProgressionLogic& story = *ContentManager::ProgressionLogic();
    const MissionKeeper& last = *story.GetMission("MISSION_04-021");
    const int offers = place == 0 ? 0 : place < 7 ? 1 + m_Dice.Below(k_OffersInTheStory) : 1000;
    for (int taken = 0; taken < offers && !last.IsStepComplete(place == 9 ? 5 : 3); ++taken)
        StoryWalker::Take(m_Dice.Pick(TestStory::PointsWithAnOfferToTake()));
    if (last.IsProgressionComplete())
        GameProgressController::MarkGameCompleted();
    StoryMode::Set(m_Dice.OneIn(5));
    Log::Info("[PLAYER] begins with {} jobs done", story.CountCompletedMissions());
}

void RandomPlayer::StartAnew() {
    const int frameRate = m_Dice.Pick({20, 24, 30, 45, 50, 60, 75, 90, 120, 144});
    const Vec2i screen = m_Dice.Pick({Vec2i(640, 360), Vec2i(512, 384), Vec2i(780, 360)});
    Log::Info("[PLAYER] starts at {} frames a second", frameRate);
    // The loops here count time in this length: at 50 frames a second each frame adds 0.02 s.
    m_Game.options.headlessFrameLength = 1.0 / frameRate;
    m_Game.options.screenWidth = screen.x;
    m_Game.options.screenHeight = screen.y;
    // The driver follows a road of the world that is about to go, so he goes first.
    m_Driver.reset();
    m_Game.Restart();
    // New hands have no gestures, mood or pause from before the restart. The dice go on where they
    // were.
    m_Hands.emplace(m_Dice);
    // Stands until Frame looks again. Press does nothing meanwhile.
    m_Sight = Sight::Cover;
}

void RandomPlayer::Play(float seconds) {
    while (m_SecondsPlayed < seconds && !HasFailed()) {
        PlayRound();
        Interrupt();
    }
    // Has to come before the check of the story, which restarts the game and would wipe out a dead
    // end on the screen.
    if (!HasFailed())
        CheckWayBack();
    if (!HasFailed())
        CheckStoryCanEnd();
}

void RandomPlayer::PlayRound() {
    if (m_Sight == Sight::Title && !m_Dice.OneIn(5)) {
        LeaveTheTitle();
    } else if (IsAtTheWheel(m_Sight)) {
        RunErrand();
    } else if (m_Sight == Sight::Packing && m_Dice.OneIn(2)) {
        Press("PackingInput/Submit");
        Press("PackingInput/Submit");
        Press("TogglePhysics");
    } else if (m_Sight == Sight::Offer && m_Dice.OneIn(2)) {
        Press("MenuInput/Accept");
    }
    PlayFor(m_Dice.Between(0.2f, 2), false);
    // Ends early once the player is home, so that the next round can set out again. With a driver
    // it runs its full time, as he is meant to be on the road.
    PlayFor(m_Dice.Between(0, 12), !m_Driver);
    // A driver serves for one round, and what he holds is released with him.
    if (std::exchange(m_Driver, std::nullopt))
        m_Hands->LetGo();
}

// Chance would begin a new game too often, and never get far.
void RandomPlayer::LeaveTheTitle() {
    // Prefers to go on with a game, then to explore, and starts a new one if neither is on offer.
    const MainMenuAction wanted = UIMainMenuPanelView::IsContinueButtonEnabled() ? MainMenuAction::Continue
                                  : GameProgressController::IsExploreAvailable() ? MainMenuAction::ExploreValley
                                                                                 : MainMenuAction::NewGame;
    const auto title = UIManager::GetMenuView<UIMainMenuPanelView>(UIViewType::MainMenu);
    m_Hands->LetGo();
    // Goes down until the wanted button is selected, but at most eight times, so a title that
    // doesn't react can't hold up the run.
    for (int step = 0; step < 8 && title && title->SelectedButton() && title->SelectedButton()->Action() != wanted;
         ++step)
        Press("MenuInput/SelectSouth");
    Press("MenuInput/Accept");
    // Gives a popup time to appear; the frames that pass renew m_Sight.
    Wait(0.2f);
    if (m_Sight == Sight::Popup)
        Press(wanted == MainMenuAction::NewGame && !m_Dice.OneIn(4) ? "PopupInput/Accept" : "ChooseNorth");
}

// To the screen that has had the least, of a few.
void RandomPlayer::RunErrand() {
    // Errands count as well as seconds. A screen that errands fail to reach gains no seconds and
    // would otherwise be chosen again and again.
    const auto had = [this](Sight sight) { return m_Shares[sight].seconds + m_Shares[sight].errands; };
    const auto any = [this] {
        // Relies on the order of Sight: the draw starts at Offer and stops before Exploring. A
        // value added between them joins the draw.
        return Sight(int(Sight::Offer) + m_Dice.Below(int(Sight::Exploring) - int(Sight::Offer)));
    };
    // With 12 s and 1 errand, 3 s and 2, and 5 s and 1, the sums are 13, 5 and 6, and the second
    // is chosen.
    const Sight aim = std::ranges::min({any(), any(), any()}, {}, had);
    ++m_Shares[aim].errands;
    Log::Info("[PLAYER] sets out for {}", aim);
    m_Hands->LetGo();
    if (const std::string_view action = Errands::SetOutFor(aim, m_Dice); !action.empty()) {
        Wait(action == "UIInteractions" ? 0.7f : 0);
        // There is nothing to press here, so for these aims, or with a boss about, a driver takes
        // the wheel for the round.
        Press(action);
    } else if (aim == Sight::Driving || aim == Sight::Exploring || BossSpawner::HasActiveBoss()) {
        m_Driver.emplace(RoadFollower::FindRoad("Road"), m_Dice.Between(-60, 90));
    }
}

void RandomPlayer::PlayFor(float seconds, bool endsAtHome) {
    // Frame runs as the loop's step, so each pass decides by what the last frame has shown.
    for (const double end = m_SecondsPlayed + seconds; m_SecondsPlayed < end && !HasFailed(); Frame()) {
        if (endsAtHome && IsHome(m_Sight))
            return;
        if (m_Driver && IsAtTheWheel(m_Sight))
            m_Driver->Drive();
        // The time goes to the screen seen before this frame. A screen met for the first time
        // starts from zero.
        Share& share = m_Shares[m_Sight];
        share.moves += m_Hands->Work();
        share.seconds += *m_Game.options.headlessFrameLength;
        m_SecondsPlayed += *m_Game.options.headlessFrameLength;
    }
}

void RandomPlayer::Interrupt() {
    // One throw decides: 0 quits, 1 kills, 2 to 5 lose focus, 6 to 11 check the way back, the rest
    // do nothing. Away from home that makes 12 in 40, at home 12 in 120. After a failure, -1
    // matches none.
    const int choice = HasFailed() ? -1 : m_Dice.Below(IsHome(m_Sight) ? 120 : 40);
    if (choice == 0) {
        Note(Format("quits/{}", m_Sight));
        StartAnew();
    } else if (choice == 1) {
        KillProcess();
    } else if (choice >= 2 && choice < 6) {
        LoseFocus();
    } else if (choice >= 6 && choice < 12) {
        CheckWayBack();
    }
}

// As a window does it: all but the touchscreen go dead, with whatever was held.
void RandomPlayer::LoseFocus() {
    Note("loses focus");
    for (const bool hasFocus : {false, true}) {
        for (const DeviceKind device : {DeviceKind::Gamepad, DeviceKind::Keyboard, DeviceKind::Mouse})
            Input::SetDeviceEnabled(VirtualPlayer::Device(device), hasFocus);
        Application::SetFocused(hasFocus);
        Application::SetPaused(!hasFocus); // no frame passes meanwhile
    }
}

// Only what has reached the disk is left.
void RandomPlayer::KillProcess() {
    Note(Format("is killed/{}", m_Sight));
    const Path store = Prefs::File();
    // Read before Stop, so that whatever stopping still writes is thrown away. If there was no
    // file, none is left afterwards.
    const std::optional<std::string> flushed = ReadFileIfPresent(store);
    m_Game.Stop();
    std::filesystem::remove(store);
    if (flushed)
        WriteFile(store, *flushed);
    StartAnew();
}

void RandomPlayer::Frame() {
    m_Game.Frames();
    // The failure doesn't stop the run by itself. The loops that ask HasFailed do.
    for (const std::string& error : m_Game.log.TakeErrors())
        Fail(error);
    m_Game.log.Take(""); // or hours of lines would pile up
    if (Application::IsQuitting()) {
        Note("quits/by the button");
        StartAnew();
    }
    // Stores the new sight and compares it with the old one, so a line is logged only when the
    // screen changes.
    if (const Sight sight = Look(); std::exchange(m_Sight, sight) != sight)
        Log::Info("[PLAYER] {:F2} s: sees {} {}", Clock::UnscaledTime(), sight, TutorialManager::CurrentTextId());
}

void RandomPlayer::Wait(float seconds) {
    // Rounds up to whole frames: at 20 frames a second, 0.12 s takes three. Zero seconds take
    // none.
    for (double passed = 0; passed < seconds; passed += *m_Game.options.headlessFrameLength) {
        m_Hands->FinishGestures();
        Frame();
    }
}

void RandomPlayer::Press(std::string_view action, float seconds) {
    if (m_Sight == Sight::Cover)
        return;
    Log::Info("[PLAYER] presses {}", action);
    VirtualPlayer::Press(action, seconds);
    // Outlasts the press by a little, so that its release has passed and m_Sight shows the effect
    // before the caller goes on.
    Wait(seconds + 0.1f);
}

void RandomPlayer::Note(const std::string& event) {
    Log::Info("[PLAYER] {}", event);
    ++m_Events[event];
}

void RandomPlayer::Fail(std::string_view what) {
    // Names the seed, which is what it takes to play the same run again.
    ADD_FAILURE() << Format("seed {}, after {:F1} s, on {} in {}: {}", m_Seed, m_SecondsPlayed, m_Sight,
                            QuorinSceneManager::CurrentScene(), what);
}

std::string RandomPlayer::Report() const {
    std::string report;
    for (const auto& [sight, share] : m_Shares)
        report += Format("seconds on {0}: {1:F1}\nmoves on {0}: {2}\n", sight, share.seconds, share.moves);
    for (const auto& [event, count] : m_Events)
        report += Format("{}: {}\n", event, count);
    return report;
}

} // namespace test
