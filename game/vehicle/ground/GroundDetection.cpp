/*
 * A routine repeats Detect while the component is enabled. For each wheel it looks up a Ground,
 * stores it on the wheel, lists it and, for a mapped surface, applies grip, bumps and rolling
 * resistance. Drag and stuck values are summed on the way and go to the rigid body and, for the
 * player's vehicle, to CarAffectors. The public getters read what the last pass left behind. The
 * steps of a pass are ordered: the wheel list must be complete before the slots are updated, and
 * the weights before the dominant surface is chosen.
 */
#include "game/vehicle/ground/GroundDetection.h"

#include "engine/core/Random.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/Terrain.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Validation.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/ground/CarAffectors.h"
#include "game/vehicle/ground/GroundDetectionPreset.h"
#include "game/vehicle/ground/SurfacePreset.h"
#include "game/vehicle/ground/WheelPhysicsModifier.h"
#include "game/vehicle/powertrain/Powertrain.h"
#include "game/vehicle/wheel/FrictionPreset.h"

namespace game {

DESCRIBE(GroundDetection) {
    BASE(VehicleComponent);
    FIELD(groundDetectionPreset);
    FIELD(groundDetectionInterval);
    OPERATION(GetSurface);
    OPERATION(DominantSurfacePreset);
    OPERATION(AverageStuckValue);
}

namespace {

// A surface without a friction preset changes nothing here: the wheel also keeps its earlier bumps
// and rolling resistance.
void ApplySurface(WheelComponent& wheel, const SurfacePreset& surface) {
    if (!surface.frictionPreset)
        return;
    wheel.wheelInterface->SetFrictionPreset(surface.frictionPreset);
    wheel.wheelInterface->SetVirtualBumpSurface(surface.VirtualBumpAmplitude, surface.VirtualBumpFrequency,
                                                surface.VirtualBumpDuration);
    wheel.ApplyRollingResistanceMultiplier(surface.rollingResistanceMaxMultiplier);
}

// A modifier on the object that was hit comes first. Otherwise the area liquid acts, but only on a
// hit point below its level; with no area liquid set, that too is null.
Ref<WheelPhysicsModifier> ModifierFor(const WheelInterface& wheel, const Object& hit) {
    if (const auto own = hit.Get<WheelPhysicsModifier>())
        return own;
    return wheel.HitPoint().y < WheelPhysicsModifier::AreaLiquidLevel ? WheelPhysicsModifier::AreaLiquidSettings
                                                                      : nullptr;
}

template <class Value>
bool Lists(const std::vector<Value>& list, const Value& value) {
    return std::ranges::find(list, value) != list.end();
}

} // namespace

Ref<SurfacePreset> GroundDetection::GetSurface(int wheelIndex) const {
    // As size_t a negative index becomes a huge number, so one comparison rejects both ends of the
    // range.
    return size_t(wheelIndex) < _wheelSurfaces.size() ? _wheelSurfaces[wheelIndex].uniqueSurface : nullptr;
}

Ref<SurfacePreset> GroundDetection::GetUniqueSurface(int slotIndex) const {
    return size_t(slotIndex) < _uniqueWheelSurfaces.size() ? _uniqueWheelSurfaces[slotIndex].uniqueSurface : nullptr;
}

bool GroundDetection::IsUniqueSurface(int wheelIndex) const {
    return size_t(wheelIndex) < _wheelSurfaces.size() && !_wheelSurfaces[wheelIndex].ignore;
}

void GroundDetection::VC_Initialize() {
    // Returning here also skips the base initialisation.
    if (!groundDetectionPreset) {
        vehicleController->LogOnce(LogLevel::Warning, "Ground detection preset is null. Will not use GroundDetection.");
        return;
    }
    // Overwrites the field itself: 0.1 s becomes something from 0.08 to 0.12 s.
    groundDetectionInterval *= PhysicsRandom::Range(0.8f, 1.2f); // so that vehicles don't all look in the same frame
    VehicleComponent::VC_Initialize();
}

bool GroundDetection::VC_Enable(bool calledByParent) {
    if (!VehicleComponent::VC_Enable(calledByParent))
        return false;
    // The handle is about to be overwritten, so the routine it may still hold is stopped first.
    // Otherwise two loops could run side by side.
    _groundDetectionCoroutine.Stop();
    _groundDetectionCoroutine = vehicleController->StartRoutine(DetectRepeatedly());
    return true;
}

bool GroundDetection::VC_Disable(bool calledByParent) {
    if (!VehicleComponent::VC_Disable(calledByParent))
        return false;
    _groundDetectionCoroutine.Stop();
    return true;
}

void GroundDetection::VC_SetDefaults() {
    if (!groundDetectionPreset)
        groundDetectionPreset = Assets::Load<GroundDetectionPreset>("DefaultGroundDetectionPreset");
}

void GroundDetection::VC_Validate(VehicleController& vc, Validation& validation) {
    if (!groundDetectionPreset)
        validation.Error("\"{}\" knows no surfaces: its ground detection has no preset", vc.Name());
}

Routine GroundDetection::DetectRepeatedly() {
    while (true) {
        if (groundDetectionPreset) {
            Detect();
            co_await Seconds{groundDetectionInterval};
        } else {
            // Without a preset the loop stays alive and looks again in the next frame, so one that
            // is assigned later is picked up.
            co_await NextFrame{};
        }
    }
}

void GroundDetection::Detect() {
    const auto& wheels = vehicleController->powertrain->wheels;
    // One counter for each surface map, back at zero for this pass.
    _dominanceWeighs.assign(groundDetectionPreset->surfaceMaps.size(), 0);
    _wheelSurfaces.clear();
    float drag = 0, stuckSum = 0;
    for (const auto& wheel : wheels) {
        // A wheel without an interface still gets an empty Ground and is listed, because
        // GetSurface uses the wheel's number as the index into the list.
        const Ground ground = wheel->wheelInterface ? GetCurrentSurfaceMap(*wheel->wheelInterface) : Ground{};
        wheel->surfaceMapIndex = ground.surfaceIndex;
        wheel->surfacePreset = ground.surfacePreset;
        drag += ground.drag;
        stuckSum += ground.stuckValue;
        ListSurface(ground);
        // The fallback and an empty Ground have index -1. They give no weight and apply nothing,
        // so the wheel keeps the settings of its last mapped surface.
        if (ground.surfaceIndex < 0)
            continue;
        ++_dominanceWeighs[ground.surfaceIndex];
        if (ground.surfacePreset)
            ApplySurface(*wheel, *ground.surfacePreset);
    }
    UpdateUniqueSurfaces();

    // Wheels that aren't stuck count too: 0.8, 0.8, 0 and 0 make 0.4. The check avoids a division
    // by zero.
    _averageStuckValue = wheels.empty() ? 0 : stuckSum / float(wheels.size());
    if (vehicleController->isPlayerControllable)
        CarAffectors::UpdateAverageStuckValue(_averageStuckValue);
    if (RigidBody* body = vehicleController->vehicleRigidbody.Get()) {
        // The damping is the sum over the wheels, not their average, and replaces that of the last
        // pass. Four wheels with a drag of 0.1 give 0.4 here and 1.2 for the rotation.
        body->SetLinearDamping(drag);
        body->SetAngularDamping(3 * drag);
    }
    UpdateDominantSurface();
}

// Has two answers for a wheel without a mapped surface. When disabled, without maps or without a
// hit collider it returns an empty Ground, which has no surface at all. A wheel that has a
// collider but isn't grounded, or whose ground no map recognises, gets the fallback surface.
GroundDetection::Ground GroundDetection::GetCurrentSurfaceMap(const WheelInterface& wheel) const {
    if (!state.isEnabled)
        return {};
    if (!groundDetectionPreset) {
        vehicleController->LogOnce(LogLevel::Error,
                                   "GroundDetectionPreset is required but is null. Go to "
                                   "VehicleController > FX > Grnd. Det. and assign a GroundDetectionPreset.");
        return {};
    }
    const Collider* hit = wheel.HitCollider().Get();
    if (groundDetectionPreset->surfaceMaps.empty() || !hit)
        return {};

    if (wheel.IsGrounded()) {
        if (const auto ground = ForcedGround(wheel, hit->GetObject()))
            return *ground;
        if (const auto ground = RecognisedGround(wheel, hit->GetObject()))
            return *ground;
    }
    if (!groundDetectionPreset->fallbackSurfacePreset)
        vehicleController->LogOnce(
            LogLevel::Error,
            Format("Fallback surface map of ground detection preset {} not assigned.", groundDetectionPreset->Name()));
    return {.surfacePreset = groundDetectionPreset->fallbackSurfacePreset};
}

// An index that names no surface map counts as none.
std::optional<GroundDetection::Ground> GroundDetection::ForcedGround(const WheelInterface& wheel,
                                                                     const Object& hit) const {
    const int index = wheel.ForcedTerrainIndex();
    // The cast turns a negative index into a huge one, so it ends here as well and the search goes
    // on by tag and terrain.
    if (size_t(index) >= groundDetectionPreset->surfaceMaps.size())
        return std::nullopt;
    Ground ground{index, groundDetectionPreset->surfaceMaps[index].surfacePreset};
    ground.drag = ground.surfacePreset ? ground.surfacePreset->DragPerWheel : 0;

    if (const Ref<WheelPhysicsModifier> modifier = ModifierFor(wheel, hit)) {
        // The modifier keeps its results in its own fields, and several wheels may share it. They
        // must be read before the next wheel computes its own.
        modifier->ComputeCollision(wheel.GetObject());
        ground.stuckValue = modifier->StuckValue;
        ground.drag += modifier->ExtraSlippage;
        // Only the height follows the modifier; the liquid keeps its place in the plane.
        if (Object* liquid = wheel.LiquidSurface.Get())
            liquid->SetPosition({liquid->Position().x, modifier->GetObject().Position().y, liquid->Position().z});
    }
    return ground;
}

std::optional<GroundDetection::Ground> GroundDetection::RecognisedGround(const WheelInterface& wheel,
                                                                         const Object& hit) const {
    const std::vector<SurfaceMap>& maps = groundDetectionPreset->surfaceMaps;
    // If several maps list the tag, the first one in the preset wins.
    auto map = std::ranges::find_if(maps, [&](const SurfaceMap& it) { return Lists(it.tags, hit.Tag()); });
    // The terrain is asked only when no map lists the tag, so a tag overrules the painted layers.
    if (const Ref<Terrain> terrain = map == maps.end() ? hit.Get<Terrain>() : nullptr) {
        const int layer = GetDominantTerrainTexture(wheel.HitPoint(), *terrain);
        map = std::ranges::find_if(maps, [&](const SurfaceMap& it) { return Lists(it.terrainTextureIndices, layer); });
    }
    if (map == maps.end())
        return std::nullopt;
    return Ground{int(map - maps.begin()), map->surfacePreset};
}

int GroundDetection::GetDominantTerrainTexture(const Vec3& worldPos, const Terrain& terrain) {
    const std::span<const float> mix = terrain.WeightsAt(worldPos);
    // Weights of 0.2, 0.5 and 0.3 give layer 1. Among equal weights the lowest layer wins.
    return mix.empty() ? -1 : int(std::ranges::max_element(mix) - mix.begin());
}

// Must be called once for each wheel, in order, since the length of the list becomes the wheel's
// index. With the fallback under wheel 0 and gravel under wheels 1 and 2, wheel 0 counts until
// wheel 1 is listed, then is ignored. Wheel 2 is ignored as a repetition, which leaves wheel 1.
void GroundDetection::ListSurface(const Ground& ground) {
    // Looked up before the new entry is added, or each surface would find itself.
    const bool isListed = std::ranges::count(_wheelSurfaces, ground.surfacePreset, &WheelSurface::uniqueSurface) > 0;
    _wheelSurfaces.push_back(
        {int(_wheelSurfaces.size()), ground.surfacePreset, ground.surfaceIndex, !ground.surfacePreset || isListed});

    // The fallback doesn't count while any wheel has a mapped surface.
    if (std::ranges::any_of(_wheelSurfaces, [](const WheelSurface& it) { return it.surfaceIndex != -1; }))
        for (WheelSurface& entry : _wheelSurfaces)
            entry.ignore |= entry.surfaceIndex == -1;
}

// Frees the slots of surfaces that are gone before it places new ones, so that these can move in
// during the same pass. If the slots hold gravel and mud and the wheels now touch mud and sand,
// gravel's slot is emptied, mud stays in the second and sand takes the first.
void GroundDetection::UpdateUniqueSurfaces() {
    auto& slots = _uniqueWheelSurfaces;
    for (WheelSurface& slot : slots)
        if (std::ranges::none_of(_wheelSurfaces, [&](const WheelSurface& it) {
                return !it.ignore && it.uniqueSurface == slot.uniqueSurface;
            }))
            slot = {};

    for (const WheelSurface& entry : _wheelSurfaces) {
        if (entry.ignore || std::ranges::count(slots, entry.uniqueSurface, &WheelSurface::uniqueSurface) > 0)
            continue;
        const auto free = std::ranges::find_if(slots, [](const WheelSurface& it) { return !it.uniqueSurface; });
        // With all four slots taken, a further surface gets none until a later pass finds one
        // free.
        if (free != slots.end())
            *free = entry;
    }
}

// Weights of 1, 3 and 0 choose the second map; on a tie the earlier map wins. If no wheel stands
// on a mapped surface, there is no dominant one, not even the fallback.
void GroundDetection::UpdateDominantSurface() {
    const auto most = std::ranges::max_element(_dominanceWeighs);
    _dominantSurfacePreset = most != _dominanceWeighs.end() && *most > 0
                                 ? groundDetectionPreset->surfaceMaps[most - _dominanceWeighs.begin()].surfacePreset
                                 : nullptr;
}

} // namespace game
