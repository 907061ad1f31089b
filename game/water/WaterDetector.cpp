/*
 * Turns a surface's repeated reports about one probe into events for entering, staying, going
 * deep, coming back and leaving. The level left by the last report decides which are raised, so a
 * surface must report in each step of contact and once at the end. A change of surface also
 * recolours the probe's particles and swaps its splash material.
 */
#include "game/water/WaterDetector.h"

#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/particles/ParticleSystem.h"
#include "game/progression/achievements/AchievementManager.h"
#include "game/vehicle/Vehicle.h"
#include "game/water/LiquidSettings.h"
#include "game/water/WaterSurfaceController.h"

namespace game {

DESCRIBE(WaterDetector) {
    BASE(Component);
    FIELD(OnWaterEntered);
    FIELD(OnWaterStay);
    FIELD(OnWaterExited);
    FIELD(OnMovedToDeepWater);
    FIELD(OnDeepWaterStay);
    FIELD(OnReturnedFromDeepWater);
    FIELD(m_WaterParticleFX);
    FIELD(m_AnimatedWater);
    STATE(WheelWaterLevel);
}

void WaterDetector::ReportInWater(bool wheelSubmerged, WaterSurfaceController& water) {
    using enum WaterLevel;
    // The look is taken on a change of surface, not in every step. ReportOutOfWater clears the
    // surface, so coming back to the same one takes it again.
    if (std::exchange(m_ActiveWater, &water) != &water)
        TakeLookOf(water);

    const WaterLevel before = WheelWaterLevel;
    if (before == None) {
        const Ref<AchievementManager> achievements = AchievementManager::ActiveInstance();
        if (achievements && water.SurfaceType == WaterSurfaceType::Water && BelongsToPlayer())
            achievements->ReportWaterEntered();
        OnWaterEntered.Raise(&water);
    }
    // A probe that lands deep at once raises OnWaterEntered and then OnMovedToDeepWater in one
    // call; one that enters shallow water raises OnWaterEntered alone.
    if (wheelSubmerged)
        (before == Deep ? OnDeepWaterStay : OnMovedToDeepWater).Raise(&water);
    else if (before != None)
        (before == Deep ? OnReturnedFromDeepWater : OnWaterStay).Raise(&water);
    // Set after the events, so their listeners still read the previous level.
    WheelWaterLevel = wheelSubmerged ? Deep : Shallow;
}

void WaterDetector::ReportOutOfWater(WaterSurfaceController& water) {
    m_ActiveWater = nullptr;
    if (WheelWaterLevel == WaterLevel::Deep)
        OnReturnedFromDeepWater.Raise(&water);
    if (WheelWaterLevel != WaterLevel::None)
        OnWaterExited.Raise(&water);
    WheelWaterLevel = WaterLevel::None;
}

void WaterDetector::TakeLookOf(const WaterSurfaceController& water) {
    const LiquidSettings* look = water.LiquidPreset().Get();
    if (!look)
        return;
    for (const Ref<ParticleSystem>& particles : m_WaterParticleFX)
        if (particles)
            particles->startColor = {look->ParticleColors[0], look->ParticleColors[1]};
    for (const Ref<MeshRenderer>& renderer : m_AnimatedWater)
        if (renderer)
            renderer->materials = {look->WaterSplashMaterial};
}

bool WaterDetector::BelongsToPlayer() const {
    const Ref<Vehicle> player = Vehicle::PlayerCar();
    // Without the test for a player, a probe under no vehicle would match a missing one, null
    // against null.
    return player && GetObject().FindInParents<Vehicle>() == player;
}

} // namespace game
