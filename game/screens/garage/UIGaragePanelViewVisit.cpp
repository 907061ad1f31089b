// UIGaragePanelView: the way into the garage and out of it, and what a visit does to the truck on the road.
#include "engine/canvas/layout/Layout.h"
#include "engine/physics/Collider.h"
#include "game/audio/AudioManager.h"
#include "game/cargo/CargoController.h"
#include "game/cargo/GeneralCargoController.h"
#include "game/cargo/dropped/DroppedPackagesController.h"
#include "game/cargo/packing/PackingViewManager.h"
#include "game/screens/garage/GarageManager.h"
#include "game/screens/garage/UIGaragePanelView.h"
#include "game/screens/garage/UIGarageParametersPanel.h"
#include "game/screens/garage/lists/UIGarageCategories.h"
#include "game/screens/garage/popups/UISelectSkillSlotPopup.h"
#include "game/truck/CarTeleporter.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"
#include "game/truck/dirt/UVDecalPainter.h"
#include "game/ui/UIManager.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/effects/EffectManager.h"
#include "game/vehicle/powertrain/Powertrain.h"
#include "game/world/enemies/BossSpawner.h"

namespace game {

namespace {

void FreezeTruck(bool isFrozen) {
    if (const Ref<PlayerCar> truck = PlayerCar::ActiveInstance())
        truck->SetFreezeState(isFrozen);
}

// What the new bed can't hold is left in the drop zone.
void RepackOrLeaveCargo(Ref<Object> dropZone) {
    // The list is taken before the autopack attempt, and the whole of it is handed over if that
    // fails or there is no packer. With an empty truck nothing happens.
    const PackageList load = GeneralCargoController::GetPackagesOnTruck();
    const Ref<PackingViewManager> packer = PackingViewManager::ActiveInstance();
    if (!load.empty() && !(packer && packer->TryAutopackCurrentCargo()))
        DroppedPackagesController::SpawnAbandonedPackagesAtCar(load, dropZone);
}

} // namespace

void UIGaragePanelView::OpenGarage() {
    if (m_Turn.IsTaken() || Turn::MustWait({this, &UIGaragePanelView::OpenGarage}))
        return;
    BossSpawner::DespawnActiveBoss(true);
    // Lifted again by the callback that ExitGarage gives to m_Turn.Close.
    FreezeTruck(true);
    UIManager::TurnOffCurrentCanvas();
    m_Turn.Open(UIViewType::GarageView, &UIManager::HideBlurImage);
}

void UIGaragePanelView::SetVisible(bool isVisible) {
    // Taken before the base call, which may change what IsVisible() returns. A repeated
    // SetVisible(true) thus doesn't begin the visit again. OnPanelShown waits until the stage is
    // active, since it selects a category and so turns the stage's view.
    const bool appears = isVisible && !IsVisible();
    UIPanelViewBase::SetVisible(isVisible);
    GarageViewRoot->SetActive(isVisible);
    if (appears)
        OnPanelShown();
}

void UIGaragePanelView::IsVisibleChanged() {
    if (!IsVisible()) {
        m_SelectSkillSlotPopup->Hide(true);
        // ExitGarage has reloaded the truck and cleared the flag by itself. This catches a panel
        // that is hidden some other way, so that the truck on the road still gets what was fitted.
        if (m_GameplayConfigurationStale)
            ReloadGameplayTruck("Garage/OnHidden");
    }
    if (const Ref<PlayerSetup> truck = PlayerCar::ActiveSetup()) {
        truck->RigidbodyRef()->SetKinematic(IsVisible());
        if (truck->CargoCounterCollider)
            truck->CargoCounterCollider->SetEnabled(!IsVisible());
    }
    IsVisible() ? AudioManager::OpenGarage() : AudioManager::CloseGarage();
    IsVisible() ? AudioManager::MuteCarSounds() : AudioManager::UnmuteCarSounds();
}

void UIGaragePanelView::OnPanelShown() {
    m_GameplayConfigurationStale = true;
    UVDecalPainter::RequestClear();
    if (const Ref<VehicleController> vehicle = PlayerCar::ActiveVehicle()) {
        // Read before the engine is stopped, so that it is the state the player arrived with. The
        // teleporter gets it on the way out.
        m_LowBeamOnEnter = vehicle->effectsManager->lightsManager.lowBeamLights.On();
        vehicle->powertrain->engine.StopEngine();
    }
    PlayerSetup& loadout = *GarageManager::Instance()->PlayerSetup;
    // Loaded before the bed is noted and the bars are filled, so that both describe the current
    // loadout. ReturnToTheRoad compares against that bed to decide whether the cargo must be
    // repacked.
    loadout.LoadConfiguration("Garage/OnPanelShown");
    m_CargoSpaceOnEnter = loadout.GetPartName(CarPartType::CargoSpace);
    m_GarageParametersPanel->UpdateMoney();
    AudioManager::Play(&GameAudioSettings::UIGarage_OpenGarage);
    Layout::Rebuild(GetObject());
    m_GarageCategories->SelectCategory(CarPartType::Engine, false);
    m_GarageParametersPanel->FinishMoving(); // the bars show this truck from the first picture on
}

void UIGaragePanelView::ExitGarage() {
    if (!m_Turn.MayAct())
        return;
    AudioManager::Play(&GameAudioSettings::UIGarage_CloseGarage);
    // The truck has to take on its new parts first, since ReturnToTheRoad looks at its bed. This
    // also clears the stale flag, so hiding the panel doesn't load the configuration a second
    // time.
    ReloadGameplayTruck("Garage/OnBackToGame");
    ReturnToTheRoad();
    UIManager::TurnOffCurrentCanvas();
    m_Turn.Close([] {
        FreezeTruck(false);
        GarageManager::InvokeGarageClosed();
    });
}

void UIGaragePanelView::ReloadGameplayTruck(std::string_view reason) {
    m_GameplayConfigurationStale = false;
    if (const Ref<PlayerSetup> truck = PlayerCar::ActiveSetup())
        truck->LoadConfiguration(reason);
}

void UIGaragePanelView::ReturnToTheRoad() {
    GarageManager& garage = *GarageManager::Instance();
    // Both places are emptied before the check for a truck, so that a later visit can't pick up
    // old ones even if this one ends early.
    const Ref<Object> respawnPoint = std::exchange(garage.RespawnPoint, nullptr);
    const Ref<Object> dropZone = std::exchange(garage.DroppedCargoZone, nullptr);
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    if (!truck)
        return;
    if (respawnPoint)
        CarTeleporter::TeleportToWithOffset(*truck, respawnPoint->Position(), respawnPoint->Rotation(),
                                            m_LowBeamOnEnter);
    // Only the bed on entry and the bed now are compared: fitting a larger one and then going back
    // to the first leaves the cargo as it was.
    if (truck->Setup()->GetPartName(CarPartType::CargoSpace) != m_CargoSpaceOnEnter)
        RepackOrLeaveCargo(dropZone);
    // Runs whether or not the bed has changed, and after any repacking or dropping.
    if (const Ref<CargoController> cargo = CargoController::PlayerCargo())
        cargo->LoadCargo();
}

} // namespace game
