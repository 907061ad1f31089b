/*
 * Polls the mouse and the fingers each frame and turns them into driving input. OnFrame lays out
 * the clusters, gives each pointer to a stick or to the areas under it, and works out the combined
 * stick's pedals. The result stays in members until the bound vehicle's merge callback calls
 * ModifyInput, which blends it with what other devices have set. Enabling binds the vehicle and
 * follows the control profile; disabling undoes both and lets go of all controls. The list of
 * centre obstacles is static, so other code can register them without having an overlay.
 */
#include "game/screens/touch/TouchInputOverlay.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Rectangle.h"
#include "engine/core/Lists.h"
#include "engine/input/Input.h"
#include "engine/render/camera/Camera.h"
#include "game/foundation/GeneralMediator.h"
#include "game/foundation/settings/ControlProfile.h"
#include "game/foundation/settings/GameSetup.h"
#include "game/screens/touch/VirtualJoystick.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/camera/CameraZoom.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/input/VehicleInputHandler.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

DESCRIBE(TouchInputOverlay) {
    BASE(Component);
    FIELD(m_VehicleController);
    FIELD(m_GasArea);
    FIELD(m_BrakeArea);
    FIELD(m_LeftArea);
    FIELD(m_RightArea);
    FIELD(m_HornArea);
    FIELD(m_LightsArea);
    FIELD(m_LeftBottomAnchor);
    FIELD(m_RightBottomAnchor);
    FIELD(m_CenterClearance);
    FIELD(m_MaxCornerInset);
    FIELD(m_SteeringJoystick);
    FIELD(m_CombinedJoystick);
    FIELD(m_SteerButtonsRoot);
    FIELD(m_GasBrakeButtonsRoot);
    FIELD(m_CombinedFullLockAngle);
    FIELD(m_CombinedReverseAngle);
    FIELD(m_CombinedReverseAngleWhileReversing);
    FIELD(m_CombinedBrakeZone);
    FIELD(m_CombinedStandstillSpeed);
    OPERATION(Throttle);
    OPERATION(Brakes);
    OPERATION(Steering);
    OPERATION(Handbrake);
}

namespace {

Touch ReadPointer(int index) {
    static const Control& button = ControlLayout::Get("<Mouse>/leftButton");
    static const Control& position = ControlLayout::Get("<Mouse>/position");
    // Index 0 is the mouse, so finger slots are shifted by one.
    if (index > 0)
        return Fingers::Read(index - 1);
    const Ref<InputDevice> mouse = Input::Current(DeviceKind::Mouse);
    return mouse ? Touch{TouchInputOverlay::MousePointerId, mouse->IsPressed(button), mouse->Read(position)} : Touch();
}

void Show(Ref<Object> object, bool isShown) {
    if (object)
        object->SetActive(isShown);
}

} // namespace

void TouchInputOverlay::BindTo(Ref<VehicleController> vehicle) {
    // Leaves the former vehicle first, so that touch input never reaches two. Binding to null just
    // unbinds.
    Unbind();
    m_BoundVehicle = vehicle;
    if (vehicle)
        vehicle->input->inputMergeCallback.Subscribe(this, &TouchInputOverlay::ModifyInput);
}

void TouchInputOverlay::Unbind() {
    // The member is emptied as it is read, so a second call finds nothing to do.
    if (const Ref<VehicleController> vehicle = std::exchange(m_BoundVehicle, nullptr))
        vehicle->input->inputMergeCallback.UnsubscribeAllOf(this);
}

void TouchInputOverlay::ApplyControlProfile(int profile) {
    const bool hasStick = profile == int(Core::ControlProfile::StickAndButtons);
    const bool isCombined = profile == int(Core::ControlProfile::CombinedStick);
    // Any profile other than the two with a stick gets the steering buttons and the pedals.
    Show(m_SteerButtonsRoot, !hasStick && !isCombined);
    Show(m_GasBrakeButtonsRoot, !isCombined);
    if (m_SteeringJoystick)
        m_SteeringJoystick->GetObject().SetActive(hasStick);
    if (m_CombinedJoystick)
        m_CombinedJoystick->GetObject().SetActive(isCombined);
    // Measure compares only the canvas and the obstacles, and would not notice that other controls
    // are now shown. Forgetting the size forces a new layout.
    m_Layout.Forget();
}

