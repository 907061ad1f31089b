/*
 * Answers whether a point lies in the road camera's view and whether the truck is slow enough for
 * a prompt, and says no to either if the rig, camera, truck or body it needs is missing.
 */
#include "game/ui/prompts/PromptConditions.h"

#include "engine/physics/RigidBody.h"
#include "engine/render/camera/Camera.h"
#include "game/foundation/settings/GameplaySetup.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/camera/CameraZoom.h"

namespace game {

bool PromptConditions::IsOnScreen(const Vec3& point) {
    constexpr float k_Margin = 0.05f; // of the viewport
    const Ref<CameraZoom> rig = CameraZoom::ActiveInstance();
    if (!rig || !rig->mainCamera)
        return false;
    const Vec3 place = rig->mainCamera->WorldToViewport(point);
    // Both coordinates must lie between -0.05 and 1.05: 1.04 still passes, 1.06 does not.
    return std::min(place.x, place.y) >= -k_Margin && std::max(place.x, place.y) <= 1 + k_Margin;
}

bool PromptConditions::IsTruckSlowEnough() {
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    const float limit = Core::GameplaySetup::MaxAllowedVehicleVelocityToGameplayInteraction();
    // Comparing squares spares the root; a speed exactly at the limit still counts.
    return truck && truck->CarRigidbody && LengthSquared(truck->CarRigidbody->Velocity()) <= limit * limit;
}

} // namespace game
