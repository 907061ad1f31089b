/*
 * Moves the truck to a point on the ground and brings along what depends on its place: camera
 * zones, surface sensors and the follow camera. TeleportToWithOffset runs all steps in order; the
 * others can be called singly when the truck is moved by other means.
 */
#include "game/truck/CarTeleporter.h"

#include "game/session/GameProgressController.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/camera/CameraLockingZone.h"
#include "game/truck/camera/CameraZoom.h"
#include "game/truck/surface/SurfaceDetector.h"
#include "game/truck/surface/TerrainDetector.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/effects/EffectManager.h"

namespace game {

// The lift is added before the move, so the displacement that comes back, and that the camera is
// warped by, belongs to the raised position. The sensors are reset after the move, for they should
// start anew at the new place.
Vec3 CarTeleporter::TeleportToWithOffset(PlayerCar& playerCar, const Vec3& worldPos, const Quat& worldRot,
                                         bool turnOnLowBeam) {
    CameraLockingZone::ResetForTeleport();
    const Vec3 displacement = playerCar.TeleportTo(worldPos + RideHeightLift(playerCar), worldRot);
    RefreshSurfaceState(playerCar);
    if (turnOnLowBeam)
        playerCar.GetVehicleController()->effectsManager->lightsManager.TurnOnLowBeam();
    WarpCamera(displacement);
    return displacement;
}

// Searches the whole rig and not just the car's object, so detectors on its other parts are reset
// as well.
void CarTeleporter::RefreshSurfaceState(PlayerCar& playerCar) {
    for (const Ref<SurfaceDetector>& detector : playerCar.Rig().FindAllInChildren<SurfaceDetector>())
        detector->ResetSurfaceState();
    for (const Ref<TerrainDetector>& detector : playerCar.Rig().FindAllInChildren<TerrainDetector>())
        detector->ResetToCentralRoad();
}

// Zero until a configuration has given the truck its parameters; it is then set down exactly at
// the point asked for.
Vec3 CarTeleporter::RideHeightLift(const PlayerCar& playerCar) {
    const CarParametersSetup* parameters = playerCar.CarParameters();
    if (!parameters)
        return Vec3(0);
    return k_Up * GameProgressController::CalculateOffset(parameters->WeightModifier(), parameters->SuspensionHeight());
}

// Without an active camera there is nothing to warp.
void CarTeleporter::WarpCamera(const Vec3& displacement) {
    if (const Ref<CameraZoom> camera = CameraZoom::ActiveInstance())
        camera->WarpFollowTarget(displacement);
}

} // namespace game