void TouchInputOverlay::RegisterCenterObstacles(std::span<const Ref<Rectangle>> rects) {
    for (const Ref<Rectangle>& rect : rects)
        if (rect)
            AddOnce(s_CenterObstacles, rect);
}

void TouchInputOverlay::UnregisterCenterObstacles(std::span<const Ref<Rectangle>> rects) {
    for (const Ref<Rectangle>& rect : rects)
        std::erase(s_CenterObstacles, rect);
}

void TouchInputOverlay::OnEnable() {
    // A vehicle set in the scene goes before the player's active one.
    BindTo(m_VehicleController ? m_VehicleController : PlayerCar::ActiveVehicle());
    const Core::GameSetupData* setup = Core::GameSetup::Setup();
    ApplyControlProfile(setup ? setup->ControlProfile : int(Core::ControlProfile::StickAndButtons));
    GeneralMediator::ControlProfileChanged.Subscribe(this, &TouchInputOverlay::ApplyControlProfile);
    // A finger still down from whatever was on the screen before must be lifted once before it can
    // honk or switch the lights.
    for (int index = 0; index < k_PointerCount; ++index)
        m_StalePointers[index] = ReadPointer(index).isPressed;
    UpdateAnchorScales();
}

void TouchInputOverlay::OnDisable() {
    GeneralMediator::ControlProfileChanged.UnsubscribeAllOf(this);
    Unbind();
    // Nothing polls while the overlay is disabled, so a press or a captured stick would otherwise
    // last until it is enabled again.
    m_Pressed.reset();
    for (const Ref<VirtualJoystick>& stick : Joysticks())
        if (stick)
            stick->Release();
}

void TouchInputOverlay::OnFrame() {
    // Layout precedes polling, so pointers are tested against the places the controls have in this
    // frame. The combined stick comes after polling because it needs the fresh capture and value.
    UpdateAnchorScales();
    PollPointers();
    ShowPressed();
    UpdateCombinedStick();
}

void TouchInputOverlay::UpdateAnchorScales() {
    // Measure has to be the last condition: it takes the new state over, and a change seen without
    // laying out would be lost.
    if (!GetObject().FindInParents<Canvas>() || !m_Layout.Measure(s_CenterObstacles, m_CenterClearance))
        return;
    if (m_LeftBottomAnchor)
        m_Layout.LayoutSide(*m_LeftBottomAnchor, 1, m_MaxCornerInset);
    if (m_RightBottomAnchor)
        m_Layout.LayoutSide(*m_RightBottomAnchor, -1, m_MaxCornerInset);
}

void TouchInputOverlay::PollPointers() {
    // Presses are rebuilt from nothing every frame, so lifting a finger needs no handling of its
    // own.
    m_Pressed.reset();
    for (const Ref<VirtualJoystick>& stick : Joysticks())
        if (stick)
            stick->BeginFrame();
    for (int index = 0; index < k_PointerCount; ++index)
        if (const Touch pointer = ReadPointer(index); pointer.isPressed)
            HandlePointer(pointer, !m_StalePointers[index]);
        else
            m_StalePointers[index] = false;
    for (const Ref<VirtualJoystick>& stick : Joysticks())
        if (stick)
            stick->EndFrame();
}

void TouchInputOverlay::HandlePointer(const Touch& pointer, bool allowsOneShot) {
    // Both sticks are asked to drag before either may capture. Otherwise a finger that already
    // moves the second stick could be captured by the first on its way. A pointer that a stick
    // takes presses no area.
    for (const auto take : {&VirtualJoystick::Drag, &VirtualJoystick::TryCapture})
        for (const Ref<VirtualJoystick>& stick : Joysticks())
            if (stick && (*stick.*take)(pointer.id, pointer.position))
                return;
    const auto areas = Areas();
    // Horn and Lights must stay the last two areas: stopping at Horn leaves just the pedals and
    // the steering buttons to a stale pointer. There is no early exit, so one finger can press two
    // overlapping areas.
    for (int area = 0; area < (allowsOneShot ? AreaCount : Horn); ++area)
        if (areas[area] && areas[area]->GetObject().IsActive() && areas[area]->ContainsScreenPoint(pointer.position))
            m_Pressed[area] = true;
}

