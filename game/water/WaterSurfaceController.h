// The surface of water or mud, at the height of its object. It tells the wheel probes in its trigger how deep they are,
// and has the player's truck sound of it. With a renderer, it keeps the camera of its reflection on while it is seen.
#pragma once

#include "game/Game.h"
#include "game/foundation/kinds/WaterSurfaceType.h"

namespace engine {
class MeshRenderer;
class RigidBody;
class Texture;
} // namespace engine

namespace game {

class LiquidSettings;
class WaterDetector;

class WaterSurfaceController final : public Component {
    DESCRIBED(WaterSurfaceController)

    Ref<LiquidSettings> LiquidPreset() const { return m_LiquidPreset; }

    void OnCreate() override;
    void OnEnable() override;
    void OnBecameVisible() override;
    void OnBecameInvisible() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerStay(Collider& other) override;
    void OnTriggerExit(Collider& other) override;
    void OnLateFrame() override;
    void OnDisable() override;
    void Validate(Validation& validation) override;

    WaterSurfaceType SurfaceType = WaterSurfaceType::Water;
    Ref<Texture> UsedReflectionTexture;
    float limitEntrySplashesThresholdTime = 0.1f; // s between two splashes

private:
    // Returns the probe's depth; none if the collider carries no probe.
    std::optional<float> ReportContact(Collider& other);
    void IgnoreIfStaticTrigger(const Collider& other);
    void ReleaseTrackedColliders();

    float m_MaxDepthForCarFX = 0.1f; // m; a probe below this is in deep water
    Ref<LiquidSettings> m_LiquidPreset;

    Ref<MeshRenderer> m_WaterRenderer;
    std::vector<Ref<WaterDetector>> m_ReportedDetectors;
    float limitEntrySplashesTimer = 0;
};

} // namespace game
