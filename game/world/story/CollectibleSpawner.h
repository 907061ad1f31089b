// A collectible that lies in the world until a slow truck takes it. Its prompt shows only once the truck has touched
// the trigger below it.
#pragma once

#include "game/cargo/dropped/PickupPrompt.h"
#include "game/progression/content/CollectibleConfig.h"

namespace game {

class CollectibleSpawner final : public Component {
    DESCRIBED(CollectibleSpawner)

    void ValidateCollisionWithCar(bool isTouching) { m_Prompt.isTouched = isTouching; }

private:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;

    void PickUp();

    Ref<CollectibleConfig> m_Collectible;
    float m_MaxAllowedVehicleVelocityToPickupPackage = 4.5f; // m/s
    bool m_RequireDetectorToReveal = false;

    PickupPrompt m_Prompt;
    bool m_AlreadyPickedUp = false;
    bool m_AlreadyRevealed = false;
};

} // namespace game