void TouchInputOverlay::ShowPressed() {
    // Compares with what was shown before and stores the new state in one go. The child lookups
    // below run only when something changed.
    if (std::exchange(m_ShownPressed, m_Pressed) == m_Pressed)
        return;
    const auto areas = Areas();
    for (int area = 0; area < AreaCount; ++area)
        if (areas[area])
            Show(areas[area]->GetObject().FindChild("Pedal/Pressed"), m_Pressed[area]);
}

void TouchInputOverlay::UpdateCombinedStick() {
    // Starts from neutral, so nothing of the last drag remains once the stick is released.
    m_Combined = {};
    if (!m_CombinedJoystick || !m_CombinedJoystick->IsCaptured())
        return;
    const Vec2 stick = m_CombinedJoystick->Value();
    CombinedStick::Truck truck;
    if (const Ref<VehicleController> vehicle = Vehicle()) {
        // Without a vehicle, speed and gear stay 0. Without a camera there is no heading error,
        // and beyond its brake zone the stick then gives throttle without steering.
        truck = {vehicle->SpeedSigned(), vehicle->powertrain->transmission.Gear()};
        if (const Ref<Camera> camera = CameraZoom::MainCameraForEffects())
            truck.headingError = CombinedStick::TryGetHeadingError(vehicle->GetObject(), camera->GetObject(), stick);
    }
    const CombinedStick rule{.fullLockAngle = m_CombinedFullLockAngle,
                             .reverseAngle = m_CombinedReverseAngle,
                             .reverseAngleWhileReversing = m_CombinedReverseAngleWhileReversing,
                             .brakeZone = m_CombinedBrakeZone,
                             .standstillSpeed = m_CombinedStandstillSpeed};
    m_Combined = rule.ControlsFor(stick, truck);
}

DrivingControls TouchInputOverlay::Controls() const {
    // While held, the combined stick replaces the buttons entirely instead of being added to them.
    if (m_CombinedJoystick && m_CombinedJoystick->IsCaptured())
        return m_Combined;
    const bool steersByStick = m_SteeringJoystick && m_SteeringJoystick->IsCaptured();
    // The handbrake stays 0 here, as only the combined stick can pull it. Right alone steers 1,
    // Left alone -1, and both together cancel out to 0.
    return {.throttle = float(m_Pressed[Gas]),
            .brakes = float(m_Pressed[Brake]),
            .steering = steersByStick ? m_SteeringJoystick->Horizontal() : float(m_Pressed[Right] - m_Pressed[Left])};
}

void TouchInputOverlay::ModifyInput() {
    // Needs no null check, as the callback is subscribed only while a vehicle is bound.
    VehicleInputHandler& input = *m_BoundVehicle->input;
    const DrivingControls touch = Controls();
    // The stronger input wins on each pedal: 0.4 from a pad and 1 from a finger give 1, while an
    // untouched pedal leaves the pad's 0.4.
    input.SetThrottle(std::max(input.Throttle(), touch.throttle));
    input.SetBrakes(std::max(input.Brakes(), touch.brakes));
    input.SetHandbrake(std::max(input.Handbrake(), touch.handbrake));
    // Steering has a sign, so sizes are compared: -0.3 from a pad gives way to 0.8 from a finger,
    // but not to 0.2. On a tie the other device keeps its value.
    if (std::abs(touch.steering) > std::abs(input.Steering()))
        input.SetSteering(touch.steering);
    // Only ever set to true, so an idle overlay does not silence a horn sounded by another device.
    if (m_Pressed[Horn])
        input.SetHorn(true);
    // Fires once per press. The exchange yields the old state and stores the new one, which the
    // right side then reads: up to down sends the signal, and holding on sends nothing more.
    if (!std::exchange(m_WasLightsPressed, m_Pressed[Lights]) && m_WasLightsPressed)
        input.SetLowBeamLights(true);
}

std::array<Ref<Rectangle>, TouchInputOverlay::AreaCount> TouchInputOverlay::Areas() const {
    // The order must match the Area enum, whose values index this array and m_Pressed.
    return {m_GasArea, m_BrakeArea, m_LeftArea, m_RightArea, m_HornArea, m_LightsArea};
}

} // namespace game
