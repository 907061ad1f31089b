/*
 * Fades the fog over land when the player's truck enters a trigger, either to this component's own
 * targets or back to the scene's default. OnTriggerEnter picks the goal, notes the present fog and
 * starts a tween that calls OnLerpUpdate. A flag on the mood track marks the fog as held during
 * the fade; it is cleared after a return to the default and stays set otherwise. The stored
 * targets can also be taken from the present fog or applied at once.
 */
#include "game/rendering/presets/FogChanger.h"

#include "engine/animation/Tween.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/lighting/MoodTrack.h"
#include "engine/scene/World.h"
#include "game/rendering/presets/CommonObjectsController.h"
#include "game/rendering/presets/ScenePresetSettings.h"
#include "game/session/CommonObjectReferences.h"
#include "game/truck/PlayerCar.h"

namespace game {

DESCRIBE(FogChanger) {
    BASE(Component);
    FIELD(EnableFog);
    FIELD(SetSceneDefault);
    FIELD(TargetFogColor);
    FIELD(FogMode);
    FIELD(TargetFogStartDistance);
    FIELD(TargetFogEndDistance);
    FIELD(LerpTime);
    FIELD(TargetVehicleRigidbody);
    OPERATION(StoreFogSettings);
    OPERATION(SetStoredFogSettings);
}

void FogChanger::OnCreate() {
    s_ActiveFogLerp = nullptr;
    // A track without moods counts as none, and the default fog then comes from the scene's
    // preset.
    if (const auto track = World::FindFirst<MoodTrack>(); track && !track->moods.empty())
        m_Moods = track;
}

void FogChanger::OnTriggerEnter(Collider& other) {
    if (!TargetVehicleRigidbody && PlayerCar::ActiveInstance())
        TargetVehicleRigidbody = PlayerCar::ActiveInstance()->CarRigidbody;
    const Ref<Atmosphere> air = Atmosphere::OfLand();
    // The body must be known before the comparison, or a collider without a body would match an
    // empty reference.
    if (!air || !TargetVehicleRigidbody || TargetVehicleRigidbody != other.Body())
        return;
    if (SetSceneDefault && m_Moods && !m_Moods->isFogHeld)
        return; // it is the scene's already

    // Two tweens would otherwise set the fog against each other.
    if (s_ActiveFogLerp)
        s_ActiveFogLerp->Kill();
    if (SetSceneDefault)
        TakeTargetsFromPreset();
    // Read after the old fade is stopped, so an interrupted change goes on from the fog now
    // visible.
    m_InitialFog = air->GetFog();
    HoldFog(true);
    s_ActiveFogLerp =
        Tween::Start(*this).Drive([this](float progress) { OnLerpUpdate(progress); }, LerpTime).OnComplete([this] {
            HoldFog(!SetSceneDefault);
        });
}

void FogChanger::OnLerpUpdate(float progress) const {
    // The moods move on meanwhile, and must be met where they take over.
    const FogSpan target = SetSceneDefault && m_Moods ? m_Moods->CurrentFog() : Target();
    // Colour, start and end move together: a start going from 100 to 300 stands at 200 when
    // progress is 0.5.
    if (const Ref<Atmosphere> air = Atmosphere::OfLand())
        air->SetFog({Lerp(m_InitialFog.color, target.color, progress), Lerp(m_InitialFog.start, target.start, progress),
                     Lerp(m_InitialFog.end, target.end, progress)});
}

void FogChanger::TakeTargetsFromPreset() {
    const Ref<CommonObjectReferences> references = CommonObjectReferences::ActiveInstance();
    // The controller is sought above the shared references. Without it or its preset the targets
    // stay as they were.
    const auto scene = references ? references->GetObject().FindInParents<CommonObjectsController>() : nullptr;
    if (const Ref<ScenePresetSettings> preset = scene ? scene->ScenePreset : nullptr) {
        SetTarget({preset->FogColor, preset->FogStart, preset->FogEnd});
        FogMode = engine::FogMode::Linear;
    }
}

void FogChanger::StoreFogSettings() {
    if (const Ref<Atmosphere> air = Atmosphere::OfLand()) {
        SetTarget(air->GetFog());
        FogMode = air->fogMode;
    }
}

void FogChanger::SetStoredFogSettings() {
    // The hold comes first, then the fog jumps to the targets without a fade. Unlike a fade, this
    // also sets the mode on the atmosphere.
    HoldFog(true);
    if (const Ref<Atmosphere> air = Atmosphere::OfLand()) {
        air->SetFog(Target());
        air->fogMode = FogMode;
    }
}

void FogChanger::SetTarget(const FogSpan& fog) {
    TargetFogColor = fog.color;
    TargetFogStartDistance = fog.start;
    TargetFogEndDistance = fog.end;
}

void FogChanger::HoldFog(bool isHeld) const {
    if (m_Moods)
        m_Moods->isFogHeld = isHeld;
}

} // namespace game
