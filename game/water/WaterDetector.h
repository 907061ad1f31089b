// A wheel's probe for liquids, on the object of its collider. Surfaces report to it; it turns that into events.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/Game.h"

namespace engine {
class MeshRenderer;
class ParticleSystem;
} // namespace engine

namespace game {

class WaterSurfaceController;

class WaterDetector final : public Component {
    DESCRIBED(WaterDetector)

    enum class WaterLevel { None, Shallow, Deep };

    void ReportInWater(bool wheelSubmerged, WaterSurfaceController& water);
    void ReportOutOfWater(WaterSurfaceController& water);

    using WaterEvent = WiredEvent<Ref<WaterSurfaceController>>;
    WaterEvent OnWaterEntered, OnWaterExited;
    WaterEvent OnMovedToDeepWater, OnReturnedFromDeepWater;
    WaterEvent OnWaterStay, OnDeepWaterStay; // in each physics step in which the level stays

    WaterLevel WheelWaterLevel = WaterLevel::None;

private:
    void TakeLookOf(const WaterSurfaceController& water);
    bool BelongsToPlayer() const;

    std::vector<Ref<ParticleSystem>> m_WaterParticleFX;
    std::vector<Ref<MeshRenderer>> m_AnimatedWater;

    Ref<WaterSurfaceController> m_ActiveWater;
};

DESCRIBE_ENUM(WaterDetector::WaterLevel, None, Shallow, Deep)

} // namespace game
