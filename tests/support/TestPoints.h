// Amber Valley, and the means to take its points as a player does.
#pragma once

#include "engine/console/Console.h"
#include "game/cargo/packing/PackingViewManager.h"
#include "game/screens/dialogue/UIDialoguePanelView.h"
#include "game/session/points/OnScenePOI.h"
#include "game/session/points/POIStateHandler.h"
#include "game/truck/CarTeleporter.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"
#include "game/ui/UIManager.h"
#include "tests/game/cargo/CargoChecks.h"
#include "tests/support/TestJournal.h"

namespace test {

// Puts the truck at a point, presses what a player would press and waits for the input or window
// that should follow. TakeJob shows the whole order: take the point, accept the offer, get through
// the talk, pack, and wait for the wheel. A failed ASSERT leaves only the helper it stands in, so
// TakeJob still goes on to its next step.
class TestPoints : public TestJournal {
public:
    static POIStateHandler& Chain(std::string_view point) { return *OnScenePOI::Find(point)->Handler(); }
    static UIDialoguePanelView& Talk() {
        return *UIManager::GetMenuView<UIDialoguePanelView>(UIViewType::DialogueMenu);
    }
    static bool IsTalking() { return Talk().IsVisible(); }
    static bool IsPacking() { return InputController::ActiveInput() == InputType::Packing; }
    static Vec3 TruckPosition() { return PlayerCar::ActiveInstance()->GetObject().Position(); }
    static std::string ActiveMissionId() {
        return Logic().ActiveMission() ? Logic().ActiveMission()->Config()->MissionId : "";
    }
    // Finishes all that comes before it.
    static void Reveal(std::string_view mission) { Logic().ForceCompleteRevealChain(Mission(mission)); }

    void PutTruckAt(const Object& place) {
        // The cargo's positions are saved while the truck is still at the old place and loaded
        // once it has moved. The 0.8 s afterwards let things settle before a test presses
        // anything.
        CargoController::PlayerCargo()->SaveCurrentCargoPositions();
        CarTeleporter::TeleportToWithOffset(*PlayerCar::ActiveInstance(), place.Position(), place.Rotation(), false);
        CargoController::PlayerCargo()->LoadCargo();
        Seconds(0.8f);
    }
    void PutTruckAt(std::string_view point) { PutTruckAt(OnScenePOI::Find(point)->GetObject()); }
    void Take(std::string_view point) {
        PutTruckAt(point);
        Press("UIInteractions", 0.2f);
    }
    // The offer, or the summary.
    void AnswerJournal(std::string_view action = "MenuInput/Accept") {
        AwaitOpen();
        Seconds(3);
        Press(action);
    }
    void AnswerPopup(std::string_view action = "PopupInput/Accept") {
        EXPECT_TRUE(RunUntil([] { return InputController::ActiveInput() == InputType::Popup; }));
        Seconds(0.5f);
        Press(action);
    }
    void SkipTalk() {
        ASSERT_TRUE(RunUntil(IsTalking));
        Seconds(0.5f);
        // The 1.1 s that follow outlast the held press of 1, so it is over when the next step
        // begins.
        VirtualPlayer::Press("AgreeInDialogHeld", 1);
        Seconds(1.1f);
    }
    void Pack() {
        ASSERT_TRUE(RunUntil(IsPacking));
        Console::Run("pack pad");
        // Packing gets up to 60 s of game time instead of the 10 that RunUntil allows by default.
        EXPECT_TRUE(RunUntil([] { return !PackingViewManager::ActiveInstance()->IsSessionRunning(); }, 60));
    }
    // Up to the wheel.
    void TakeJob(std::string_view point) {
        Take(point);
        AnswerJournal();
        SkipTalk();
        Pack();
        AwaitDriving();
    }
    void CancelPacking() {
        ASSERT_TRUE(RunUntil(IsPacking));
        Seconds(0.5f);
        PackingViewManager::ActiveInstance()->CancelPackingView();
    }
    void QuitAndContinue() {
        // Data folder and options outlive the restart, so the game comes back in the same first
        // scene with what was saved.
        Restart();
        Frames(3);
        AwaitDriving();
    }

    // The kinds on the truck, sorted. Record and bodies must agree, and nothing may lie on the ground.
    static Names Load() {
        Names kinds;
        for (const auto& package : GeneralCargoController::GetPackagesOnTruck())
            kinds.push_back(package->PackageId);
        std::ranges::sort(kinds);
        // Checked in here, so each call is also a test: with two kinds listed, two packages must
        // lie on the truck and none on the ground.
        EXPECT_TRUE(CargoLies(int(kinds.size()), 0));
        return kinds;
    }
};

} // namespace test
