/*
 * Gives scene events a set of simple calls into the game's managers. Most calls look up the active
 * manager or view when they run and quietly do nothing if it is absent, so they can be wired up in
 * scenes that lack a truck or a display. The demo and cutscene endings are longer: they pass
 * methods of this object as callbacks and finish in ReturnToMainMenu. Only the pacifier cutscene
 * keeps state here, namely its flag, its timeline and its skip control.
 */
#include "game/world/scripting/GeneralActionsProxy.h"

#include "engine/animation/TimelinePlayer.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Rectangle.h"
#include "engine/physics/RigidBody.h"
#include "engine/platform/WebBrowser.h"
#include "engine/render/camera/Camera.h"
#include "engine/scene/World.h"
#include "game/audio/AudioManager.h"
#include "game/cargo/packing/PackingViewManager.h"
#include "game/foundation/startup/BuildMode.h"
#include "game/progression/achievements/AchievementManager.h"
#include "game/screens/dialogue/DialogueCamera.h"
#include "game/screens/dialogue/UICutsceneSkipController.h"
#include "game/screens/garage/UIGaragePanelView.h"
#include "game/screens/hud/UIGameplayPanelView.h"
#include "game/session/CommonObjectReferences.h"
#include "game/session/GameProgressController.h"
#include "game/session/QuorinSceneManager.h"
#include "game/truck/CarTeleporter.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"
#include "game/truck/camera/CameraShakeEffect.h"
#include "game/truck/camera/CameraZoom.h"
#include "game/truck/parts/ScriptableCarObject.h"
#include "game/ui/UIManager.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/tutorials/TutorialManager.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/effects/EffectManager.h"
#include "game/vehicle/input/VehicleInputHandler.h"
#include "game/vehicle/sound/SoundManager.h"

