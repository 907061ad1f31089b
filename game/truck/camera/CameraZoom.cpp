/*
 * Steers the virtual camera from the truck's speed and direction, the player's offsets and the
 * overrides that zones set. OnFrame brings the offsets, lens and side up to date, and ApplyFraming
 * then blends the framings and writes the result. A running turn or override blend calls
 * ApplyFraming from its own tween instead. After creation or a jump a snap window is open: values
 * are set outright rather than blended, and two events tell listeners when to detect zones and
 * when the window closes. The killzone lock halts all of these updates.
 */
#include "game/truck/camera/CameraZoom.h"

#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Quality.h"
#include "engine/render/ShaderGlobals.h"
#include "engine/render/camera/Camera.h"
#include "engine/render/camera/VirtualCamera.h"
#include "game/truck/camera/BlurSource.h"
#include "game/truck/camera/CameraShakeEffect.h"

namespace game {

DESCRIBE(CameraZoom) {
    BASE(Component);
    FIELD(mainCamera);
    FIELD(targetRigidbody);
    FIELD(minZoom);
    FIELD(maxZoom);
    FIELD(interpolationSpeed);
    FIELD(minimumSpeed);
    FIELD(maximumSpeed);
    FIELD(MaxSpeedStart);
    FIELD(MaxSpeedEnd);
    FIELD(Follow);
    FIELD(LookAt);
    FIELD(DirectionObject);
    FIELD(CarDirectionDeadZone);
    FIELD(CarDirectionDuration);
    FIELD(CarDirectionRetargetBlendDuration);
    FIELD(LockingZoneChangeDuration);
    FIELD(ForwardFollow);
    FIELD(ForwardFollowForMaxSpeed);
    FIELD(BackwardFollow);
    FIELD(BackwardFollowForMaxSpeed);
    FIELD(MaxSpeedFOVMultiplier);
    FIELD(userOffset);
    FIELD(slopeLift);
    STATE(cameraLerp);
    STATE(IsLockedByKillzone);
    STATE(m_Side);
    STATE(m_OverriddenCameraAngle);
    STATE(m_OverriddenZoom);
    OPERATION(NormalizedFacingAngle);
    OPERATION(SlopeLiftFactor);
    OPERATION(CurrentUserCameraMode);
    OPERATION(IsFrozenByZone);
    OPERATION(IsFramingOverridden);
    OPERATION(SetCameraDirectionImmediately);
    OPERATION(RequestCameraShake);
    OPERATION(StopCameraShake);
    OPERATION(CurrentShake);
    OPERATION(UpdateShaderQuality);
}

Ref<Camera> CameraZoom::MainCameraForEffects() {
    return s_ActiveInstance && s_ActiveInstance->mainCamera ? s_ActiveInstance->mainCamera : Camera::Main();
}

void CameraZoom::TurnCameraVisible(bool isVisible) {
    if (!s_ActiveInstance)
        return;
    if (s_ActiveInstance->m_BlurSource)
        s_ActiveInstance->m_BlurSource->SetEnabled(isVisible);
    if (s_ActiveInstance->mainCamera)
        s_ActiveInstance->mainCamera->SetEnabled(isVisible);
}

bool CameraZoom::IsCameraVisible() {
    return s_ActiveInstance && s_ActiveInstance->mainCamera && s_ActiveInstance->mainCamera->IsEnabled();
}

void CameraZoom::ApplyShaderQuality() {
    ShaderGlobals::SetKeyword("QF_LOWQUALITY", Quality::Level() < 2);
}

Ref<VirtualCamera> CameraZoom::GetVirtualCamera() const {
    return mainCamera ? mainCamera->Get<VirtualCamera>() : nullptr;
}

void CameraZoom::OnCreate() {
    s_ActiveInstance = this;
    m_BlurSource = Get<BlurSource>();
    // An unset top-speed framing takes the normal one, so blending between the two changes
    // nothing.
    if (!ForwardFollowForMaxSpeed.IsSet())
        ForwardFollowForMaxSpeed = ForwardFollow;
    if (!BackwardFollowForMaxSpeed.IsSet())
        BackwardFollowForMaxSpeed = BackwardFollow;
    BeginZoneSnapWindow();
}

void CameraZoom::OnFirstFrame() {
    if (!mainCamera)
        return;
    mainCamera->keepsDepth = true;
    ApplyShaderQuality();
}

void CameraZoom::OnPhysicsStep() {
    // Only fixed steps count. In another physics mode the number stands still, and a window with
    // steps left stays open.
    if (m_ZoneSnapStepsLeft > 0 && Physics::Mode() == PhysicsMode::FixedStep)
        --m_ZoneSnapStepsLeft;
}

void CameraZoom::OnFrame() {
    if (!mainCamera || IsLockedByKillzone)
        return;
    // Read before the window advances, because that may clear the flag: the frame in which the
    // window closes must still jump. Advancing comes before the updates below, so overrides set by
    // the events' listeners already count in this frame.
    const bool snap = m_ZoneSnapPending;
    if (snap)
        AdvanceZoneSnapWindow();

    const float speed = targetRigidbody ? Length(targetRigidbody->Velocity()) : 0;
    userOffset.Update(BlockedOffsets(), snap);
    slopeLift.Update(*this, speed, snap);
    UpdateLens(speed, snap);
    UpdateSide(snap);
    if (!m_Side.IsTurning() && !m_CameraFollowOverrideSeq) // these two apply it themselves
        ApplyFraming();

    if (const Ref<VirtualCamera> camera = GetVirtualCamera(); camera && snap)
        camera->ForgetLastState();
}

void CameraZoom::OnBeforeCameraRenders(Camera& camera) {
    PublishView(camera);
}

void CameraZoom::PublishView(const Camera& camera) {
    const Mat4 view = camera.WorldToView();
    PropertyBlock& globals = ShaderGlobals::Properties();
    globals.Set("_CameraView", view);
    globals.Set("_CameraRight", view[0]);
    globals.Set("_CameraUp", view[1]);
}

void CameraZoom::ApplyUserOffsetInput(Vec2 input, float deltaTime) {
    if (mainCamera)
        userOffset.Request(userOffset.DeltaOfStick(input, deltaTime), m_Side.Value(), BlockedOffsets());
}

void CameraZoom::ApplyUserOffsetDrag(Vec2 pixels) {
    if (mainCamera)
        userOffset.Request(userOffset.DeltaOfDrag(pixels), m_Side.Value(), BlockedOffsets());
}

// Jumps.

void CameraZoom::SnapDirectionToTarget() {
    // The side jumps at once, by the overrides in force now. Detection follows immediately instead
    // of waiting for the next frame; it clears its flag, so OnFrame doesn't raise the event again.
    // While the window is open, OnFrame snaps again with whatever overrides the zones have set by
    // then.
    BeginZoneSnapWindow();
    UpdateSide(true);
    DetectZones();
}

void CameraZoom::WarpFollowTarget(const Vec3& displacement) {
    const Ref<VirtualCamera> camera = GetVirtualCamera();
    if (!camera || !camera->body || !camera->follow)
        return;
    // The follow object and the virtual camera must get the same displacement, or the two would
    // disagree about how far the target went.
    camera->follow->SetPosition(camera->follow->Position() + displacement);
    camera->TargetWasMoved(displacement);
}

void CameraZoom::SetCameraDirectionImmediately(CameraAngle cameraDirection) {
    SnapTo(cameraDirection == CameraAngle::Backward ? 1 : 0);
}

void CameraZoom::BeginZoneSnapWindow() {
    // Opening a window that is already open starts the count afresh and has the zones detected
    // once more.
    m_ZoneSnapStepsLeft = 2;
    m_ZoneSnapPending = m_ZoneSnapDetectPending = true;
}

void CameraZoom::AdvanceZoneSnapWindow() {
    // Comes before the check of the steps, so that listeners hear of the opening before the
    // closing, even if both fall in one frame.
    DetectZones();
    if (m_ZoneSnapStepsLeft > 0)
        return;
    // Raised while the window still counts as pending, so that a framing override changed by a
    // listener jumps instead of starting a blend.
    ZoneSnapWindowClosing.Raise();
    m_ZoneSnapPending = false;
}

void CameraZoom::DetectZones() {
    // Both flags are cleared before the listeners run. Detection thus happens once per opening,
    // and only the first one reports the scene's start.
    if (std::exchange(m_ZoneSnapDetectPending, false))
        ZoneSnapWindowOpened.Raise(std::exchange(m_SceneStartDetectionPending, false));
}

// The lens.

float CameraZoom::ComputeZoomForSpeed(float speed) const {
    return LensValue(InverseLerp(minimumSpeed, maximumSpeed, speed), MaxSpeedFOVMultiplier,
                     ComputeMaxSpeedInterpolation(speed));
}

float CameraZoom::ComputeMaxSpeedInterpolation(float speed) const {
    return InverseLerp(MaxSpeedStart, MaxSpeedEnd, speed);
}

float CameraZoom::LensValue(float zoom, float topSpeedMultiplier, float topSpeedBlend) const {
    // With maxZoom 60 and minZoom 20, a zoom of 0.25 gives 50; a top-speed multiplier of 1.2, half
    // blended in, makes that 55. The zoom isn't clamped, so an override outside 0..1 goes beyond
    // the two limits.
    return LerpUnclamped(maxZoom, minZoom, zoom) * Lerp(1, topSpeedMultiplier, topSpeedBlend);
}

void CameraZoom::UpdateLens(float speed, bool snap) {
    // The share of the remaining gap closed in this frame: 0.02 s at speed 5 closes a tenth of it.
    const float share = Clock::FrameTime() * interpolationSpeed;
    // ApplyFraming uses this blend too, so lens and framing approach their top-speed state
    // together.
    m_CurrentMaxSpeedInterpolation = Lerp(m_CurrentMaxSpeedInterpolation, ComputeMaxSpeedInterpolation(speed), share);
    const float target =
        LensValue(m_OverriddenZoom.value_or(InverseLerp(minimumSpeed, maximumSpeed, speed)),
                  MaxSpeedFOVMultiplier * m_OverriddenMaxSpeedInfluence.value_or(1), m_CurrentMaxSpeedInterpolation);

    // Generic because a virtual camera's lens and the plain camera have the same two fields. If
    // there is a virtual camera, only its lens is written.
    const auto approach = [&](auto& lens) {
        float& value = mainCamera->orthographic ? lens.orthographicSize : lens.fieldOfView;
        value = snap ? target : Lerp(value, target, share);
    };
    if (const Ref<VirtualCamera> camera = GetVirtualCamera())
        approach(camera->lens);
    else
        approach(*mainCamera);
}

// The side.

void CameraZoom::UpdateSide(bool snap) {
    if (!DirectionObject)
        return;
    const float direction = DirectionAngle();
    // The first call has no earlier direction and reports no change. The direction is stored even
    // when snapping or overridden, so that a change made then isn't taken for a new one later.
    const bool hasTurnedRound = std::exchange(m_LastDirectionAngle, direction).value_or(direction) != direction;
    const float wanted = m_OverriddenCameraAngle.value_or(direction);
    if (snap) {
        SnapTo(wanted);
        return;
    }
    // The player's orbit is dropped when the truck changes direction, but left alone while a zone
    // or the killzone lock blocks it.
    if (hasTurnedRound && !IsUserAngleBlocked())
        ResetUserOffsetFromInput();
    // Only a new goal starts a turn. Starting one in every frame would keep the easing at its slow
    // beginning.
    if (!m_Side.IsHeadingFor(wanted))
        TurnTo(wanted);
}

float CameraZoom::DirectionAngle() const {
    const float turned = Angle(DirectionObject->Forward(), k_Forward) / 180;
    // With a dead zone of 0.3, less than 54 degrees counts as forward, more than 126 as backward,
    // and between them the camera looks from the middle. At 0.5 the middle shrinks to exactly 90
    // degrees.
    return turned < CarDirectionDeadZone ? 0 : turned > 1 - CarDirectionDeadZone ? 1 : 0.5f;
}

// The aim is undamped for as long as the turn lasts.
void CameraZoom::TurnTo(float side) {
    const auto restoreDamping = [this] {
        if (const Ref<VirtualCamera> camera = GetVirtualCamera(); camera && camera->aim) {
            camera->aim->horizontalDamping = m_StoredHorizontalDamping;
            camera->aim->verticalDamping = m_StoredVerticalDamping;
        }
    };
    // Must come before the damping is stored below. It ends a turn still under way, whose callback
    // puts the real damping back; in the other order the zeros of that turn would be stored as the
    // values to restore.
    m_Side.TurnTo(
        side, CarDirectionDuration, CarDirectionRetargetBlendDuration, *this, [this] { ApplyFraming(); },
        restoreDamping);
    if (const Ref<VirtualCamera> camera = GetVirtualCamera(); camera && camera->aim) {
        m_StoredHorizontalDamping = std::exchange(camera->aim->horizontalDamping, 0);
        m_StoredVerticalDamping = std::exchange(camera->aim->verticalDamping, 0);
    }
}

void CameraZoom::SnapTo(float side) {
    m_Side.SnapTo(side);
    ApplyFraming();
}

// The framing.

void CameraZoom::SetOverriddenCameraFollow(const FollowParameters* forward, const FollowParameters* backward) {
    // Compares addresses, not contents, so setting the same framings again doesn't restart the
    // blend. Changed contents show at the next ApplyFraming, which reads through the pointers.
    if (forward == m_OverridenForwardFollow && backward == m_OverridenBackwardFollow)
        return;
    m_OverridenForwardFollow = forward;
    m_OverridenBackwardFollow = backward;

    if (m_CameraFollowOverrideSeq)
        m_CameraFollowOverrideSeq->Kill();
    // Stays at 1, which shows the new framing at once, if the window is open or the virtual camera
    // lacks a part that the blend starts from.
    m_FollowInterpolation = 1;
    const Ref<VirtualCamera> camera = GetVirtualCamera();
    if (!m_ZoneSnapPending && camera && camera->body && camera->aim) {
        // The blend starts from the offset before slope lift and pitch. ApplyFraming adds those
        // after blending, so starting from the body's present offset would count them twice.
        m_FollowParametersBeforeOverride = {camera->lens.roll, m_LastBaseFollowOffset.value_or(camera->body->offset),
                                            camera->aim->offset};
        m_FollowInterpolation = 0;
        m_CameraFollowOverrideSeq = Tween::Start(*this)
                                        .To(m_FollowInterpolation, 1.0f, LockingZoneChangeDuration, Ease::InOutSine)
                                        .OnUpdate([this] { ApplyFraming(); });
    }
    ApplyFraming();
}

void CameraZoom::ApplyFraming() {
    const Ref<VirtualCamera> camera = GetVirtualCamera();
    if (!camera || IsLockedByKillzone)
        return;
    FollowParameters forward, backward, framing;
    FollowParameters::Lerp(forward, ForwardFollow, ForwardFollowForMaxSpeed, m_CurrentMaxSpeedInterpolation);
    FollowParameters::Lerp(backward, BackwardFollow, BackwardFollowForMaxSpeed, m_CurrentMaxSpeedInterpolation);

    cameraLerp = NormalizedFacingAngle();
    // An override replaces its side's framing together with the top-speed blend. If only one side
    // is overridden, the other keeps its own.
    FollowParameters::Lerp(framing, m_OverridenForwardFollow ? *m_OverridenForwardFollow : forward,
                           m_OverridenBackwardFollow ? *m_OverridenBackwardFollow : backward, cameraLerp);
    // The framing is both an input and the result here, so Lerp has to cope with that.
    if (m_FollowInterpolation < 1)
        FollowParameters::Lerp(framing, m_FollowParametersBeforeOverride, framing, m_FollowInterpolation);
    // Kept before the lift and pitch are added, as the starting point for a later override blend.
    m_LastBaseFollowOffset = framing.FollowOffset;

    framing.FollowOffset.y = slopeLift.Lifted(framing.FollowOffset.y);
    framing.RaiseElevation(userOffset.AppliedPitch());
    SetToCamera(*camera, framing);
}

void CameraZoom::SetToCamera(VirtualCamera& camera, const FollowParameters& framing) const {
    if (IsLockedByKillzone)
        return;
    camera.follow = Follow;
    camera.lookAt = LookAt;
    // The targets are set in any case, but roll and offsets only if both body and aim exist, so a
    // framing is never half applied.
    if (!camera.body) {
        Log::Error("Follow body is not selected");
    } else if (!camera.aim) {
        Log::Error("Composer is not selected");
    } else {
        camera.lens.roll = framing.Dutch;
        camera.body->offset = framing.FollowOffset;
        camera.aim->offset = framing.TrackedObjectOffset;
    }
}

} // namespace game
