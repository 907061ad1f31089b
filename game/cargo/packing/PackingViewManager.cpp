/*
 * Runs a packing session from the waiting packages to the callbacks at its end. ShowPackingView
 * takes a snapshot of the cargo, holds the truck and either lets AutoPacker do the work or opens
 * the screen, which is also the way out when the packer finds nothing. Both ways end in
 * FinishSession, which empties the session's state and hands back the event to raise. The static
 * functions work on the instance that was initialised last, while bed sizes come from the player's
 * active truck.
 */
#include "game/cargo/packing/PackingViewManager.h"

#include "engine/animation/Animator.h"
#include "engine/render/camera/Camera.h"
#include "game/audio/AudioManager.h"
#include "game/cargo/CargoCounter.h"
#include "game/cargo/CargoWobble.h"
#include "game/cargo/GeneralCargoController.h"
#include "game/cargo/PackagesIdGenerator.h"
#include "game/cargo/dropped/DroppedPackagesController.h"
#include "game/cargo/packing/AutoPacker.h"
#include "game/cargo/packing/screen/UIPackingPanelView.h"
#include "game/foundation/startup/GameInitializer.h"
#include "game/input/InputController.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"
#include "game/truck/parts/CarPartsDatabase.h"
#include "game/ui/UIManager.h"

