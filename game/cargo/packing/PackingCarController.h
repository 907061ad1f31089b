// Keeps the truck on the packing stage parked, whatever the player's hands do.
#pragma once

#include "game/Game.h"

namespace game {

class VehicleController;

class PackingCarController final : public Component {
    DESCRIBED(PackingCarController)

    void OnFirstFrame() override;

    Ref<VehicleController> Vehicle; // none: the one on its object

private:
    void OnFrame() override { PullHandbrake(); }
    void PullHandbrake() const;
};

} // namespace game
