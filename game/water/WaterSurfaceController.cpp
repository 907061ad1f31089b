/*
 * Follows the colliders in a liquid's trigger and tells their probes, the player's sounds and the
 * ripple arrays about them. Enter and stay both pass through ReportContact, which lists the probe
 * and reports its depth; exit or disabling takes it off the list and reports it out. Ripple
 * sources are only listed in the physics step, and OnLateFrame turns them into screen positions.
 * Visibility goes to the manager, which keeps the reflection's camera on.
 */
#include "game/water/WaterSurfaceController.h"

#include "engine/core/Lists.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Quality.h"
#include "engine/render/RenderTexture.h"
#include "engine/render/camera/Camera.h"
#include "engine/scene/Validation.h"
#include "game/foundation/CurrentRun.h"
#include "game/truck/camera/CameraZoom.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/sound/SoundManager.h"
#include "game/water/LiquidSettings.h"
#include "game/water/WaterDetector.h"
#include "game/water/WaterRenderingManager.h"
#include "game/water/ripples/RippleSourceController.h"

namespace game {

DESCRIBE(WaterSurfaceController) {
    BASE(Component);
    FIELD(SurfaceType);
    FIELD(SpecialRipples);
    FIELD(UsedReflectionTexture);
    FIELD(limitEntrySplashesThresholdTime);
    FIELD(m_MaxDepthForCarFX);
    FIELD(m_LiquidPreset);
    OPERATION(ActiveRippleCount);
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
    RippleSources.reserve(k_MostRipples);
    m_WaterRenderer = Get<MeshRenderer>();
    if (!m_WaterRenderer)
        return;
    m_WaterRenderer->castShadows = false;
    m_WaterRenderer->WatchVisibility();
    // A texture in the first material wins over the one set in the field, which stays if there is
    // none.
    if (const auto& materials = m_WaterRenderer->materials; !materials.empty() && materials.front())
        if (const Ref<Texture>* texture = materials.front()->properties.Find<Ref<Texture>>("_MainTex"))
            UsedReflectionTexture = *texture;
}

float WaterSurfaceController::Level() const {
    return m_WaterRenderer ? m_WaterRenderer->WorldBounds().max.y : GetObject().Position().y;
}

Bounds WaterSurfaceController::WorldBounds() const {
    return m_WaterRenderer ? m_WaterRenderer->WorldBounds() : Bounds{};
}

void WaterSurfaceController::OnEnable() {
    // The renderer may have come into view while this was disabled, and that change isn't reported
    // again. A second report does no harm, since the camera lists a surface once.
    if (m_WaterRenderer && m_WaterRenderer->IsVisible())
        OnBecameVisible();
}

void WaterSurfaceController::OnBecameVisible() {
    // A texture that is no RenderTexture becomes null here, and the manager then finds no camera
    // for it.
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
    // Several wheels that touch down together make one splash. With the default 0.1 s and frames
    // of 0.04 s the timer runs 0.06, 0.02, -0.02, so the next splash can come after three frames.
    if (limitEntrySplashesTimer <= 0) {
        sounds->auxLiquidSplashesComponent.PlaySplash(SurfaceType, *depth);
        limitEntrySplashesTimer = limitEntrySplashesThresholdTime;
    }
}

void WaterSurfaceController::OnTriggerStay(Collider& other) {
    // ReportContact has to stay first in the condition, as it must run in every step, snorkel or
    // not. An empty depth compares as less than any number, so a collider without a probe makes no
    // sound.
    if (ReportContact(other) > k_UnderwaterDepth && CurrentRun::HasSnorkel)
        if (SoundManager* sounds = PlayerSounds())
            sounds->liquidSplashesComponent.Underwater();
}

void WaterSurfaceController::OnTriggerExit(Collider& other) {
    std::erase(RippleSources, other.Get<RippleSourceController>());
    const Ref<WaterDetector> probe = other.Get<WaterDetector>();
    // A probe that was already let go by ReleaseTrackedColliders is no longer listed, and so isn't
    // reported out twice.
    if (!probe || std::erase(m_ReportedDetectors, probe) == 0)
        return;
    probe->ReportOutOfWater(*this);
    if (SoundManager* sounds = PlayerSounds())
        sounds->liquidSplashesComponent.StopMovement();
}

std::optional<float> WaterSurfaceController::ReportContact(Collider& other) {
    if (!IsActiveAndEnabled()) // it has let its probes go, and must not take them back
        return std::nullopt;
    const bool isRipple = AddRippleFromCollider(other);
    const Ref<WaterDetector> probe = other.Get<WaterDetector>();
    if (!probe) {
        // Only a collider with neither probe nor ripple may be ignored, or its later contacts
        // would be lost.
        if (!isRipple)
            IgnoreIfStaticTrigger(other);
        return std::nullopt;
    }
    // Positive below the surface, and measured from this object's height, not from Level(). With
    // the surface at 5 and the probe at 4.8 the depth is 0.2, which is deep by the default limit
    // of 0.1 but not yet underwater for the sounds.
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
    GatherRipples();
}

bool WaterSurfaceController::AddRippleFromCollider(const Collider& other) {
    const Ref<RippleSourceController> ripple = other.Get<RippleSourceController>();
    if (ripple)
        AddOnce(RippleSources, ripple);
    return bool(ripple);
}

void WaterSurfaceController::GatherRipples() {
    // The count is tested too, so that after the last source has gone one more pass clears what
    // the arrays still hold.
    if (m_ActiveRippleCount == 0 && SpecialRipples.empty() && RippleSources.empty()) // as with nearly all
        return;
    // Clearing the used slots is enough, because those past the count are zero already.
    std::fill_n(m_RipplePositionsAndTime.begin(), m_ActiveRippleCount, Vec4(0));
    std::fill_n(m_RippleSpecs.begin(), m_ActiveRippleCount, Vec4(0));
    m_ActiveRippleCount = 0;
    AddNonNullRipples(SpecialRipples);
    // A trigger that is switched off leaves without a word, and may wake in another liquid.
    std::erase_if(RippleSources,
                  [](const Ref<RippleSourceController>& it) { return !it || !it->IsActiveAndEnabled(); });
    // The youngest come first, so the oldest are dropped when slots run out. The sort reads
    // through each reference, so the null ones have to be gone by now.
    std::ranges::sort(RippleSources, {},
                      [](const Ref<RippleSourceController>& it) { return it->CurrentInfo().ElapsedTime; });
    AddNonNullRipples(RippleSources);
}

// Positions are taken here and not in the physics step, or the rings would trail the camera.
void WaterSurfaceController::AddNonNullRipples(std::vector<Ref<RippleSourceController>>& rippleSources) {
    std::erase(rippleSources, nullptr);
    for (const Ref<RippleSourceController>& ripple : rippleSources) {
        // The limit covers both lists together. On the lowest level, 3 special ripples and 12
        // touching ones give the 3 and the 5 youngest; the other 7 stay listed and may get a slot
        // in a later frame.
        if (m_ActiveRippleCount >= (Quality::Level() == 0 ? k_MostRipplesOnLowestLevel : k_MostRipples))
            return;
        if (!ripple->IsActiveAndEnabled())
            continue;
        UpdateRipplePosition(*ripple);
        m_RipplePositionsAndTime[m_ActiveRippleCount] = RippleInfo::GetPositionAndTime(&ripple->CurrentInfo());
        // Both arrays use the same index for a ripple, so the count goes up only after the second
        // write.
        m_RippleSpecs[m_ActiveRippleCount++] = RippleInfo::GetRippleSpecs(&ripple->CurrentInfo());
    }
}

Ref<Camera> WaterSurfaceController::RippleCamera() {
    return CameraZoom::MainCameraForEffects();
}

void WaterSurfaceController::UpdateRipplePosition(RippleSourceController& ripple) {
    if (const Ref<Camera> camera = RippleCamera()) {
        const Vec3 at = camera->WorldToViewport(ripple.GetObject().Position() + ripple.PositionOffset);
        // The viewport's y is turned over: (0.25, 0.2) becomes (0.25, 0.8). Without a camera the
        // source keeps its last position.
        ripple.CurrentInfo().PositionInUV = {at.x, 1 - at.y};
    }
}

void WaterSurfaceController::OnDisable() {
    ReleaseTrackedColliders();
    // While the renderer is still seen the surface stays on its camera's list, so the picture it
    // shows goes on being drawn.
    if (m_WaterRenderer && !m_WaterRenderer->IsVisible())
        OnBecameInvisible();
}

void WaterSurfaceController::ReleaseTrackedColliders() {
    RippleSources.clear();
    // Gathers at once, so the arrays no longer hold the sources just cleared; active special
    // ripples are put back in.
    GatherRipples();
    if (m_ReportedDetectors.empty())
        return;
    // The list is emptied before the probes hear of it, so events that reach back into this
    // surface can't disturb the loop.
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
