// What "no dead end" means.
#include "engine/console/Console.h"
#include "engine/input/VirtualPlayer.h"
#include "engine/physics/RigidBody.h"
#include "game/audio/AudioManager.h"
#include "game/cargo/GeneralCargoController.h"
#include "game/foundation/TimeFreeze.h"
#include "game/input/InputController.h"
#include "game/screens/journal/UIJournalPanelView.h"
#include "game/session/GameProgressController.h"
#include "game/session/QuorinSceneManager.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/camera/CameraZoom.h"
#include "game/ui/UIManager.h"
#include "game/ui/layers/UIBlurController.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/tutorials/TutorialManager.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/input/VehicleInputHandler.h"
#include "tests/game/random/RandomPlayer.h"
#include "tests/support/TestStory.h"

namespace test {
namespace {

constexpr float k_Patience = 240;      // seconds for the way back; the film takes 85
constexpr float k_SettlingSeconds = 2; // for fades and closing screens
constexpr float k_Inaudibly = 0.5f;    // dB

// What a player tries who wants to get out.
std::vector<std::string_view> WaysOut(Sight sight) {
    // Comes before the switch, whose default would answer a gated bubble like a popup.
    if (sight == Sight::Bubble && TutorialManager::IsGateActive())
        return {"DrivingInput/Pause", "MenuInput/NextCategory"};
    switch (sight) {
    case Sight::Cover:
        // An empty list makes PressOnward wait and press nothing.
        return {};
    case Sight::Brightness:
        return {"BrightnessSetupInput/Accept"};
    case Sight::Talk:
    case Sight::Ending:
        return {"AgreeInDialogHeld"};
    case Sight::Packing:
    case Sight::ShakeTest:
        return {"PackingInput/Back", "Abort"};
    case Sight::Garage:
        return {"GarageInput/BackToGame"};
    case Sight::Offer: // one of them can't be put off
    case Sight::Summary:
        return {"MenuInput/Accept", "MenuInput/BackToGame"};
    default:
        // Also catches a popup that has the input while the sight still names the screen below it.
        if (sight == Sight::Bubble || InputController::ActiveInput() == InputType::Popup)
            return {"PopupInput/Accept", "ChooseEast", "ChooseNorth"};
        return {"MenuInput/BackToGame"};
    }
}

std::string FaultOfTheSound() {
    const Ref<SoundMixer> mixer = Assets::Load<SoundMixer>("Sound/GameMixer");
    // The world and the car should be back at full volume, effects and music at what the player
    // has set.
    const std::pair<const char*, float> faders[] = {{"WorldVolume", 1},
                                                    {"WorldMusicVolume", 1},
                                                    {"CarVolume", 1},
                                                    {"SFXVolume", AudioManager::SFXVolumePrefs()},
                                                    {"MusicVolume", AudioManager::MusicVolumePrefs()}};
    for (const auto& [name, volume] : faders) {
        const float decibels = mixer->Parameter(name).value();
        // A setting of 0.5 is about -6.0 dB, so anything below -6.5 dB is a fault. Too loud is
        // none, and settings of 0.01 or less aren't checked.
        if (volume > 0.01f && decibels < 20 * std::log10(volume) - k_Inaudibly)
            return Format("{} stays at {:F1} dB", name, decibels);
    }
    if (AudioManager::_Music())
        Console::Run("expect AudioManager.Music.isPaused == false");
    else if (QuorinSceneManager::CurrentScene() != "DeadLetters") // the cave has none
        return "the music is gone";
    // What the console finds is not in the returned text. An empty answer speaks for the checks
    // above alone.
    Console::Run("expect AudioManager.m_CarMuteRequests == 0");
    return "";
}

} // namespace

void RandomPlayer::CheckWayBack() {
    using enum DeviceKind;
    // Chosen once and kept for all tries, since the way back must exist for a player with this
    // device alone.
    const DeviceKind device = m_Dice.Pick({Gamepad, Keyboard, Mouse, Touchscreen});
    Note(Format("finds the way back/{}", ControlLayout::NameOf(device)));
    for (int tries = 0; tries < 20; ++tries) {
        if (!FindWayBack(device))
            return Fail(Format("there is no way back by {}", ControlLayout::NameOf(device)));
        // Looking for faults lets frames pass at the wheel, in which a new screen may open. So the
        // sight is checked afterwards, and a fault seen under such a screen doesn't count.
        const std::string fault = FaultAtHome();
        if (!IsHome(m_Sight)) // something has come up meanwhile
            continue;
        if (!fault.empty())
            Fail(fault);
        return;
    }
    Fail("the player is never left in peace");
}

bool RandomPlayer::FindWayBack(DeviceKind device) {
    constexpr float k_Pace = 0.25f;
    m_Hands->LetGo();
    float atHome = 0;
    // Home has to last: eight passes of 0.25 s in a row make the two seconds. A popup or another
    // screen sets the count back to zero.
    for (float passed = 0; atHome < k_SettlingSeconds; passed += k_Pace) {
        // Counts the pace but not the waits inside PressOnward, so the patience is about 960
        // passes and can last longer than 240 seconds.
        if (passed > k_Patience)
            return false;
        if (!IsHome(m_Sight))
            PressOnward(device);
        Wait(k_Pace);
        atHome = IsHome(m_Sight) && !PopupManager::IsShowing() ? atHome + k_Pace : 0;
    }
    return true;
}

void RandomPlayer::PressOnward(DeviceKind device) {
    // Talk and ending are left by holding, so a short press wouldn't do there.
    const float seconds = m_Sight == Sight::Ending ? 2.2f : m_Sight == Sight::Talk ? 1.0f : 0.05f;
    // Pointers have no named way out. They try targets at random, with a swipe one time in four
    // for what has to be dragged or scrolled.
    if (device == DeviceKind::Mouse || device == DeviceKind::Touchscreen)
        m_Dice.OneIn(4) ? m_Hands->Swipe(device, 0.2f) : m_Hands->Tap(device, seconds);
    else if (const auto ways = WaysOut(m_Sight); !ways.empty())
        VirtualPlayer::Press(m_Dice.Pick(ways), seconds, device);
    // Lets the press run its course before the caller looks at the screen again.
    Wait(seconds);
}

// Gives the first fault in words, or an empty text if there is none. Anywhere but on the title,
// the player is taken to be at the wheel.
std::string RandomPlayer::FaultAtHome() {
    if (Core::TimeFreeze::IsFrozen())
        return "time stands still";
    if (const std::string fault = FaultOfTheSound(); !fault.empty())
        return fault;
    if (m_Sight != Sight::Title)
        return FaultAtTheWheel();
    return InputController::MenuInput().Accept.IsEnabled() ? "" : "the title is deaf";
}

std::string RandomPlayer::FaultAtTheWheel() {
    if (!InputController::IsDrivingInputActive() || !InputController::DrivingInput().Pause.IsEnabled())
        return "the controls are muted";
    if (!UIManager::GetMenuView<UIPanelViewBase>(UIViewType::Gameplay)->IsVisible() ||
        UIJournalPanelView::Find()->IsPaused())
        return "the display is not back";
    if (!CameraZoom::IsCameraVisible() ||
        World::FindFirst<UIBlurController>(Search::IncludeInactive)->CurrentStrength() > 0)
        return "the road can't be seen";

    // Comes last, as it moves the truck and lets time pass. The throttle is held for 0.3 s and
    // read after 0.2 s, while it is still down.
    VirtualPlayer::Press("Throttle", 0.3f);
    Wait(0.2f);
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    // Without a truck the rest isn't evaluated, and the answer is a fault rather than a crash.
    const bool answers =
        truck && !truck->CarRigidbody->IsKinematic() && PlayerCar::ActiveVehicle()->input->Throttle() > 0;
    return answers ? "" : "the truck doesn't answer";
}

// From the last save, or from a save of this moment. A job whose load is gone is begun anew, as the journal allows.
void RandomPlayer::CheckStoryCanEnd() {
    if (IsAtTheWheel(m_Sight) && m_Dice.OneIn(2))
        GameProgressController::SaveGame(QuorinSceneManager::CurrentScene(), "");
    // The restart drops what is only in memory, so the story has to go on from what was saved.
    m_Game.options.firstScene = "Menu";
    m_Game.Restart();
    // Fetched after the restart, so that it belongs to the game now running.
    ProgressionLogic& story = *ContentManager::ProgressionLogic();
    const auto isDone = [&](Ref<MissionConfig> job) { return story.GetMission(job->MissionId)->WasEverCompleted(); };
    for (int turn = 0; !std::ranges::all_of(ContentManager::GetAllMissions(), isDone); ++turn) {
        const std::vector<std::string> points = TestStory::PointsWithAnOfferToTake();
        // The limit catches a story that goes round in circles. With no offer and no active job
        // there is nothing left to move it on.
        if (turn > 2000 || (points.empty() && !story.ActiveMission()))
            return Fail("the story can't end: " + story.SerializeState());
        if (!points.empty()) {
            StoryWalker::TakeWithoutSaving(m_Dice.Pick(points));
        } else {
            // No offer is left but a job is active. Its load is unpacked and the job aborted, so
            // that the next turn can find an offer again.
            GeneralCargoController::TryUnpackSelectedPackages(story.ActiveMission()->Config()->MissionId);
            story.AbortMission(story.ActiveMission()->Config());
        }
    }
    Note("ends the story");
}

} // namespace test
