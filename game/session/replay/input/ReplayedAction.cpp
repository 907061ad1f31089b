/*
 * Ties the recorded actions to controls of the replay device, and finds the live action behind a
 * table row. The table is constant, while the lookups ask InputController afresh on each call and
 * keep no pointer, so they follow the scene's current actions. ReplayInputInjector walks the
 * table, calls Find on each row and binds what it gets to the row's control, passing over rows
 * that give null.
 */
#include "game/session/replay/input/ReplayedAction.h"

#include "game/input/InputController.h"
#include "game/vehicle/input/VehicleInputActions.h"

namespace game::Autoplay {

namespace {

using enum InputMapId;

// Within one map the bits run from 0 without gaps or repeats, so a new button needs a bit that is
// free in its own map. Rows without a bit are the axes, and the four Menu selections. Control
// names may recur across maps: "accept" serves Garage, Menu and Popup, and their actions are then
// bound to one and the same control.
constexpr ReplayedAction k_Actions[] = {
    {Gameplay, "LowBeamLights", "lights", 0},
    {Gameplay, "Horn", "horn", 1},
    {Gameplay, "PrimarySkill", "skill1", 2},
    {Gameplay, "SecondarySkill", "skill2", 3},
    {Gameplay, "TertiarySkill", "skill3", 4},
    {Gameplay, "UIInteractions", "interact", 5},
    {Gameplay, "Pause", "pause", 6},
    {Gameplay, "RestartCar", "restartCar", 7},
    {Gameplay, "Steering", "steering"},
    {Gameplay, "Throttle", "throttle"},
    {Gameplay, "Brakes", "brakes"},
    {Packing, "Submit", "submit", 0},
    {Packing, "Back", "back", 1},
    {Packing, "LeaveView", "leaveView", 2},
    {Packing, "SceneRotationReset", "rotReset", 3},
    {Packing, "TogglePhysics", "togglePhysics", 4},
    {Packing, "ListUp", "listUp", 5},
    {Packing, "ListDown", "listDown", 6},
    {Packing, "PointerClick", "pointerClick", 7},
    {Packing, "SceneRotation", "sceneRotation"},
    {Packing, "Navigate", "navigate"},
    {Packing, "Navigate3D", "navigate3D"},
    {Packing, "Rotate3D", "rotate3D"},
    {Garage, "Accept", "accept", 0},
    {Garage, "BackToGame", "back", 1},
    {Garage, "SelectNorth", "north", 2},
    {Garage, "SelectSouth", "south", 3},
    {Garage, "SelectEast", "east", 4},
    {Garage, "SelectWest", "west", 5},
    {Garage, "CameraLookAround", "cameraLookAround"},
    {Menu, "Accept", "accept", 0},
    {Menu, "BackToGame", "back", 1},
    {Menu, "NextCategory", "nextCat", 2},
    {Menu, "PreviousCategory", "prevCat", 3},
    {Menu, "SpecialAction", "specialAction", 4},
    {Menu, "ZoomIn", "zoomIn", 5},
    {Menu, "ZoomOut", "zoomOut", 6},
    {Menu, "CloseMap", "closeMap", 7},
    {Menu, "AxisHorizontal", "menuAxisX"},
    {Menu, "AxisVertical", "menuAxisY"},
    {Menu, "SelectNorth", "north"},
    {Menu, "SelectSouth", "south"},
    {Menu, "SelectEast", "east"},
    {Menu, "SelectWest", "west"},
    {Dialogue, "AgreeInDialog", "agree", 0},
    {Dialogue, "AgreeInDialogHeld", "agreeHeld", 1},
    {Dialogue, "AnyOtherInput", "anyOther", 2},
    {Popup, "Accept", "accept", 0},
    {Popup, "BackToGame", "back", 1},
    {Popup, "SelectNorth", "north", 2},
    {Popup, "SelectSouth", "south", 3},
    {Popup, "SelectEast", "east", 4},
    {Popup, "SelectWest", "west", 5},
    {Popup, "ChooseEast", "chooseEast", 6},
    {Popup, "ChooseNorth", "chooseNorth", 7},
    {Popup, "NextCategory", "nextCat", 8},
    {Popup, "PreviousCategory", "prevCat", 9},
};

} // namespace

// The span views static storage, so it may be kept for as long as the program runs.
std::span<const ReplayedAction> ReplayedAction::All() {
    return k_Actions;
}

// The array is indexed by the number of the map id, so its order has to follow InputMapId, and an
// id added there needs an entry here. Entry 0 is null: that id has no map, and Find then answers
// null too.
ActionMap* ReplayedAction::MapOf(InputMapId map) {
    const Ref<InputActionsWrapper> actions = InputController::InputActions();
    if (!actions)
        return nullptr;
    ActionMap* const maps[] = {nullptr,
                               &actions->DrivingInput.Get(),
                               &actions->PackingInput.Get(),
                               &actions->GarageInput.Get(),
                               &actions->MenuInput.Get(),
                               &actions->DialogueInput.Get(),
                               &actions->PopupInput.Get()};
    return maps[int(map)];
}

// The row's own map is searched first, and the vehicle's action set only when that map exists but
// lacks the name. Without the own map the answer is null, even if the vehicle would know the
// action.
InputAction* ReplayedAction::Find() const {
    const ActionMap* own = MapOf(map);
    InputAction* found = own ? own->Find(action) : nullptr;
    const Ref<VehicleInputActions> vehicle = InputController::VehicleInput();
    return own && !found && vehicle ? vehicle->FindAction(action) : found;
}

} // namespace game::Autoplay
