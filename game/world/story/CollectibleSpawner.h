// A collectible that lies in the world until a slow truck takes it. Its prompt shows only once the truck has touched
// the trigger below it.
#pragma once

#include "game/progression/content/CollectibleConfig.h"

namespace game {

class UIPickupDroppedPackage;

class CollectibleSpawner final : public Component {
    DESCRIBED(CollectibleSpawner)

    void SetPopupVisibleByCamera(bool isVisible) { Update(m_IsUIVisible, isVisible); }
    void ValidateCollisionWithCar(bool isTouching);

private:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;

    void Update(bool& condition, bool value); // and the prompt with it
    void PickUp();

    Ref<CollectibleConfig> m_Collectible;
    float m_MaxAllowedVehicleVelocityToPickupPackage = 4.5f; // m/s
    bool m_RequireDetectorToReveal = false;

    Ref<UIPickupDroppedPackage> m_UIPopupInstance;
    bool m_IsUIVisible = false; // on screen and revealed
    bool m_IsCarCollisionCorrect = false;
    bool m_IsProperCarVelocity = false;
    bool m_AlreadyPickedUp = false;
    bool m_AlreadyRevealed = false;
};

} // namespace game
