/*
 * Holds a pickup prompt's state for its owner, which calls LookFor to update the visibility and
 * Refresh to pass all four conditions to the popup.
 */
#include "game/cargo/dropped/PickupPrompt.h"

#include "engine/render/camera/Camera.h"
#include "game/truck/camera/CameraZoom.h"
#include "game/ui/prompts/UIPickupDroppedPackage.h"

namespace game {

void PickupPrompt::Destroy() {
    if (popup)
        popup->GetObject().Destroy();
    popup = nullptr;
}

void PickupPrompt::LookFor(const Object& thing) {
    const Ref<CameraZoom> follower = CameraZoom::ActiveInstance();
    // Without a camera isVisible keeps its last value.
    if (!follower || !follower->mainCamera)
        return Log::Warning("Cant find main camera");
    const Vec3 place = follower->mainCamera->WorldToViewport(thing.Position());
    // The viewport runs from 0 to 1 both ways, edges excluded.
    isVisible = place.x > 0 && place.x < 1 && place.y > 0 && place.y < 1;
}

void PickupPrompt::Refresh() const {
    if (popup)
        popup->UpdateVisualsData(isVisible, isTouched, isReady, isSlowEnough);
}

} // namespace game
