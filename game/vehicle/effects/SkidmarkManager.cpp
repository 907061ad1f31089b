/*
 * Lays skid marks for a whole vehicle. While enabled, a routine wakes every 0.05 s, works out each
 * wheel's mark strength from its surface, slip and load, and hands it to the generator with the
 * same index. Generators are rebuilt when the number of wheels changes. They draw their sections
 * from one pool, where faded sections are used again before new ones are made.
 */
#include "game/vehicle/effects/SkidmarkManager.h"

#include "engine/render/Material.h"
#include "engine/scene/World.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/effects/SkidmarkDestroy.h"
#include "game/vehicle/ground/GroundDetection.h"
#include "game/vehicle/ground/GroundDetectionPreset.h"
#include "game/vehicle/ground/SurfacePreset.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace game {
namespace {

constexpr float k_Interval = 0.05f; // s
constexpr const char* k_ContainerName = "SkidContainer";

} // namespace

DESCRIBE(SkidmarkManager) {
    BASE(Effect);
    FIELD(globalSkidmarkIntensity);
    FIELD(groundOffset);
    FIELD(lowerIntensityThreshold);
    FIELD(maxTrisPerSection);
    FIELD(maxTotalTris);
    FIELD(maxSkidmarkAlpha);
    FIELD(minDistance);
    FIELD(skidmarkDestroyDistance);
    FIELD(skidmarkDestroyTime);
}

void SkidmarkManager::InitializeSkidmarks() {
    const Ref<GroundDetectionPreset> preset = vehicleController->groundDetection->groundDetectionPreset;
    if (!preset)
        return vehicleController->LogOnce(
            LogLevel::Warning,
            "Trying to use SkidmarkManager without a GroundDetectionPreset assigned to the vehicle " +
                vehicleController->GetObject().Name());

    // The container, the fallback material and the corrected limits must be in place before the
    // generators are initialised, since Initialize already asks for a first section.
    skidmarkContainer = World::FindObject(k_ContainerName);
    if (!skidmarkContainer)
        skidmarkContainer = Object::Create(k_ContainerName);
    fallbackMaterial = preset->fallbackSurfacePreset ? preset->fallbackSurfacePreset->GetSkidmarkMaterial() : nullptr;
    CorrectLimits();

    // A section that counts as in use would never fade.
    for (SkidmarkGenerator& generator : _skidmarkGenerators)
        generator.ReleaseSection();
    _skidmarkGenerators.clear();
    for (const auto& wheel : vehicleController->powertrain->wheels)
        _skidmarkGenerators.emplace_back().Initialize(*this, *wheel);
}

Ref<SkidmarkDestroy> SkidmarkManager::SpareSection(Object& wheel) {
    // A section destroys itself once its wheel is gone; such empty entries must go before IsSpare
    // is called on the rest.
    std::erase(_sections, nullptr);
    const auto spare = std::ranges::find_if(_sections, [](const auto& section) { return section->IsSpare(); });
    if (spare == _sections.end())
        return _sections.emplace_back(SkidmarkDestroy::Create(*skidmarkContainer, wheel, maxTrisPerSection));
    (*spare)->targetTransform = &wheel;
    return *spare;
}

bool SkidmarkManager::VC_Enable(bool calledByParent) {
    if (!Effect::VC_Enable(calledByParent))
        return false;
    InitializeSkidmarks();
    // Enabling twice would otherwise leave two routines laying marks for the same wheels.
    _updateCoroutine.Stop();
    _updateCoroutine = vehicleController->StartRoutine(UpdateSkidmarks());
    return true;
}

bool SkidmarkManager::VC_Disable(bool calledByParent) {
    if (!Effect::VC_Disable(calledByParent))
        return false;
    _updateCoroutine.Stop();
    return true;
}

Routine SkidmarkManager::UpdateSkidmarks() {
    for (;;) {
        co_await Seconds{k_Interval};
        const GroundDetection& ground = *vehicleController->groundDetection;
        // The routine keeps waking while it has nothing to do, so marks resume without a restart
        // once the conditions hold again.
        if (!IsActive() || !ground.state.isEnabled || !ground.groundDetectionPreset)
            continue;
        const auto& wheels = vehicleController->powertrain->wheels;
        // The lists must match before they are indexed together. The preset was tested above, so
        // InitializeSkidmarks does rebuild the generators here.
        if (wheels.size() != _skidmarkGenerators.size())
            InitializeSkidmarks();
        for (std::size_t i = 0; i < wheels.size(); ++i)
            _skidmarkGenerators[i].Update(wheels[i]->surfaceMapIndex, IntensityOf(*wheels[i]), k_Interval);
    }
}

void SkidmarkManager::CorrectLimits() {
    // The distance is held to at least three quarters of a full section's shortest length: 0.12 *
    // 300 * 0.75 = 27 m with the default values, so the default 100 stays.
    skidmarkDestroyDistance = std::max(skidmarkDestroyDistance, minDistance * float(maxTrisPerSection) * 0.75f);
    if (2 * maxTrisPerSection > maxTotalTris) {
        Log::Warning("MaxTotalTris must be at least double the value of MaxTrisPerSection. Adjusting.");
        // For example, 800 triangles per section raise a total of 1440 to 1601, which leaves room
        // for two sections.
        maxTotalTris = 2 * maxTrisPerSection + 1;
    }
}

float SkidmarkManager::IntensityOf(const WheelComponent& wheel) const {
    const SurfacePreset* surface = wheel.surfacePreset.Get();
    const WheelInterface* tyre = wheel.wheelInterface.Get();
    if (!surface || !surface->drawSkidmarks || !tyre)
        return 0;
    // Only slip beyond the vehicle's thresholds counts, and the two directions add up.
    const float slip =
        std::max(0.0f, tyre->NormalizedLateralSlip() - vehicleController->lateralSlipThreshold) +
        std::max(0.0f, tyre->NormalizedLongitudinalSlip() - vehicleController->longitudinalSlipThreshold);
    // The load has its full effect from a third of the maximum; a quarter of it gives 0.75.
    const float load = Clamp01(3 * tyre->Load() / tyre->MaxLoad());
    // The base intensity needs no slip, so a rolling wheel can leave tracks. With base 0.1, slip
    // 0.5, full load and factor 1 this is 0.6, and a global intensity of 0.6 makes it 0.36.
    const float intensity = Clamp01(surface->skidmarkBaseIntensity + slip * load * surface->slipFactor);
    return Clamp(globalSkidmarkIntensity * intensity, 0, maxSkidmarkAlpha);
}

} // namespace game
