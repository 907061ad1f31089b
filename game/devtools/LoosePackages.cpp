/*
 * Builds a stack of boxes on the bed and keeps track of which still lie there. Load clears the
 * cargo's packages, places the new boxes in a grid and then announces the change. The component
 * sits on the cargo controller's object, and on each physics step it renews the flag in every
 * package that CountOnBed counts.
 */
#include "game/devtools/LoosePackages.h"

#include "engine/console/Console.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Template.h"
#include "game/cargo/CargoAreaMarker.h"
#include "game/cargo/CargoController.h"
#include "game/cargo/PackageIdentifier.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"

namespace game {

DESCRIBE(LoosePackages) {
    BASE(Component);
    OPERATION(CountOnBed);
}

namespace {

Ref<CargoAreaMarker> Bed() {
    return PlayerCar::ActiveSetup()->CargoArea();
}

CONSOLE_COMMAND("LoosePackages", "COUNT", "Stacks so many loose boxes on the bed, in place of those before.") {
    if (!CargoController::PlayerCargo() || !Bed())
        throw CommandError("there is no truck with a bed in this scene");
    LoosePackages::Load(*CargoController::PlayerCargo(), line.Integer(0));
}

} // namespace

// There must be a bed, which the console command checks beforehand. A count of 0 or less just
// clears the load.
void LoosePackages::Load(CargoController& cargo, int count) {
    // Added on the first load and used again for later ones.
    if (!cargo.Get<LoosePackages>())
        cargo.GetObject().Add<LoosePackages>()->m_Cargo = &cargo;
    // The list is emptied before the boxes are destroyed, so it doesn't hold any that are on their
    // way out.
    for (const Ref<PackageIdentifier>& package : std::exchange(cargo.CurrentPackages, {}))
        if (package)
            package->GetObject().Destroy();

    const Object& floor = Bed()->GetObject();
    const Vec3i size = cargo.CurrentCargoSpace()->CargoSize;
    for (int i = 0; i < count; ++i) {
        // Fills x first, then z, then the next layer. On a floor of 3 by 4, box 13 lands at x 1,
        // layer 1, z 0.
        const Vec3 cell(i % size.x, i / (size.x * size.z), i / size.x % size.z);
        // Centres the grid on the floor's origin: with 3 cells across, x runs from -1 to 1 cell.
        const Vec3 place = (cell - Vec3(size.x - 1, 0, size.z - 1) / 2.0f) * CargoController::SingleElementSize;
        const Ref<Object> box =
            Template::Find("packages/Box")->Copy(floor.PointToWorld(place), floor.Rotation(), &cargo.GetObject());
        // Each box starts with the velocity the truck has at that point, or a moving truck would
        // drive out from under it.
        const Ref<PackageIdentifier> package = box->Add<PackageIdentifier>();
        package->m_Rigidbody = box->Get<RigidBody>();
        package->m_Rigidbody->SetVelocity(PlayerCar::ActiveInstance()->CarRigidbody->PointVelocity(box->Position()));
        package->m_InsideTrunk = true;
        cargo.CurrentPackages.push_back(package);
    }
    // Raised last, so that listeners find the complete list.
    CargoController::OnCargoRebuilt.Raise(cargo);
}

int LoosePackages::CountOnBed() const {
    const auto isOnBed = [](const Ref<PackageIdentifier>& package) { return package && package->m_InsideTrunk; };
    return int(std::ranges::count_if(m_Cargo->CurrentPackages, isOnBed));
}

// A box that falls off stops counting and counts again if it returns; without a bed none do.
void LoosePackages::OnPhysicsStep() {
    for (const Ref<PackageIdentifier>& package : m_Cargo->CurrentPackages)
        if (package)
            package->m_InsideTrunk =
                Bed() && CargoAreaMarker::StillOverlaps(Bed()->StickyCargoVolume, package->Get<Collider>());
}

} // namespace game
