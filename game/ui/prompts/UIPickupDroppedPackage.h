// The prompt of something that can be picked up: a package, a pile of scrap, a find. Its views are a plain marker and
// the one that takes the thing, in this order.
#pragma once

#include "game/ui/prompts/UIGameplayInteractionsBase.h"

namespace engine {
class Image;
class Sprite;
} // namespace engine

namespace game {

class UIPickupDroppedPackage final : public UIGameplayInteractionsBase {
    DESCRIBED(UIPickupDroppedPackage)

    enum class Thing { Package, Scrap, Find };

    // From the interface root's template; none if the scene has none.
    static Ref<UIPickupDroppedPackage> Create(Object& followTarget, Delegate<void()> onPickUp,
                                              Thing thing = Thing::Package);

    // Being ready changes only the look: an owner that isn't must not report the truck as touching.
    void UpdateVisualsData(bool isVisibleByCamera, bool isCarCollisionCorrect, bool isPackageReadyToPickup,
                           bool isProperCarVelocity);

    int InteractionPriority() const override { return 100; }

private:
    void ValidatePopupMode() override;
    void OnAccept(InputAction&) override;
    void OnBackToGame(InputAction&) override {}

    std::vector<Ref<Image>> m_Icons;
    std::array<Ref<Sprite>, 3> m_ThingSprites;

    bool m_IsPackageReadyToPickup = false;
};

} // namespace game
