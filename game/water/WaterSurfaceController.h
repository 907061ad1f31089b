// The surface of water or mud, at the height of its object. It tells the wheel probes in its trigger how deep they are,
// and has the player's truck sound of it. With a renderer, it keeps the camera of its reflection on while it is seen.
// It gathers the ripples that touch it for its RippleRenderer.
#pragma once

#include "engine/maths/Bounds.h"
#include "game/Game.h"
#include "game/foundation/kinds/WaterSurfaceType.h"

namespace engine {
class MeshRenderer;
class Texture;
} // namespace engine

namespace game {

class LiquidSettings;
class RippleSourceController;
class WaterDetector;

class WaterSurfaceController final : public Component {
    DESCRIBED(WaterSurfaceController)

    Ref<LiquidSettings> LiquidPreset() const { return m_LiquidPreset; }

    // The top of what its renderer shows; without one, the height of its object.
    float Level() const;
    Bounds WorldBounds() const; // of what its renderer shows

    // Of this frame, as RippleInfo gives them: the special ripples, then the youngest. The rest is zero.
    int ActiveRippleCount() const { return m_ActiveRippleCount; }
    std::span<const Vec4> RipplePositionsAndTime() const { return m_RipplePositionsAndTime; }
    std::span<const Vec4> RippleSpecs() const { return m_RippleSpecs; }
    // On whose screen their positions lie.
    static Ref<Camera> RippleCamera();

    // After everything that may move that camera.
    int ExecutionOrder() const override { return 10000; }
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
    std::vector<Ref<RippleSourceController>> SpecialRipples; // these need no trigger
    Ref<Texture> UsedReflectionTexture;
    float limitEntrySplashesThresholdTime = 0.1f; // s between two splashes

private:
    static constexpr int k_MostRipples = 32, k_MostRipplesOnLowestLevel = 8;

    // Returns the probe's depth; none if the collider carries no probe.
    std::optional<float> ReportContact(Collider& other);
    void IgnoreIfStaticTrigger(const Collider& other);
    void ReleaseTrackedColliders();
    bool AddRippleFromCollider(const Collider& other);
    void GatherRipples();
    void AddNonNullRipples(std::vector<Ref<RippleSourceController>>& rippleSources);
    static void UpdateRipplePosition(RippleSourceController& ripple);

    float m_MaxDepthForCarFX = 0.1f; // m; a probe below this is in deep water
    Ref<LiquidSettings> m_LiquidPreset;

    Ref<MeshRenderer> m_WaterRenderer;
    std::vector<Ref<WaterDetector>> m_ReportedDetectors;
    float limitEntrySplashesTimer = 0;
    std::vector<Ref<RippleSourceController>> RippleSources; // those that touch the trigger
    std::array<Vec4, k_MostRipples> m_RipplePositionsAndTime{}, m_RippleSpecs{};
    int m_ActiveRippleCount = 0;
};

} // namespace game
