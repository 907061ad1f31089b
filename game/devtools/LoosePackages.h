// A test load for the player's bed: boxes that belong to no mission, and are on the bed for as long as they lie in it.
#pragma once

#include "game/Game.h"

namespace game {

class CargoController;

class LoosePackages final : public Component {
    DESCRIBED(LoosePackages)

    // Replaces the load by so many boxes, in layers that fill the bed's floor.
    static void Load(CargoController& cargo, int count);

    int CountOnBed() const;

private:
    void OnPhysicsStep() override;

    Ref<CargoController> m_Cargo;
};

} // namespace game
