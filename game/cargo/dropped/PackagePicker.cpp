/*
 * Passes each contact of the trigger on to the dropped package or scrap pile at the collider, with
 * true for entering or staying and false for leaving.
 */
#include "game/cargo/dropped/PackagePicker.h"

#include "engine/physics/Collider.h"
#include "game/cargo/dropped/DroppedPackageController.h"
#include "game/cargo/dropped/ScrapSpawner.h"
#include "game/ui/Turn.h"

namespace game {

DESCRIBE(PackagePicker) {
    BASE(Component);
}

void PackagePicker::ValidateCollisionWithCar(const Collider& other, bool isColliding) {
    // Exits are dropped as well, so things keep their last state once a run is ending.
    if (Turn::IsRunEnding())
        return;
    if (const Ref<DroppedPackageController> package = other.Get<DroppedPackageController>())
        package->ValidateCollisionWithCar(isColliding);
    if (const Ref<ScrapSpawner> pile = other.Get<ScrapSpawner>())
        pile->ValidateCollisionWithCar(isColliding);
}

} // namespace game