namespace game {

DESCRIBE(GeneralActionsProxy) {
    BASE(Component);
    FIELD(KillzoneReason);
    FIELD(StorePageUrl);
    FIELD(CommunityChatUrl);
    STATE(m_PacifierActive);
    OPERATION(StartCameraShake);
    OPERATION(StartCameraShakeWithSource);
    OPERATION(StopCameraShake);
    OPERATION(KillzoneEntered);
    OPERATION(ShowPackingView);
    OPERATION(ShowGarageView);
    OPERATION(StartScene);
    OPERATION(FinishDemo);
    OPERATION(ShowDemoEndPopup);
    OPERATION(ReturnToMainMenu);
    OPERATION(OnDemoEndChoiceSelected);
    OPERATION(UnlockPart);
    OPERATION(UnlockTutorial);
    OPERATION(StopCar);
    OPERATION(AddMoney);
    OPERATION(LogDebug);
    OPERATION(TurnOnCarLights);
    OPERATION(CutsceneTransition);
    OPERATION(HideGameplayUI);
    OPERATION(TeleportToPacifier);
    OPERATION(GetSkipController);
    OPERATION(FinishCutscene);
}

namespace {

// In the order in which ShowDemoEndPopup lists its choices; change both together.
enum DemoEndChoice { k_Menu, k_StorePage, k_CommunityChat };

// Guards the packing view, the garage, money and the end of the demo. The other actions run even
// while interaction is blocked.
bool IsBlocked() {
    return QuorinSceneManager::IsWorldInteractionBlocked();
}

Ref<UIGameplayPanelView> Display() {
    return UIManager::GetMenuView<UIGameplayPanelView>(UIViewType::Gameplay);
}

} // namespace

// Names this object as the source of the shake, whereas StopCameraShake goes by the effect alone.
void GeneralActionsProxy::StartCameraShakeWithSource(Ref<CameraShakeEffect> effect) {
    if (const Ref<CameraZoom> camera = CameraZoom::ActiveInstance())
        camera->RequestCameraShake(effect, &GetObject());
}

void GeneralActionsProxy::StopCameraShake(Ref<CameraShakeEffect> effect) {
    if (const Ref<CameraZoom> camera = CameraZoom::ActiveInstance())
        camera->StopCameraShake(effect);
}

void GeneralActionsProxy::KillzoneEntered() {
    if (const Ref<CommonObjectReferences> references = CommonObjectReferences::ActiveInstance())
        references->StartKillProcedure(KillzoneReason);
}

// Loads nothing itself: the name goes to the killzone display, so without a gameplay view no scene
// starts.
void GeneralActionsProxy::StartScene(const std::string& sceneName) {
    if (const auto display = Display())
        display->ShowKillzoneUI(sceneName);
}

void GeneralActionsProxy::ReturnToMainMenu() {
    QuorinSceneManager::OpenMainMenu();
}

void GeneralActionsProxy::UnlockPart(Ref<ScriptableCarObject> carObject) {
    // Parts are unlocked by name, so the object's name has to match the one the setup knows.
    if (const Ref<PlayerSetup> loadout = PlayerCar::ActiveSetup(); loadout && carObject)
        loadout->UnlockCarPart(carObject->Name(), true);
}

void GeneralActionsProxy::UnlockTutorial(const std::string& key) {
    TutorialManager::UnlockTutorial(key);
}

// Takes away the speed of this moment only. The controller stays enabled and can drive on at once,
// unlike after FinishDemo.
void GeneralActionsProxy::StopCar() {
    if (const Ref<PlayerCar> truck = PlayerCar::ActiveInstance())
        truck->CarRigidbody->SetVelocity(Vec3(0));
}

void GeneralActionsProxy::LogDebug(Ref<Object> obj) {
    if (obj)
        Log::Info("Entry for object {}", obj->Name());
    else
        Log::Info("Entry");
}

void GeneralActionsProxy::TurnOnCarLights(const SoundBus& audioMixer) {
    const Ref<VehicleController> vehicle = PlayerCar::ActiveVehicle();
    if (!vehicle)
        return;
    LightsMananger& lights = vehicle->effectsManager->lightsManager;
    // The click belongs to the switching, so a second call with the lights on is silent.
    if (!lights.lowBeamLights.On()) {
        lights.lowBeamLights.TurnOn();
        HeadlightComponent& click = vehicle->soundManager->headlightComponent;
        click.PlayAtPoint(click.Clip(), vehicle->GetObject().Position(), 0.2f, 1, audioMixer, /*addLowPass*/ true,
                          /*isLoop*/ false, 50, 1, 1);
    }
    // Checked apart from the low beams, since either may be on without the other.
    if (!lights.tailLights.On())
        lights.tailLights.TurnOn();
}

void GeneralActionsProxy::CutsceneTransition(bool isFadeIn) {
    AudioManager::CutsceneTransition(isFadeIn);
}

void GeneralActionsProxy::HideGameplayUI() {
    UIManager::HideGameplayPopups();
    if (const auto display = Display())
        display->HideParts();
    if (const Ref<Camera> camera = UIManager::UICamera())
        if (const Ref<Object> overlay = camera->GetObject().FindChild("P_UI_Overlay"))
            overlay->SetActive(false);
}

void GeneralActionsProxy::ShowPackingView() {
    if (const Ref<PackingViewManager> packing = PackingViewManager::ActiveInstance(); packing && !IsBlocked())
        packing->ShowPackingView(false);
}

void GeneralActionsProxy::ShowGarageView() {
    if (const auto garage = UIManager::GetMenuView<UIGaragePanelView>(UIViewType::GarageView); garage && !IsBlocked())
        garage->OpenGarage();
}

void GeneralActionsProxy::AddMoney(int money) {
    const Ref<PlayerSetup> loadout = PlayerCar::ActiveSetup();
    // Checked before anything is paid, so that achievements never count coins the setup didn't
    // get.
    if (!loadout || IsBlocked())
        return;
    loadout->GainMoney(money);
    if (const Ref<AchievementManager> achievements = AchievementManager::ActiveInstance())
        achievements->ReportCoinsEarned(money);
}

// Leaves the truck standing where it is: the disabled controller no longer drives it, and a
// kinematic body ignores forces and gravity. While interaction is blocked, the saved position is
// kept as well.
void GeneralActionsProxy::FinishDemo() {
    if (IsBlocked())
        return;
    GameProgressController::ClearSavedPosition();
    if (const Ref<PlayerCar> truck = PlayerCar::ActiveInstance()) {
        truck->GetVehicleController()->SetEnabled(false);
        truck->CarRigidbody->SetKinematic(true);
    }
}

void GeneralActionsProxy::ShowDemoEndPopup() {
    GameProgressController::ClearSavedPosition();
    // A showcase build offers only the way back to the menu, without links that would open a
    // browser.
    if (BuildMode::IsShowcase())
        return PopupManager::ShowConfirm("DEMO_THANKS", {this, &GeneralActionsProxy::ReturnToMainMenu}, "POPUP_MENU");
    PopupManager::ShowChoice("DEMO_THANKS",
                             {{"POPUP_MENU", PopupButtonSlot::A},
                              {"POPUP_WISHLIST", PopupButtonSlot::B},
                              {"POPUP_COMMUNITY_CHAT", PopupButtonSlot::Y}},
                             {this, &GeneralActionsProxy::OnDemoEndChoiceSelected});
}

// Values outside the three choices do nothing, and the popup isn't shown again for them.
void GeneralActionsProxy::OnDemoEndChoiceSelected(int choice) {
    if (choice == k_Menu) {
        ReturnToMainMenu();
    } else if (choice == k_StorePage || choice == k_CommunityChat) {
        WebBrowser::Open(choice == k_StorePage ? StorePageUrl : CommunityChatUrl);
        // Opening a page doesn't end the demo, so the choice is offered again until the menu is
        // picked.
        ShowDemoEndPopup();
    }
}

// Marks the game completed, makes the cutscene skippable and then moves the truck. The first two
// don't depend on the truck or the target, so the ending can still be skipped if either is absent.
void GeneralActionsProxy::TeleportToPacifier(Ref<Object> target) {
    // Sets the flag and reads its old value in one go. Only the first call gets past here, even if
    // that one found no truck.
    if (std::exchange(m_PacifierActive, true))
        return;
    GameProgressController::MarkGameCompleted();
    m_CutsceneDirector = World::FindFirst<TimelinePlayer>();
    if (const Ref<UICutsceneSkipController> skip = GetSkipController())
        skip->Activate({this, &GeneralActionsProxy::FinishCutscene}, m_CutsceneDirector);

    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    if (!truck || !target)
        return;
    VehicleController& vehicle = *truck->GetVehicleController();
    // Automatic input goes off before the reset; otherwise it could fill the states again and
    // drive the truck during the cutscene.
    vehicle.input->autoSetInput = false;
    vehicle.input->states.Reset();
    // The state of the low beams is read before the move and handed over with the new place.
    CarTeleporter::TeleportToWithOffset(*truck, target->Position(), target->Rotation(),
                                        vehicle.effectsManager->lightsManager.lowBeamLights.On());
}

// Builds the control on first use and keeps it. A failed attempt isn't remembered, so a later call
// tries again once the portraits and the display exist.
Ref<UICutsceneSkipController> GeneralActionsProxy::GetSkipController() {
    if (m_SkipController)
        return m_SkipController;
    const Ref<DialogueCamera> portraits = UIManager::DialogueCamera();
    const auto display = Display();
    if (!portraits || !portraits->SkipIndicatorImage() || !display)
        return nullptr;
    // Copies the dialogue's skip indicator under the gameplay view, so the original stays with the
    // dialogue.
    const Ref<Object> ring = portraits->SkipIndicatorImage()->GetObject().Copy(&display->GetObject());
    // The copy comes from the dialogue's camera, so it takes the layer of the view it now belongs
    // to.
    ring->SetLayer(display->GetObject().GetLayer());
    ring->Get<Rectangle>()->anchoredPosition = {-202, 226}; // near the edge a thumb would only carry the glass
    // The original may have been hidden when it was copied.
    ring->SetActive(true);
    return m_SkipController = ring->Add<UICutsceneSkipController>();
}

// Also works if no timeline or skip control was found; the fade and the return to the menu follow
// in any case.
void GeneralActionsProxy::FinishCutscene() {
    if (m_CutsceneDirector)
        m_CutsceneDirector->Pause();
    if (m_SkipController)
        m_SkipController->Deactivate();
    // The menu is passed as the fade's callback instead of being opened here, which would cut the
    // fade short.
    UIManager::TweenFade(true, {this, &GeneralActionsProxy::ReturnToMainMenu});
}

} // namespace game
