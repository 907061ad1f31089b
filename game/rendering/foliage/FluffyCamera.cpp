/*
 * Publishes the target camera's view through CameraZoom before each draw, unless it is disabled or
 * has no target.
 */
#include "game/rendering/foliage/FluffyCamera.h"

#include "engine/render/camera/Camera.h"
#include "game/truck/camera/CameraZoom.h"

namespace game {

DESCRIBE(FluffyCamera) {
    BASE(Component);
    FIELD(TargetCamera);
}

void FluffyCamera::OnBeforeCameraRenders(Camera&) {
    if (IsEnabled() && TargetCamera)
        CameraZoom::PublishView(*TargetCamera);
}

} // namespace game
