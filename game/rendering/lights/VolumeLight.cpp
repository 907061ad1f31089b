/*
 * Registers the light with its volume camera while it is enabled and gives that camera the world
 * bounds of its mesh for culling. The camera writes the slot and the sort keys back into the
 * light.
 */
#include "game/rendering/lights/VolumeLight.h"

#include "engine/render/MeshRenderer.h"
#include "game/rendering/lights/VolumeLightsCamera.h"

namespace game {

DESCRIBE(VolumeLight) {
    BASE(Component);
    FIELD(LightColor);
    FIELD(MyRenderer);
    FIELD(TargetVolumeCamera);
    STATE(PositionInCameraBuffer);
}

void VolumeLight::OnEnable() {
    if (!MyRenderer)
        MyRenderer = Get<MeshRenderer>();
    // Makes the next RefreshBounds ask the renderer again, even if its pose is the same as before.
    BoundsRenderer = nullptr;
    if (const auto camera = VolumeCamera())
        camera->RegisterVolumeLight(this);
    else
        Log::Info("NO VOLUME CAM!");
}

void VolumeLight::OnDisable() {
    PositionInCameraBuffer = -1;
    if (const auto camera = VolumeCamera())
        camera->UnregisterVolumeLight(this);
}

const Bounds& VolumeLight::RefreshBounds() {
    // MyRenderer must be set here; the camera checks that before it calls.
    if (const Mat4 matrix = MyRenderer->GetObject().WorldMatrix();
        BoundsRenderer != MyRenderer || matrix != BoundsMatrix) {
        BoundsRenderer = MyRenderer;
        BoundsMatrix = matrix;
        CachedBounds = MyRenderer->WorldBounds();
    }
    return CachedBounds;
}

Ref<VolumeLightsCamera> VolumeLight::VolumeCamera() const {
    return TargetVolumeCamera ? TargetVolumeCamera : VolumeLightsCamera::ActiveInstance();
}

} // namespace game
