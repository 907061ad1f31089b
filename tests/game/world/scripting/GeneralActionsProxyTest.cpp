/*
 * Calls the proxy's actions against a running game and checks their effect on money, views, truck,
 * lights, scene and save. The fixture spawns a new proxy for each test. The order of calls
 * matters, since a pending kill blocks later actions and the closing teleport works once.
 */
#include "game/world/scripting/GeneralActionsProxy.h"

#include "engine/physics/RigidBody.h"
#include "engine/sound/SoundMixer.h"
#include "game/screens/garage/UIGaragePanelView.h"
#include "game/session/GameProgressController.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/effects/EffectManager.h"
#include "tests/support/TestPoints.h"

namespace test {
namespace {

class GeneralActions : public TestPoints, public testing::Test {
protected:
    // TestPoints is a base and is therefore built before this member, which needs its Spawn.
    GeneralActionsProxy& actions = *Spawn(R"({"components": {"GeneralActionsProxy": {
        "StorePageUrl": "https://store.example/", "CommunityChatUrl": "https://chat.example/"}}})")
                                        ->Get<GeneralActionsProxy>();
};

TEST_F(GeneralActions, ChangeNothingWhileAKillIsPending) {
    const int before = PlayerCar::ActiveSetup()->MoneyValue();
    // The 50 is paid before the kill and must count, the 7 after it must not.
    actions.AddMoney(50);
    actions.KillzoneEntered();
    actions.AddMoney(7);
    actions.ShowGarageView();
    actions.ShowPackingView();
    actions.FinishDemo();
    // As long as OpenTheGarage waits for the view to show, so a garage opening late would be
    // noticed here too.
    Seconds(1.5f);
    EXPECT_EQ(PlayerCar::ActiveSetup()->MoneyValue(), before + 50);
    EXPECT_FALSE(UIManager::GetMenuView<UIGaragePanelView>(UIViewType::GarageView)->IsVisible());
    EXPECT_FALSE(PackingViewManager::ActiveInstance()->IsSessionRunning());
    EXPECT_FALSE(PlayerCar::ActiveInstance()->CarRigidbody->IsKinematic());
}

TEST_F(GeneralActions, OpenTheGarage) {
    actions.ShowGarageView();
    Seconds(1.5f);
    EXPECT_TRUE(UIManager::GetMenuView<UIGaragePanelView>(UIViewType::GarageView)->IsVisible());
}

TEST_F(GeneralActions, StartAnotherScene) {
    actions.StartScene("ColdWater");
    EXPECT_TRUE(RunUntil([] { return Scenes::CurrentName() == "ColdWater"; }, 3));
}

TEST_F(GeneralActions, TheDemosEndAsksAgainAfterEachWebPage) {
    // Makes sure there is a save to wipe, or the empty check below would prove nothing.
    GameProgressController::SaveGame("AmberValley", "POI_Teresa");
    actions.FinishDemo();
    const Vec3 stand = TruckPosition();
    // Throttle is pressed during the wait, so a truck that stands still is being held by
    // FinishDemo.
    VirtualPlayer::Press("Throttle", 2);
    Seconds(2.5f);
    EXPECT_LT(Distance(TruckPosition(), stand), 0.01f);
    EXPECT_EQ(GameProgressController::CurrentSaveJson(), "");

    actions.ShowDemoEndPopup();
    // Either web page leaves the popup waiting for another answer, and the plain answer leads to
    // the menu.
    AnswerPopup("PopupInput/ChooseEast");
    EXPECT_EQ(log.Take("Opening https://store.example/"), 1);
    AnswerPopup("PopupInput/ChooseNorth");
    EXPECT_EQ(log.Take("Opening https://chat.example/"), 1);
    AnswerPopup();
    EXPECT_EQ(Scenes::CurrentName(), "Menu");
}

TEST_F(GeneralActions, TheEndOfTheGameTeleportsOnce) {
    Object& first = OnScenePOI::Find("Checkpoint_Village")->GetObject();
    actions.TeleportToPacifier(&first);
    // Must be ignored, so the truck stays by the first point.
    actions.TeleportToPacifier(&OnScenePOI::Find("POI_Teresa")->GetObject());
    EXPECT_LT(Distance(TruckPosition(), first.Position()), 1);
    EXPECT_TRUE(GameProgressController::IsGameCompleted());
}

TEST_F(GeneralActions, TheTailLightsComeOnWhetherOrNotTheLowBeamWas) {
    LightsMananger& lights = PlayerCar::ActiveVehicle()->effectsManager->lightsManager;
    for (const bool wasOn : {false, true}) {
        lights.lowBeamLights.SetState(wasOn);
        // The previous round leaves the tail lights on, so they are put out each time.
        lights.tailLights.TurnOff();
        actions.TurnOnCarLights({});
        EXPECT_TRUE(lights.lowBeamLights.On() && lights.tailLights.On());
    }
}

} // namespace
} // namespace test
