// Shows a road as the camera will see it at some place and speed, and finds the way between two places of the map.
#pragma once

#include "game/Game.h"
#include "game/truck/camera/CameraZoom.h"

namespace engine {
class SplineContainer;
} // namespace engine

namespace game {

class CameraZoom;
class FastToolkitInvoker;

class RoadPreview final : public Component {
    DESCRIBED(RoadPreview)

    // These three change one setting, and show the result.
    void SliderChanged(float percent);
    void LenChanged(float metres); // in the direction that the truck faces
    void CameraDirChanged(CameraAngle direction);
    void UpdatePreview() const;

    // Into the first spline on the map's root.
    void RefreshGeneratedSpline(const Vec3& startPoint, const Vec3& endPoint) const;

    float ProgressionSlider = 0, ProgressionLength = 100; // the same place, in percent and in metres
    float PreviewSpeedKmh = 39.6f;
    float CameraTurn = 0; // from the forward framing to the backward one
    CameraAngle CameraDirection = CameraAngle::Forward;
    Ref<SplineContainer> SelectedRoad;
    Ref<Object> SceneCarRoot;
    Ref<CameraZoom> SceneCameraZoom;

private:
    bool IsSetUp() const { return SelectedRoad && SceneCarRoot && SceneCameraZoom; }
    float Directed(float share) const { return CameraDirection == CameraAngle::Forward ? share : 1 - share; }
    void UpdateCamera() const;
    float DistanceTo(const FastToolkitInvoker& marker) const;
    void InvokeMarkers() const;
};

} // namespace game
