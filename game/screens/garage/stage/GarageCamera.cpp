/*
 * Moves the garage camera between views and tilts it with the look-around input. SnapToFocus turns
 * and shifts the rig, while distance, field of view and near clip change on the camera itself.
 * Looking around turns a separate pivot, so both tweens can run at once without overwriting each
 * other.
 */
#include "game/screens/garage/stage/GarageCamera.h"

#include "engine/animation/Tween.h"
#include "engine/render/camera/Camera.h"
#include "game/input/InputController.h"
#include "game/screens/garage/stage/BaseGarageViewSetup.h"

namespace game {

DESCRIBE(GarageCamera) {
    BASE(Component);
    FIELD(m_CameraReference);
    FIELD(m_LookaroundPivot);
    FIELD(m_SnapToFocusDuration);
    OPERATION(CameraDistance);
}

namespace {
constexpr float k_LookAroundSeconds = 0.1f;
}

void GarageCamera::OnFirstFrame() {
    // Letting go counts too, or the view would keep the stick's last small tilt.
    InputAction& lookAround = InputController::GarageInput().CameraLookAround;
    lookAround.performed.Subscribe(this, &GarageCamera::OnLookAround);
    lookAround.canceled.Subscribe(this, &GarageCamera::OnLookAround);
}

void GarageCamera::OnDestroy() {
    // The input actions may be gone before this component, and then there is nothing to
    // unsubscribe from.
    if (!InputController::InputActions())
        return;
    InputAction& lookAround = InputController::GarageInput().CameraLookAround;
    lookAround.performed.Unsubscribe(this, &GarageCamera::OnLookAround);
    lookAround.canceled.Unsubscribe(this, &GarageCamera::OnLookAround);
}

void GarageCamera::OnLookAround(InputAction& action) {
    // Sideways input turns about y and vertical input about x. With a strength of (10, 5), an
    // input of (1, 0.5) gives a turn of (10, 2.5) and so the angles (2.5, -10, 0).
    const Vec2 turn = action.Vector() * LookAroundStrength;
    if (m_LookAround)
        m_LookAround->Kill();
    m_LookAround = Tween::Start(*this, TweenClock::Unscaled)
                       .To<Quat>([this] { return m_LookaroundPivot->LocalRotation(); },
                                 [this](Quat rotation) { m_LookaroundPivot->SetLocalRotation(rotation); },
                                 FromEuler(turn.y, -turn.x, 0), k_LookAroundSeconds);
}

void GarageCamera::SnapToFocus(const BaseGarageViewSetup& setup) {
    // This takes effect at once, but a tilt already held keeps its angle until the next input
    // event.
    LookAroundStrength = setup.LookAroundStrength;
    if (m_SnapSequence)
        m_SnapSequence->Kill();
    // A reference to this component's own object, so the lambdas can still use it after the call
    // returns.
    Object& rig = GetObject();
    const float seconds = m_SnapToFocusDuration;
    Tween& snap = Tween::Start(*this, TweenClock::Unscaled);
    // The parts all start at 0 and last equally long, so the view arrives as a whole. The rotation
    // is in world space, whereas the position is local.
    snap.At(0).To<Quat>([&rig] { return rig.Rotation(); }, [&rig](Quat it) { rig.SetRotation(it); },
                        FromEuler(setup.CameraRotation), seconds);
    snap.At(0).To<Vec3>([&rig] { return rig.LocalPosition(); }, [&rig](Vec3 it) { rig.SetLocalPosition(it); },
                        setup.CameraOffset, seconds);
    snap.At(0).To<float>([this] { return CameraDistance(); }, [this](float it) { SetCameraDistance(it); },
                         setup.CameraDistance, seconds);
    snap.At(0).To(m_CameraReference->fieldOfView, setup.FOV, seconds);
    snap.At(0).To(m_CameraReference->nearClip, setup.ClippingNear, seconds);
    m_SnapSequence = snap;
}

float GarageCamera::CameraDistance() const {
    // The camera sits behind its parent on the z axis, so a distance of 6 is stored as z = -6 and
    // the sign is turned back here.
    return -m_CameraReference->GetObject().LocalPosition().z;
}

void GarageCamera::SetCameraDistance(float distance) {
    // x and y are set to zero as well, so any sideways shift of the camera is lost; offsets belong
    // on the rig.
    m_CameraReference->GetObject().SetLocalPosition({0, 0, -distance});
}

} // namespace game
