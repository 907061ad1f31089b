/*
 * Plays a random clip whenever the transmission reports a shift that leaves it in a gear.
 */
#include "game/vehicle/sound/drivetrain/GearChangeComponent.h"

#include "game/vehicle/VehicleController.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

DESCRIBE(GearChangeComponent) {
    BASE(SoundComponent);
}

GearChangeComponent::GearChangeComponent()
    : SoundComponent({.container = SoundContainer::Transmission,
                      .group = SoundGroup::Transmission,
                      .priority = 160,
                      .defaultVolume = 0.16f,
                      .defaultClip = "GearChange"}) {}

void GearChangeComponent::OnEnabled() {
    Listen(vehicleController->powertrain->transmission.onShift, &GearChangeComponent::PlayShiftSound);
}

void GearChangeComponent::PlayShiftSound() {
    // Gear 0 is out of gear, so a shift that ends there stays silent. The gear is read as the
    // event arrives, not when the shift began.
    if (!source || vehicleController->powertrain->transmission.Gear() == 0)
        return;
    SetVolume(baseVolume);
    PlayRandomClip();
}

} // namespace game