namespace game {

DESCRIBE(PackingViewManager) {
    BASE(Component);
    FIELD(Root3D);
    FIELD_AS("m_PlayerSetup", PlayerSetup);
    FIELD_AS("m_CargoController", CargoController);
    FIELD(CarRigidbody);
    FIELD(PackingCamera);
    FIELD(PackageOutlineColor);
    FIELD(PackageOutlineWidth);
    FIELD(m_Rotation);
    OPERATION(RegisterPackagesToPackingView);
    OPERATION(ShowPackingView);
    OPERATION(IsSessionRunning);
}

namespace {

// A truck that is missing, or has no cargo space in its configuration, is given the default part's
// bed.
Ref<CargoSpaceSettings> Bed() {
    const Ref<PlayerSetup> truck = PlayerCar::ActiveSetup();
    if (truck && truck->Configuration.CargoSpace)
        return truck->Configuration.CargoSpace;
    return CarPart::SettingOf<CargoSpaceSettings>(CarPartsDatabase::GetDefaultCarPart(CarPartType::CargoSpace));
}

UIPackingPanelView& Screen() {
    return *UIManager::GetMenuView<UIPackingPanelView>(UIViewType::PackingView);
}

// Each hold needs its release: ShowPackingView gives it after automatic packing, ClosePackingView
// once the screen has gone.
void HoldTruck(bool isHeld) {
    CargoCounter::SetPlayersCargoEnabled(!isHeld);
    PlayerCar::ActiveInstance()->SetFreezeState(isHeld);
}

void ChooseAudibleCargo() {
    for (const Ref<CargoWobble>& wobble : PlayerCar::ActiveInstance()->Rig().FindAllInChildren<CargoWobble>())
        wobble->UpdateAudibleCargoWobble();
}

} // namespace

void PackingViewManager::OnCreate() {
    Core::GameInitializer::Register(Core::InitLayer::PackingView, {this, &PackingViewManager::Initialize});
}

void PackingViewManager::Initialize() {
    InputController::PackingInput().SceneRotationReset.performed.Subscribe(
        this, [this](InputAction&) { m_Rotation.Reset(); });
    m_Rotation.TakeInitialAngles();
    s_ActiveInstance = this;
    if (Root3D)
        Root3D->SetActive(false);
}

void PackingViewManager::OnFrame() {
    if (s_ActiveInstance == this)
        m_Rotation.Update(InputController::PackingInput().SceneRotation.Vector());
}

Vec2 PackingViewManager::TakeTouchRotationForRecording() {
    return s_ActiveInstance ? s_ActiveInstance->m_Rotation.TakeEquivalentStick() : Vec2(0);
}

Vec3i PackingViewManager::CargoSpace() {
    return Bed()->CargoSize;
}

int PackingViewManager::CargoMaxHeight() {
    return Bed()->MaxHeight();
}

void PackingViewManager::RegisterPackagesToPackingView(const std::vector<std::string>& packagesName,
                                                       const std::string& missionId, bool clearRegisteredPackages) {
    if (clearRegisteredPackages)
        RegisteredPackages.clear();
    for (size_t i = 0; i < packagesName.size(); ++i) {
        // An empty name is logged with its index and passed over; the rest are still registered,
        // each with a generated id, so that two of the same name can be told apart.
        if (packagesName[i].empty())
            Log::Warning("Unable to find package [order: {}]", i);
        else
            RegisteredPackages.emplace_back(packagesName[i], missionId, PackagesIdGenerator::GenerateIdForPackage());
    }
}

void PackingViewManager::RegisterDroppedPackage(const IPackageDataId& packageId) {
    // Keeps the identity that the package already has, where the function above generates a new
    // id. Without an active instance the package isn't registered.
    if (s_ActiveInstance)
        s_ActiveInstance->RegisteredPackages.emplace_back(packageId);
}

bool PackingViewManager::ContainsRegisteredPackage(const std::string& packageId, const std::string& source,
                                                   int sourceCounterId) const {
    return std::ranges::any_of(RegisteredPackages, [&](const RegisteredPackage& waiting) {
        // A counter of -1 matches any, so that only id and source have to agree.
        return waiting.ID() == packageId && waiting.Source() == source &&
               (sourceCounterId == -1 || waiting.CounterId() == sourceCounterId);
    });
}

void PackingViewManager::SnapshotCargoForPackingSession() {
    m_CargoSnapshotForSession = GeneralCargoController::SnapshotCargoToJson();
}

void PackingViewManager::ShowPackingView(bool useAutopacking) {
    if (IsSessionRunning())
        return Log::Error("PackingViewManager.ShowPackingView called while a packing session is already running.");
    // If the turn isn't free, this same call is handed over for later, and all the checks are made
    // again then.
    if (Turn::MustWait({this, [=, this] { ShowPackingView(useAutopacking); }}))
        return;
    // With nothing waiting and nothing on the truck there is nothing to pack, so the session
    // counts as cancelled without a screen.
    if (RegisteredPackages.empty() && CargoController::PlayerCargo()->IsEmpty())
        return FinishSession(true).Raise();

    // A snapshot that was taken earlier is kept, so that cancelling goes back to the load as it
    // was then, not as it is now.
    if (!m_CargoSnapshotForSession)
        SnapshotCargoForPackingSession();
    DroppedPackagesController::ClearDroppedPackagesReadyToPickup();
    HoldTruck(true);
    if (!useAutopacking || !TryAutopack())
        return OpenScreen();
    const Event<> callback = FinishSession(false);
    // The release comes before the callback: a handler that starts another session and holds the
    // truck again would otherwise have its hold undone.
    HoldTruck(false);
    callback.Raise();
}

// It may be asked for in the middle of a point's chain, whose snapshot is still needed.
bool PackingViewManager::TryAutopackCurrentCargo() {
    if (IsSessionRunning())
        return false;
    if (CargoController::PlayerCargo()->IsEmpty())
        return true;
    if (!TryAutopack())
        return false;
    // FinishSession empties the member, so the snapshot is set aside and put back before the
    // callback, which may rely on it.
    auto snapshot = std::move(m_CargoSnapshotForSession);
    const Event<> callback = FinishSession(false);
    m_CargoSnapshotForSession = std::move(snapshot);
    callback.Raise();
    return true;
}

bool PackingViewManager::TryAutopack() {
    // What is taken back one by one ends up in the player's own order.
    std::vector<PackingOperations::SessionPackage> packages =
        PackingOperations::GatherNewAndAllPackages(/*restoresLost*/ true);
    std::optional<PackageList> load = AutoPacker::PerformAutopacking(packages);
    // Up to here neither the cargo nor the waiting list has been touched, so the caller can still
    // fall back on the screen.
    if (!load)
        return false;
    // What stands on others again would only fall off again, so all is packed afresh.
    if (std::ranges::any_of(*load, [&](const auto& record) {
            return record->BaseLocation.y > 0 && ContainsPackage(RegisteredPackages, *record);
        })) {
        for (PackingOperations::SessionPackage& package : packages)
            package.alreadyPositioned = nullptr;
        // If the fresh search finds no way, the first result stands.
        load = AutoPacker::PerformAutopacking(packages).value_or(*load);
    }
    // Cleared only now, because the test above needs it to tell which packages are newly loaded.
    RegisteredPackages.clear();
    GeneralCargoController::ApplyCargoFromPacking(*load);
    AudioManager::Play(&GameAudioSettings::UIPacking_DropInSpace);
    ChooseAudibleCargo();
    return true;
}

void PackingViewManager::OpenScreen() {
    // Set before the turn begins; the stage itself appears only when m_Turn calls ShowStage.
    m_PackingViewEnabled = true;
    UIManager::TurnOffCurrentCanvas();
    m_Turn.Open(UIViewType::PackingView, {this, &PackingViewManager::ShowStage});
}

void PackingViewManager::ShowStage() {
    Root3D->SetActive(true);
    PlayerSetup->Init("PackingView/OnShowPackingView");
    // Done at every opening, as the truck may have got other parts since the last one.
    PlayerSetup->ApplyConfiguration(Layer::Packing3D);
    ApplyUnscaledAnimators(*Root3D);
    Screen().ShowRealPackingViewUI();
}

void PackingViewManager::ApplyUnscaledAnimators(Object& root) {
    // Unscaled time keeps the animations going when game time is slowed or stopped.
    for (const Ref<Animator>& animator : root.FindAllInChildren<Animator>(Search::IncludeInactive))
        animator->usesUnscaledTime = true;
}

void PackingViewManager::ClosePackingView(bool cancelled) {
    // A request that comes while the screen is still opening or closing is dropped, not put off.
    if (!m_PackingViewEnabled || m_Turn.IsChanging())
        return;
    Screen().HideRealPackingViewUI();
    // Taken off the stage at once, from a copy of the list, so that the next session starts with
    // an empty grid.
    for (const Ref<Object>& package : std::vector(CargoController->GetObject().Children()))
        package->DestroyNow();
    m_PackingViewEnabled = false;
    Root3D->SetActive(false);
    ChooseAudibleCargo();

    // FinishSession runs while the capture is being made, so the cargo is restored before the
    // screen closes. Only the truck's release and the callback wait for the end of the turn.
    m_Turn.Close({this, [callback = FinishSession(cancelled)] {
                      HoldTruck(false);
                      callback.Raise();
                  }});
}

Event<> PackingViewManager::FinishSession(bool cancelled) {
    // Copied before both events are cleared. The caller raises the copy afterwards, so that
    // handlers which a callback adds for the next session aren't wiped.
    const Event<> callback = cancelled ? OnPackingCancelled : OnPackingClosing;
    const std::optional<std::string> snapshot = std::exchange(m_CargoSnapshotForSession, {});
    OnPackingClosing.Clear();
    OnPackingCancelled.Clear();
    MissionCargoSessionId.clear();
    DroppedCargoZone = nullptr;
    if (cancelled)
        RegisteredPackages.clear();
    // A cancelled session without a snapshot leaves the cargo as it is.
    if (cancelled && snapshot) {
        GeneralCargoController::RestoreCargoFromJson(*snapshot);
        CargoController::PlayerCargo()->RepackPackagesOutsideTrunk(); // another bed may have been fitted meanwhile
    }
    return callback;
}

} // namespace game
