/*
 * Turns the path of one wheel's contact into a ribbon of quads. Update remembers the last
 * cross-section, decides whether the wheel has moved far enough and marks strongly enough, and
 * joins the new cross-section to the old one. Changes of surface and breaks in contact are kept as
 * flags until a quad is really laid. GenerateNewSkidmark exchanges the section for a spare one and
 * keeps the wheel within its triangle budget.
 */
#include "game/vehicle/effects/SkidmarkGenerator.h"

#include "engine/render/Material.h"
#include "game/vehicle/effects/SkidmarkDestroy.h"
#include "game/vehicle/effects/SkidmarkManager.h"
#include "game/vehicle/ground/SurfacePreset.h"
#include "game/vehicle/powertrain/WheelComponent.h"

namespace game {
namespace {

// No wheel rolls this far between two updates: it was moved, or crossed ground that takes no marks.
constexpr float k_LongestQuad = 6; // m

} // namespace

void SkidmarkGenerator::Initialize(SkidmarkManager& skidmarkManager, WheelComponent& wheelComponent) {
    _skidmarkManager = &skidmarkManager;
    _targetWheelComponent = &wheelComponent;
    if (!wheelComponent.wheelInterface)
        return;
    // The mark is a fifth wider than the wheel: 0.24 m for a width of 0.2 m.
    _markWidth = wheelComponent.wheelInterface->Width() * 1.2f;
    GenerateNewSkidmark();
}

void SkidmarkGenerator::Update(int surfaceMapIndex, float targetIntensity, float dt) {
    const WheelInterface* wheel = _targetWheelComponent ? _targetWheelComponent->wheelInterface.Get() : nullptr;
    if (!wheel)
        return;
    const SkidmarkManager& settings = *_skidmarkManager;
    _previousRect = _currentRect;
    _currentRect.intensity = targetIntensity;
    _currentRect.surfaceMapIndex = surfaceMapIndex;

    const bool wasGrounded = std::exchange(_isGrounded, wheel->IsGrounded());
    const bool shows = targetIntensity > settings.lowerIntensityThreshold;
    // Only the last update is compared, so going from surface 2 over a negative index back to 2
    // also asks for a new section. The initial -999 makes the first valid surface count as a
    // change.
    _surfaceChangedFlag |= surfaceMapIndex >= 0 && surfaceMapIndex != _previousRect.surfaceMapIndex;
    _newStripFlag |=
        (_isGrounded && !wasGrounded) || (shows && _previousRect.intensity <= settings.lowerIntensityThreshold);

    const Vec3 position = GetCurrentPosition(*wheel, dt);
    const float stride = Distance(position, _previousRect.position);
    // Leaving here keeps _currentRect.position at the last point laid, so short moves add up. With
    // a minimum of 0.12 m, a wheel that advances 0.05 m per update lays a quad on the third.
    if (stride < settings.minDistance || !shows || surfaceMapIndex < 0 || !_isGrounded)
        return;

    if (_surfaceChangedFlag || !_skidmarkDestroy)
        GenerateNewSkidmark();
    _currentRect.normal = wheel->HitNormal();
    _currentRect.position = position;
    Vec3 forwardDirection = position - _previousRect.position;
    // A strip opens with a quad 0.1 mm long whose rear edge is transparent, so no mark bridges the
    // gap. The direction comes from the wheel's heading because the old point says nothing about
    // it.
    if (_newStripFlag || stride > k_LongestQuad) {
        forwardDirection = wheel->GetObject().Forward() * Sign(wheel->LongitudinalSpeed());
        _previousRect.intensity = 0;
        _previousRect.position = position - forwardDirection * 0.0001f;
    }
    _currentRect.rightDirection = Normalized(Cross(forwardDirection, _currentRect.normal));

    AppendGeometry();
    // With a limit of 300 the section is changed at 298 triangles, or 149 quads. The next quad
    // starts from the last edge laid, so the strip runs on across the two sections.
    if (_triCount + 2 >= settings.maxTrisPerSection)
        GenerateNewSkidmark();
    _surfaceChangedFlag = _newStripFlag = false;
}

void SkidmarkGenerator::ReleaseSection() {
    if (_skidmarkDestroy)
        _skidmarkDestroy->Release();
}

// Under the wheel's centre, ahead by half of what the contact moves until the next update.
Vec3 SkidmarkGenerator::GetCurrentPosition(const WheelInterface& wheel, float dt) const {
    const Object& anchor = wheel.GetObject();
    // Only the height is taken from the hit point. At 10 m/s and 0.05 s the point lies 0.25 m
    // ahead of the wheel's centre.
    const Vec3 local(wheel.LateralSpeed() * dt / 2, anchor.PointToLocal(wheel.HitPoint()).y,
                     wheel.LongitudinalSpeed() * dt / 2);
    return anchor.PointToWorld(local) + wheel.HitNormal() * _skidmarkManager->groundOffset;
}

void SkidmarkGenerator::GenerateNewSkidmark() {
    const SkidmarkManager& settings = *_skidmarkManager;
    const WheelComponent& wheel = *_targetWheelComponent;
    // Release comes before the clean-up and the search: a section that shows nothing turns spare,
    // leaves the queue, and may be handed straight back without being queued twice.
    ReleaseSection();

    Object& wheelObject = wheel.wheelInterface->GetObject();
    // What has faded by itself no longer counts, and may be another wheel's by now.
    std::erase_if(_skidObjectQueue, [&](const Ref<SkidmarkDestroy>& section) {
        return !section || section->IsSpare() || section->targetTransform != &wheelObject;
    });

    _skidmarkDestroy = _skidmarkManager->SpareSection(wheelObject);
    _skidmarkDestroy->distanceThreshold = settings.skidmarkDestroyDistance;
    _skidmarkDestroy->timeThreshold = settings.skidmarkDestroyTime;
    _skidmarkDestroy->Begin(wheel.wheelInterface->HitPoint(), wheel.surfacePreset
                                                                  ? wheel.surfacePreset->GetSkidmarkMaterial()
                                                                  : settings.fallbackMaterial);
    _triCount = 0;

    _skidObjectQueue.push_back(_skidmarkDestroy);
    const int sections = int(_skidObjectQueue.size());
    // With 300 per section and 1440 in total, four sections make 1200 and stay; the fifth makes
    // 1500 and the oldest is told to fade. The current section is at the back, so it is not the
    // one dropped.
    if (sections >= 2 && settings.maxTrisPerSection * sections > settings.maxTotalTris) {
        _skidObjectQueue.front()->destroyFlag = true;
        _skidObjectQueue.erase(_skidObjectQueue.begin());
    }
}

void SkidmarkGenerator::AppendGeometry() {
    const Object& section = _skidmarkDestroy->GetObject();
    Mesh& mesh = _skidmarkDestroy->mesh;
    const auto addEdge = [&](const SkidmarkRect& rect, float v) {
        const Vec3 half = rect.rightDirection * (_markWidth / 2);
        const Color color = k_White.WithAlpha(rect.intensity);
        mesh.AddVertex(section.PointToLocal(rect.position + half), rect.normal, {{0, v}, color});
        mesh.AddVertex(section.PointToLocal(rect.position - half), rect.normal, {{1, v}, color});
    };
    addEdge(_previousRect, 0);
    addEdge(_currentRect, 1);
    // Four vertices and two triangles per quad put the next free vertex at twice the triangle
    // count: the third quad starts at 2 * 4 = 8. This holds because the count restarts at 0 with
    // each emptied section.
    const auto first = std::uint32_t(2 * _triCount);
    mesh.AddTriangle(first, first + 2, first + 1);
    mesh.AddTriangle(first + 2, first + 3, first + 1);
    _triCount += 2;
}

} // namespace game
