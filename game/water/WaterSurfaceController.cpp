#include "game/water/WaterSurfaceController.h"

#include "engine/core/Lists.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/RenderTexture.h"
#include "engine/scene/Validation.h"
#include "game/truck/skills/SnorkelSkill.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/sound/SoundManager.h"
#include "game/water/LiquidSettings.h"
#include "game/water/WaterDetector.h"
#include "game/water/WaterRenderingManager.h"

namespace game {

DESCRIBE(WaterSurfaceController) {
    BASE(Component);
    FIELD(SurfaceType);
    FIELD(UsedReflectionTexture);
    FIELD(limitEntrySplashesThresholdTime);
    FIELD(m_MaxDepthForCarFX);
    FIELD(m_LiquidPreset);
}

namespace {

constexpr float k_UnderwaterDepth = 0.7f; // m

// Whichever vehicle a probe belongs to, it is the player's that is heard.
SoundManager* PlayerSounds() {
    const Ref<VehicleController> truck = Vehicle::PlayerCar().As<VehicleController>();
    return truck ? truck->soundManager.get() : nullptr;
}

} // namespace

void WaterSurfaceController::OnCreate() {
    m_ReportedDetectors.reserve(8);
    m_WaterRenderer = Get<MeshRenderer>();
    if (!m_WaterRenderer)
        return;
    m_WaterRenderer->castShadows = false;
    m_WaterRenderer->WatchVisibility();
    if (const auto& materials = m_WaterRenderer->materials; !materials.empty() && materials.front())
        if (const Ref<Texture>* texture = materials.front()->properties.Find<Ref<Texture>>("_MainTex"))
            UsedReflectionTexture = *texture;
}

void WaterSurfaceController::OnEnable() {
    if (m_WaterRenderer && m_WaterRenderer->IsVisible())
        OnBecameVisible();
}

void WaterSurfaceController::OnBecameVisible() {
    if (const Ref<WaterRenderingManager> manager = WaterRenderingManager::ActiveInstance())
        manager->OnWaterSurfaceBecameVisible(*this, UsedReflectionTexture.As<RenderTexture>());
}

void WaterSurfaceController::OnBecameInvisible() {
    if (const Ref<WaterRenderingManager> manager = WaterRenderingManager::ActiveInstance())
        manager->OnWaterSurfaceBecameInvisible(*this, UsedReflectionTexture.As<RenderTexture>());
}

void WaterSurfaceController::OnTriggerEnter(Collider& other) {
    const std::optional<float> depth = ReportContact(other);
    SoundManager* sounds = PlayerSounds();
    if (!depth || !sounds)
        return;
    sounds->liquidSplashesComponent.PlayMovement(SurfaceType);
    if (limitEntrySplashesTimer <= 0) {
        sounds->auxLiquidSplashesComponent.PlaySplash(SurfaceType, *depth);
        limitEntrySplashesTimer = limitEntrySplashesThresholdTime;
    }
}

void WaterSurfaceController::OnTriggerStay(Collider& other) {
    if (ReportContact(other) > k_UnderwaterDepth && SnorkelSkill::SnorkelIsActive)
        if (SoundManager* sounds = PlayerSounds())
            sounds->liquidSplashesComponent.Underwater();
}

void WaterSurfaceController::OnTriggerExit(Collider& other) {
    const Ref<WaterDetector> probe = other.Get<WaterDetector>();
    if (!probe || std::erase(m_ReportedDetectors, probe) == 0)
        return;
    probe->ReportOutOfWater(*this);
    if (SoundManager* sounds = PlayerSounds())
        sounds->liquidSplashesComponent.StopMovement();
}

std::optional<float> WaterSurfaceController::ReportContact(Collider& other) {
    if (!IsActiveAndEnabled()) // it has let its probes go, and must not take them back
        return std::nullopt;
    const Ref<WaterDetector> probe = other.Get<WaterDetector>();
    if (!probe) {
        IgnoreIfStaticTrigger(other);
        return std::nullopt;
    }
    const float depth = GetObject().Position().y - probe->GetObject().Position().y;
    AddOnce(m_ReportedDetectors, probe);
    probe->ReportInWater(depth > m_MaxDepthForCarFX, *this);
    return depth;
}

// A surface that rides on a body would otherwise hear of every volume of the scene, in every step.
void WaterSurfaceController::IgnoreIfStaticTrigger(const Collider& other) {
    const Ref<RigidBody> body = other.IsTrigger() && !other.Body() ? GetObject().FindInParents<RigidBody>() : nullptr;
    if (!body)
        return;
    for (const Ref<Collider>& own : body->GetObject().FindAllInChildren<Collider>())
        if (own->IsEnabled() && own->Body() == body.Get())
            Physics::IgnoreCollision(*own, other);
}

void WaterSurfaceController::OnLateFrame() {
    if (limitEntrySplashesTimer > 0)
        limitEntrySplashesTimer -= Clock::FrameTime();
}

void WaterSurfaceController::OnDisable() {
    ReleaseTrackedColliders();
    if (m_WaterRenderer && !m_WaterRenderer->IsVisible())
        OnBecameInvisible();
}

void WaterSurfaceController::ReleaseTrackedColliders() {
    if (m_ReportedDetectors.empty())
        return;
    for (const Ref<WaterDetector>& probe : std::exchange(m_ReportedDetectors, {}))
        if (probe)
            probe->ReportOutOfWater(*this);
    if (SoundManager* sounds = PlayerSounds())
        sounds->liquidSplashesComponent.ForceExit();
}

void WaterSurfaceController::Validate(Validation& validation) {
    if (!m_LiquidPreset)
        validation.Error("the liquid \"{}\" has no liquid settings", Name());
}

} // namespace game
