/*
 * Condenses the live input actions into one InputFrame for each call of TakeFrame. Callbacks on
 * the actions gather presses in m_EdgeBits between calls, and TakeFrame adds the buttons still
 * held and the axes of the frame's map. A frame has only one map, and the first press since the
 * last frame decides it before the enabled maps do. Each call empties the gathered presses, so a
 * second caller would take them from the first.
 */
#include "game/session/replay/input/InputSampler.h"

#include "game/cargo/packing/PackingViewManager.h"
#include "game/cargo/packing/screen/PackingGestures.h"
#include "game/input/InputController.h"
#include "game/session/replay/input/ReplayedAction.h"
#include "game/vehicle/input/VehicleInputActions.h"

namespace game::Autoplay {

namespace {

using enum InputMapId;

// The order is the priority: Gameplay comes last, so a screen's map wins if both are enabled.
InputMapId DetectActiveInputMap() {
    for (const InputMapId id : {Packing, Garage, Menu, Dialogue, Popup, Gameplay})
        if (const ActionMap* map = ReplayedAction::MapOf(id); map && map->IsEnabled())
            return id;
    return None;
}

void ReadDriving(InputFrame& frame) {
    if (const Ref<VehicleInputActions> vehicle = InputController::VehicleInput()) {
        const auto& controls = vehicle->VehicleControls;
        // One signed number holds both pedals: throttle 1 and brakes 0.25 give 0.75.
        frame.Drive = controls.Throttle.Value() - controls.Brakes.Value();
        frame.Steering = controls.Steering.Value();
    }
}

void ReadPacking(InputFrame& frame) {
    const auto& packing = InputController::PackingInput();
    frame.SceneRotation = packing.SceneRotation.Vector() + PackingViewManager::TakeTouchRotationForRecording();
    frame.Navigate = packing.Navigate.Vector();
    const Vec2 swipe = PackingGestures::ConsumePendingTouchSwipe();
    // A touch swipe replaces the stick's value, while touch rotation above is added to it.
    frame.Navigate3D = Vec3(swipe != Vec2(0) ? swipe : packing.Navigate3D.Vector(), 0);
    // The two loop actions are stored as whole steps, (1, 0, 0) and (0, 1, 0), and go before the
    // stick.
    frame.Rotate3D = packing.Rotate3DLoopX.WasPerformedThisFrame()   ? Vec3(1, 0, 0)
                     : packing.Rotate3DLoopY.WasPerformedThisFrame() ? Vec3(0, 1, 0)
                                                                     : Vec3(packing.Rotate3D.Vector(), 0);
}

void ReadMenu(InputFrame& frame) {
    const auto& menu = InputController::MenuInput();
    frame.MenuNav = {menu.AxisHorizontal.Value(), menu.AxisVertical.Value()};
    // With the axes at rest, the four buttons give -1, 0 or 1; opposite ones held together cancel
    // out.
    if (frame.MenuNav == Vec2(0))
        frame.MenuNav = {menu.SelectEast.IsPressed() - menu.SelectWest.IsPressed(),
                         menu.SelectNorth.IsPressed() - menu.SelectSouth.IsPressed()};
}

} // namespace

InputSampler::InputSampler() {
    for (const ReplayedAction& replayed : ReplayedAction::All()) {
        InputAction* action = replayed.Find();
        // An action without a bit has no place in Buttons; its value, if recorded, is read by the
        // functions above.
        if (!action || !replayed.bit)
            continue;
        const Button button = m_Buttons.emplace_back(Button{action, replayed.map, uint16_t(1 << *replayed.bit)});
        // The button is captured as a copy, since m_Buttons may move its elements while it grows.
        action->performed.Subscribe(this, [this, button](InputAction&) {
            if (m_EdgeMap == None)
                m_EdgeMap = button.map;
            // Presses in another map are dropped, because their bits would be read as actions of
            // this one.
            if (m_EdgeMap == button.map)
                m_EdgeBits |= button.mask;
        });
    }
}

InputFrame InputSampler::TakeFrame() {
    const InputMapId edgeMap = std::exchange(m_EdgeMap, None);
    InputFrame frame{.Map = edgeMap != None ? edgeMap : DetectActiveInputMap(),
                     .Device = InputDeviceId(InputController::LastDetectedDevice()),
                     .Buttons = std::exchange(m_EdgeBits, 0)};
    // Adds what is held to what was pressed, so a button pressed and let go between two frames
    // still appears once.
    for (const Button& button : m_Buttons)
        if (button.map == frame.Map && button.action && button.action->IsPressed())
            frame.Buttons |= button.mask;
    // The button bits are kept, while the axes stay at zero.
    if (!InputController::InputActions())
        return frame;
    if (frame.Map == Gameplay)
        ReadDriving(frame);
    else if (frame.Map == Packing)
        ReadPacking(frame);
    else if (frame.Map == Garage)
        frame.CameraLookAround = InputController::GarageInput().CameraLookAround.Vector();
    else if (frame.Map == Menu)
        ReadMenu(frame);
    return frame;
}

} // namespace game::Autoplay
