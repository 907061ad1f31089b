// Where the engine breathes. It tells the truck how near the water is, and drowns it when a drowning volume gets here.
#pragma once

#include "game/Game.h"

namespace game {

class PlayerCar;

class AirIntakeController final : public Component {
    DESCRIBED(AirIntakeController)

    void OnCreate() override;
    void OnTriggerEnter(Collider& other) override;

    Ref<Collider> IntakeCollider; // if empty, the one on its object

private:
    void OnFrame() override;
    float DistanceToWater(float bottom) const;

    Ref<PlayerCar> m_ParentCar;
};

} // namespace game
