/*
 * Starts the ending of a run after a fatal event. StartKillProcedure takes the scene's kill turn,
 * which IsKillPending reads, and then slows the truck, stops the camera's targets from following
 * it, locks the zoom, ends the music and shows the kill screen. Truck, camera and screen are each
 * looked up at that moment and left out if they are absent.
 */
#include "game/session/CommonObjectReferences.h"

#include "engine/physics/RigidBody.h"
#include "engine/render/camera/Camera.h"
#include "engine/render/lighting/Light.h"
#include "engine/scene/PositionConstraint.h"
#include "game/audio/AudioManager.h"
#include "game/screens/hud/UIGameplayPanelView.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/camera/CameraZoom.h"
#include "game/ui/UIManager.h"

namespace game {

DESCRIBE(CommonObjectReferences) {
    BASE(Component);
    FIELD(ReflectionCameras);
    FIELD(BackgroundDeformationControl);
    FIELD(CarFollow);
    FIELD(DirectionalLight);
    FIELD(SideviewCamera);
    FIELD(SkyDriverRoot);
    FIELD(GlobalShadowSetter);
    FIELD(PerBrightnessObjects);
    FIELD(InputOverlayPanel);
    FIELD(KillProcedureMaxCarSpeedKmh);
    STATE(m_KillReason);
    OPERATION(IsKillPending);
    OPERATION(StartKillProcedure);
    OPERATION(SetCarFollowing);
}

void CommonObjectReferences::StartKillProcedure(KillReason reason) {
    // This comes before the turn is taken and the reason is stored, so a call during an ending
    // changes nothing.
    if (Turn::IsRunEnding())
        return;
    m_Kill.Take();
    m_KillReason = reason;

    CapTruckSpeed();
    SetCarFollowing(false);
    if (const Ref<CameraZoom> camera = CameraZoom::ActiveInstance())
        camera->IsLockedByKillzone = true;
    AudioManager::CutsceneTransition(false);
    AudioManager::StopMusic();

    if (const auto display = UIManager::GetMenuView<UIGameplayPanelView>(UIViewType::Gameplay))
        display->ShowKillScreen(reason);
}

void CommonObjectReferences::CapTruckSpeed() const {
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    if (!truck || !truck->CarRigidbody || truck->CarRigidbody->IsKinematic())
        return;
    RigidBody& body = *truck->CarRigidbody;
    // Only the length is limited, so the truck keeps its direction, and a slower one keeps its
    // speed. At 60 km/h the limit is 60 / 3.6, about 16.7 m/s.
    body.SetVelocity(ClampLength(body.Velocity(), KillProcedureMaxCarSpeedKmh / k_KmhPerMetrePerSecond));
}

void CommonObjectReferences::SetCarFollowing(bool shouldEnable) {
    const Ref<CameraZoom> camera = CameraZoom::ActiveInstance();
    if (!camera || !camera->Follow)
        return;
    // The camera's own target and CarFollow are switched together; one that is null or has no
    // constraint is skipped. Without a camera target the return above leaves CarFollow as it is
    // too.
    for (const Ref<Object>& follower : {camera->Follow, CarFollow})
        if (const Ref<PositionConstraint> constraint = follower ? follower->Get<PositionConstraint>() : nullptr)
            constraint->SetEnabled(shouldEnable);
}

} // namespace game
