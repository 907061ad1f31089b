#include "game/devtools/roads/RoadPreview.h"

#include "engine/physics/BoxCollider.h"
#include "engine/physics/PhysicsQuery.h"
#include "engine/render/camera/VirtualCamera.h"
#include "engine/scene/SplineContainer.h"
#include "engine/scene/World.h"
#include "game/devtools/roads/FastToolkitInvoker.h"
#include "game/devtools/roads/MapChunk.h"
#include "game/devtools/roads/RoadGraph.h"
#include "game/truck/camera/CameraDirectionDependency.h"
#include "game/truck/camera/CameraZoom.h"

namespace game {

DESCRIBE(RoadPreview) {
    BASE(Component);
    FIELD(ProgressionSlider);
    FIELD(ProgressionLength);
    FIELD(PreviewSpeedKmh);
    FIELD(CameraTurn);
    FIELD(CameraDirection);
    FIELD(SelectedRoad);
    FIELD(SceneCarRoot);
    FIELD(SceneCameraZoom);
    OPERATION(SliderChanged);
    OPERATION(LenChanged);
    OPERATION(CameraDirChanged);
    OPERATION(UpdatePreview);
    OPERATION(RefreshGeneratedSpline);
}

void RoadPreview::SliderChanged(float percent) {
    if (!IsSetUp())
        return;
    ProgressionSlider = Clamp(percent, 0, 100);
    ProgressionLength = Directed(ProgressionSlider / 100) * std::max(1.0f, SelectedRoad->Length());
    UpdatePreview();
}

void RoadPreview::LenChanged(float metres) {
    if (IsSetUp())
        SliderChanged(100 * Directed(Clamp01(metres / std::max(1.0f, SelectedRoad->Length()))));
}

void RoadPreview::CameraDirChanged(CameraAngle direction) {
    CameraDirection = direction;
    CameraTurn = Directed(0);
    SceneCameraZoom->SetCameraDirectionImmediately(direction);
    for (const auto& dependency : World::FindAll<CameraDirectionDependency>(Search::IncludeInactive))
        dependency->RepositionNow();
    UpdatePreview();
}

void RoadPreview::UpdatePreview() const {
    UpdateCamera();
    if (!IsSetUp())
        return;
    const float t = ProgressionSlider / 100, way = CameraDirection == CameraAngle::Forward ? 1 : -1;
    SceneCarRoot->SetPose(SelectedRoad->Point(t), LookRotation(SelectedRoad->Tangent(t) * way, SelectedRoad->Up(t)));
    InvokeMarkers();
}

void RoadPreview::UpdateCamera() const {
    if (!SceneCameraZoom)
        return;
    const CameraZoom& zoom = *SceneCameraZoom;
    VirtualCamera& camera = *zoom.GetVirtualCamera();
    const float speed = PreviewSpeedKmh / k_KmhPerMetrePerSecond, haste = zoom.ComputeMaxSpeedInterpolation(speed);
    camera.lens.fieldOfView = camera.lens.orthographicSize = zoom.ComputeZoomForSpeed(speed);
    FollowParameters forward, backward, framing;
    FollowParameters::Lerp(forward, zoom.ForwardFollow, zoom.ForwardFollowForMaxSpeed, haste);
    FollowParameters::Lerp(backward, zoom.BackwardFollow, zoom.BackwardFollowForMaxSpeed, haste);
    FollowParameters::Lerp(framing, forward, backward, CameraTurn);
    zoom.SetToCamera(camera, framing);
}

// In shares of the road: below 0 for one that hangs over the truck, endless for one that doesn't count yet.
float RoadPreview::DistanceTo(const FastToolkitInvoker& marker) const {
    constexpr float k_Overhead = 100; // metres
    Vec3 point = marker.GetObject().Position();
    if (const Ref<Collider> collider = marker.Get<Collider>()) {
        std::array<CastHit, 16> hits;
        const QueryFilter filter{.layers = LayerMask::Of(Layer::Default), .hitTriggers = true};
        const auto above = PhysicsQuery::RayAll(SceneCarRoot->Position(), k_Up, k_Overhead, hits, filter);
        if (std::ranges::count(above, collider, &CastHit::collider) > 0)
            return -1;
        const Bounds box = collider->WorldBounds();
        point = {box.Center().x, box.Center().y, box.min.z};
    }
    const float ahead = SelectedRoad->NearestT(point) - ProgressionSlider / 100;
    return ahead > 0 && marker.OnlyInvokeWhenReached ? k_Infinity : std::abs(ahead);
}

void RoadPreview::InvokeMarkers() const {
    std::map<std::string, Ref<FastToolkitInvoker>> closest; // by group
    for (const Ref<FastToolkitInvoker>& marker : World::FindAll<FastToolkitInvoker>()) {
        Ref<FastToolkitInvoker>& best = closest[marker->GroupName];
        if (const float distance = DistanceTo(*marker);
            distance < k_Infinity && (!best || distance <= DistanceTo(*best)))
            best = marker;
    }
    for (const auto& [group, marker] : closest)
        if (marker)
            marker->OnClosestFromGroup.Raise();
}

void RoadPreview::RefreshGeneratedSpline(const Vec3& startPoint, const Vec3& endPoint) const {
    const Ref<Object> map = World::FindObject("Land/Map");
    Object& root = map ? *map : GetObject();
    std::vector<Ref<SplineContainer>> roads;
    for (const Ref<MapChunk>& chunk : root.FindAllInChildren<MapChunk>())
        if (chunk->RouteSpline)
            roads.push_back(chunk->RouteSpline);
    if (roads.empty())
        return Log::Info("No spline containers found.");
    const Ref<SplineContainer> target =
        root.Get<SplineContainer>() ? root.Get<SplineContainer>() : root.Add<SplineContainer>();
    RoadGraph(roads).WritePath(startPoint, endPoint, *target, 0, 360);
}

} // namespace game
