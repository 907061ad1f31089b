// The trigger around the truck's load. A package that leaves it is lost: it lies in the world from then on, or, where
// the gameplay constants ask for that, the run ends.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/Game.h"

namespace game {

class PackageIdentifier;

class CargoCounter final : public Component {
    DESCRIBED(CargoCounter)

    static Ref<CargoCounter> Locate(); // the player's
    // Off, nothing is lost.
    static void SetPlayersCargoEnabled(bool isEnabled);
    void SetEnable(bool isEnabled) const;
    Ref<engine::Collider> Collider() const;

    void OnTriggerExit(engine::Collider& other) override;

    WiredEvent<> PackageDropped;

private:
    void ScheduleKill();
    void Drop(PackageIdentifier& package) const;

    bool m_InKillingProc = false;
};

} // namespace game
