// The actions of everything but driving, one map for each input context: `InputController::MenuInput().Accept`.
#pragma once

#include "engine/input/ActionSet.h"
#include "game/foundation/MapAccessor.h"

// clang-format off
#define PACKING_ACTIONS(X) \
    X(ListUp) X(ListDown) X(Submit) X(TogglePhysics) X(Back) X(SceneRotation) X(SceneRotationReset) X(Navigate) \
    X(Navigate3D) X(Rotate3D) X(LeaveView) X(PointerClick) X(PointerPos) X(Rotate3DLoopX) X(Rotate3DLoopY) \
    X(DropPackage) X(Abort)
// Each list takes a macro X and applies it once to each action name, so an action is added or
// removed in one place. A list's lines need their closing backslash, except the last, or the list
// ends early.
#define DRIVING_ACTIONS(X) \
    X(DebugPackageView) X(RestartCar) X(Pause) X(UIInteractions) X(OpenMap) X(CameraOffset) X(CameraOffsetReset) \
    X(CameraOffsetDelta)
#define MENU_ACTIONS(X) \
    X(BackToGame) X(SelectSouth) X(SelectNorth) X(SelectEast) X(SelectWest) X(Accept) X(NextCategory) \
    X(PreviousCategory) X(SpecialAction) X(RightSelectNorth) X(RightSelectSouth) X(RightSelectWest) \
    X(RightSelectEast) X(ZoomIn) X(ZoomOut) X(AxisHorizontal) X(AxisVertical) X(CloseMap)
#define DIALOGUE_ACTIONS(X) \
    X(AgreeInDialog) X(AgreeInDialogHeld) X(AnyOtherInput)
// A name may stand in several lists, as Accept does here and in the menu's, since each list goes
// to its own accessor.
#define GARAGE_ACTIONS(X) \
    X(BackToGame) X(Accept) X(SelectNorth) X(SelectSouth) X(SelectWest) X(SelectEast) X(CameraLookAround)
#define POPUP_ACTIONS(X) \
    X(BackToGame) X(SelectSouth) X(SelectNorth) X(SelectEast) X(SelectWest) X(Accept) X(ChooseEast) X(ChooseNorth) \
    X(ChooseWest) X(NextCategory) X(PreviousCategory)
#define BRIGHTNESS_SETUP_ACTIONS(X) \
    X(Decrease) X(Increase) X(Accept) X(ResetToDefault)
// clang-format on

namespace game {

class InputActionsWrapper : public ActionSet {
public:
    // The types of the members below carry these names with Actions appended: PackingInput goes
    // with PackingInputActions.
    MAP_ACCESSOR(PackingInput, PACKING_ACTIONS);
    MAP_ACCESSOR(DrivingInput, DRIVING_ACTIONS);
    MAP_ACCESSOR(MenuInput, MENU_ACTIONS);
    MAP_ACCESSOR(DialogueInput, DIALOGUE_ACTIONS);
    MAP_ACCESSOR(GarageInput, GARAGE_ACTIONS);
    MAP_ACCESSOR(PopupInput, POPUP_ACTIONS);
    MAP_ACCESSOR(BrightnessSetupInput, BRIGHTNESS_SETUP_ACTIONS);

    InputActionsWrapper() : ActionSet("MainInputActions") {}

    // The base is constructed before these members, so Map can be called in their initialisers.
    // InputController's table of contexts uses the same seven strings to switch the maps, so a
    // renamed map has to change in both places.
    PackingInputActions PackingInput{Map("PackingInput")};
    DrivingInputActions DrivingInput{Map("DrivingInput")};
    MenuInputActions MenuInput{Map("MenuInput")};
    DialogueInputActions DialogueInput{Map("DialogueInput")};
    GarageInputActions GarageInput{Map("GarageInput")};
    PopupInputActions PopupInput{Map("PopupInput")};
    BrightnessSetupInputActions BrightnessSetupInput{Map("BrightnessSetupInput")};
};

} // namespace game
