/*
 * Turns a package's exit from the trigger into its loss. OnTriggerExit sorts out the exits that
 * don't count; then either ScheduleKill ends the run after a delay, or Drop hands the package over
 * to the world and takes it off the truck's list. A dropped package carries a
 * DroppedPackageController, by which later exits of the same body are ignored.
 */
#include "game/cargo/CargoCounter.h"

#include "engine/physics/Collider.h"
#include "game/cargo/CargoController.h"
#include "game/cargo/PackageIdentifier.h"
#include "game/cargo/dropped/DroppedPackagesController.h"
#include "game/foundation/settings/GameplaySetup.h"
#include "game/progression/ContentManager.h"
#include "game/session/CommonObjectReferences.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"

namespace game {

DESCRIBE(CargoCounter) {
    BASE(Component);
    FIELD(PackageDropped);
}

Ref<CargoCounter> CargoCounter::Locate() {
    const Ref<PlayerSetup> truck = PlayerCar::ActiveSetup();
    return truck && truck->CargoCounterCollider ? truck->CargoCounterCollider->Get<CargoCounter>() : nullptr;
}

void CargoCounter::SetPlayersCargoEnabled(bool isEnabled) {
    if (const Ref<CargoCounter> counter = Locate())
        counter->SetEnable(isEnabled);
}

void CargoCounter::SetEnable(bool isEnabled) const {
    Collider()->SetEnabled(isEnabled);
}

Ref<Collider> CargoCounter::Collider() const {
    // Qualified, because inside the class the plain name means this method.
    return Get<engine::Collider>();
}

void CargoCounter::OnTriggerExit(engine::Collider& other) {
    const Ref<PackageIdentifier> package = other.Get<PackageIdentifier>();
    if (!IsActiveAndEnabled() || m_InKillingProc || !package || package->Overlaps(Collider()))
        return;
    if (package->Get<DroppedPackageController>()) // the truck has only driven past it
        return;
    if (Core::GameplaySetup::KillPlayerAfterPackageLost())
        return ScheduleKill();
    Drop(*package);
}

void CargoCounter::ScheduleKill() {
    Log::Info("Package lost. Restarting");
    // Set before the delay and never cleared, so further packages lost in the meantime schedule
    // nothing.
    m_InKillingProc = true;
    CallLater(Core::GameplaySetup::KillPlayerDelay(), [] {
        if (const Ref<CommonObjectReferences> world = CommonObjectReferences::ActiveInstance())
            world->StartKillProcedure(KillReason::CriticalCargoLost);
    });
}

void CargoCounter::Drop(PackageIdentifier& package) const {
    const Ref<DroppedPackageController> dropped = package.GetObject().Add<DroppedPackageController>();
    dropped->BeginFreezing();
    // The package lets go of its pivot first. The pivot is destroyed only if nothing hangs below
    // it once ApplyParent has run, so anything else on it is kept.
    const Ref<Object> pivot = std::exchange(package.Pivot, nullptr);
    DroppedPackagesController::ApplyParent(package.GetObject());
    if (pivot && pivot->Children().empty())
        pivot->Destroy();
    dropped->Init(&package);
    dropped->RegisterNow();

    if (const Ref<CargoController> cargo = CargoController::PlayerCargo())
        cargo->RemoveCurrentPackage(package.PackageDataId());
    if (const auto progression = ContentManager::ProgressionLogic())
        progression->ReportMissionPackageDropped(package.Source());
    // Raised last, when the package is off the truck's list and the mission has been told.
    PackageDropped.Raise();
}

} // namespace game
