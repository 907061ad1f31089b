/*
 * Turns a steering and a pedal value into virtual touches on the controls that the touch overlay
 * shows. Work chooses a control for each thumb anew on every call, so it follows a change of
 * layout by itself. Put does the touching, and lifts the finger when there is no control for it;
 * that is how the thumbs and the horn are let go.
 */
#include "game/devtools/drivers/Thumbs.h"

#include "engine/canvas/Placement.h"
#include "engine/input/VirtualPlayer.h"
#include "engine/render/camera/Camera.h"
#include "engine/scene/World.h"
#include "game/screens/touch/TouchInputOverlay.h"
#include "game/truck/camera/CameraZoom.h"
#include "game/vehicle/Vehicle.h"

namespace game {

namespace {

constexpr int k_HornFinger = 6, k_LeftThumb = 8, k_RightThumb = 9;
constexpr float k_DeadZone = 0.1f, k_BrakeZone = 0.3f, k_FullLockAngle = 45; // as the controls have them
constexpr float k_ButtonThreshold = 0.15f;                                   // a button is all or nothing

// On that control, so far from its middle in shares of its half size; off the screen without one.
void Put(int thumb, Ref<Object> control, Vec2 share = {}) {
    if (control) {
        const Placement place = Placement::Of(*control);
        // Shares from -1 to 1 become 0 to 1 across the control: 0 is its middle, and 0.5 lies at
        // three quarters of its width. The point is then turned into screen coordinates.
        VirtualPlayer::Touch(thumb, Transform(place.ToScreen(), place.area.At(0.5f + share / 2.0f)));
    } else if (VirtualPlayer::IsTouching(thumb)) {
        VirtualPlayer::Lift(thumb);
    }
}

// Just inside the rim at the most.
Vec2 Deflected(Vec2 value) {
    // Stretches the length so that a small value already clears the dead zone: 0.5 becomes 0.1 +
    // 0.5 * 0.89 = 0.545.
    return Normalized(value) * Lerp(k_DeadZone, 0.99f, Length(value));
}

Vec2 CombinedValue(float steering, float pedal) {
    // The combined stick is pushed towards where the car should head, as seen by the camera. Full
    // steering turns the car's own direction by 45 degrees; the camera's view is flattened so that
    // its tilt doesn't count.
    const Vec3 heading = AngleAxis(steering * k_FullLockAngle, k_Up) * Vehicle::PlayerCar()->GetObject().Forward();
    const Object& camera = CameraZoom::MainCameraForEffects()->GetObject();
    const Vec3 ahead = Normalized(ProjectOnPlane(camera.Forward(), k_Up));
    const Vec2 direction = Normalized(Vec2(Dot(heading, camera.Right()), Dot(heading, ahead)));
    // The length carries the pedal. Throttle runs from 0.31 to 1; braking shrinks the length from
    // 0.3 at no pedal to 0 at full brake, so -0.5 gives 0.15.
    return direction * (pedal > 0 ? Lerp(k_BrakeZone + 0.01f, 1, pedal) : k_BrakeZone * (1 + pedal));
}

} // namespace

void Thumbs::Work(float steering, float pedal) {
    const Ref<TouchInputOverlay> overlay = World::FindFirst<TouchInputOverlay>();
    const bool isWorking = overlay && (steering != 0 || pedal != 0);
    const auto shown = [&](std::string_view path) {
        const Ref<Object> control = isWorking ? overlay->GetObject().FindChild(path) : nullptr;
        return control && control->IsActive() ? control : nullptr;
    };
    const auto button = [&](float value, std::string_view below, std::string_view above) {
        // A value of 0.1 presses nothing, while 0.2 presses the button fully.
        return std::abs(value) > k_ButtonThreshold ? shown(value < 0 ? below : above) : nullptr;
    };
    Put(k_RightThumb, button(pedal, "Right/Pedals/Brake", "Right/Pedals/Gas"));
    // The first stick shown wins, and the buttons come last. The left thumb goes through Put in
    // each case, so it never stays on a control that has vanished.
    if (const Ref<Object> stick = shown("Left/SteeringStick"))
        Put(k_LeftThumb, stick, Deflected({steering, 0}));
    else if (const Ref<Object> combined = shown("Left/CombinedStick"))
        Put(k_LeftThumb, combined, Deflected(CombinedValue(steering, pedal)));
    else
        Put(k_LeftThumb, button(steering, "Left/Steering/SteerLeft", "Left/Steering/SteerRight"));
}

void Thumbs::Honk(bool isPressed) {
    const Ref<TouchInputOverlay> overlay = isPressed ? World::FindFirst<TouchInputOverlay>() : nullptr;
    Put(k_HornFinger, overlay ? overlay->GetObject().FindChild("Left/Horn") : nullptr);
}

} // namespace game
