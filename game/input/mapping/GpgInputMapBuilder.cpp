/*
 * Builds the key map for the platform from one table of contexts, groups and actions. Build walks
 * the table and uses each context twice: its groups are appended to the one flat map, and the
 * context itself is kept under the InputType it serves, or as the tutorial's when it serves none.
 * Small helpers give each entry its identifier and say whether its key may be changed.
 */
#include "game/input/mapping/GpgInputMapBuilder.h"

#include "game/input/mapping/GpgInputId.h"

namespace game {

namespace {

using enum GpgInputId;
using enum InputMapping::MouseAction;

// As the platform numbers its keys.
// clang-format off
enum Keycode {
    // The letters follow the alphabet from A at 29, so one not listed is found by counting: F
    // would be 34, between E and G.
    A = 29, D = 32, E = 33, G = 35, H = 36, I = 37, L = 40, O = 43, P = 44, Q = 45, R = 46, S = 47, T = 48, W = 51,
    X = 52, Z = 54, Tab = 61, Space = 62, Enter = 66, Minus = 69, Equals = 70, PageUp = 92, PageDown = 93,
    Escape = 111,
};
// clang-format on

struct GroupDef {
    GpgInputId Id;
    std::string Label;
    std::vector<InputMapping::Action> Actions;
};

// Build files a context under Serves, so of two definitions with the same type only the later
// would stay in Contexts, while the map kept the groups of both.
struct ContextDef {
    InputType Serves; // none: the tutorial's
    GpgInputId Id;
    std::string Label;
    std::vector<GroupDef> Groups;
};

InputMapping::Identifier Identify(GpgInputId id) {
    // The version goes into every identifier beside the number, so a new InputMapVersion changes
    // the identity of the map and all its parts at once.
    return {std::string(GpgInputMapBuilder::InputMapVersion), int64_t(id)};
}

// The last value marks the action as remappable; Reserved differs from this in that flag alone.
InputMapping::Action Key(GpgInputId id, std::string label, Keycode key) {
    return {std::move(label), {.keycodes = {key}}, Identify(id), true};
}

// Its uses in the table are all Escape, which Build also puts in the map's own reserved list.
InputMapping::Action Reserved(GpgInputId id, std::string label, Keycode key) {
    return {std::move(label), {.keycodes = {key}}, Identify(id), false};
}

// Fills mouseActions in place of keycodes, and the action can't be remapped.
InputMapping::Action Mouse(GpgInputId id, std::string label, InputMapping::MouseAction action) {
    return {std::move(label), {.mouseActions = {action}}, Identify(id), false};
}

// The keys are written out here and not read from the game's bindings, so a change there has to be
// repeated here. Within a context each key appears once, across its groups too, while contexts
// share keys freely: Enter is Interact when driving and Confirm in the menu. A key and a mouse
// button for the same purpose are two actions with their own numbers, as with the two called
// Continue in the dialogue.
std::vector<ContextDef> Definitions() {
    // clang-format off
    return {
        {InputType::Gameplay, ContextGameplay, "Driving", {
            {GroupDriving, "Driving", {
                Key(Throttle, "Accelerate", W),
                Key(Brakes, "Brake / Reverse", S),
                Key(SteerLeft, "Steer left", A),
                Key(SteerRight, "Steer right", D),
                Key(Handbrake, "Handbrake", Space),
            }},
            {GroupSkills, "Skills and equipment", {
                Key(Skill1, "Skill 1", I),
                Key(Skill2, "Skill 2", O),
                Key(Skill3, "Skill 3", P),
                Key(Horn, "Horn", H),
                Key(Lights, "Lights", L),
                Key(Trailer, "Attach / detach trailer", T),
            }},
            {GroupSystem, "System", {
                Reserved(Pause, "Pause", Escape),
                Key(OpenMap, "Map", Tab),
                Key(Interact, "Interact", Enter),
            }},
        }},
        {InputType::Packing, ContextPacking, "Packing", {
            {GroupPackingNavigation, "Navigation", {
                Key(PackingUp, "Up", W),
                Key(PackingDown, "Down", S),
                Key(PackingLeft, "Left", A),
                Key(PackingRight, "Right", D),
                Key(PackingConfirm, "Confirm", Space),
                Mouse(PackingSelect, "Select", LeftClick),
                Key(PackingLeaveView, "Leave packing view", Enter),
                Reserved(PackingBack, "Back", Escape),
            }},
            {GroupPackage, "Package handling", {
                Key(PackingRotateX, "Rotate package (X)", Q),
                Key(PackingRotateY, "Rotate package (Y)", E),
                Key(PackingDrop, "Drop package", Z),
                Key(PackingAbort, "Cancel", X),
                Key(PackingTogglePhysics, "Toggle physics", G),
            }},
            {GroupPackingCamera, "Camera", {
                Mouse(PackingRotateView, "Rotate view", RightDrag),
                Key(PackingResetView, "Reset view", R),
            }},
        }},
        {InputType::Menu, ContextMenu, "Menu", {
            {GroupMenuNavigation, "Navigation", {
                Key(MenuUp, "Up", W),
                Key(MenuDown, "Down", S),
                Key(MenuLeft, "Left", A),
                Key(MenuRight, "Right", D),
                Key(MenuConfirm, "Confirm", Enter),
                Reserved(MenuBack, "Back", Escape),
                Key(MenuNextTab, "Next tab", E),
                Key(MenuPreviousTab, "Previous tab", Q),
                Key(MenuScrollUp, "Scroll text up", PageUp),
                Key(MenuScrollDown, "Scroll text down", PageDown),
            }},
            {GroupMap, "Map and missions", {
                Key(MenuZoomIn, "Zoom in", Equals),
                Key(MenuZoomOut, "Zoom out", Minus),
                Key(MenuCloseMap, "Close map", Tab),
                Key(MenuRestartMission, "Restart mission", R),
            }},
        }},
        {InputType::Dialogue, ContextDialogue, "Dialogue", {
            {GroupDialogue, "Dialogue", {
                Key(DialogueContinue, "Continue", Space),
                Mouse(DialogueContinueMouse, "Continue", LeftClick),
            }},
        }},
        {InputType::Garage, ContextGarage, "Garage", {
            {GroupGarage, "Navigation", {
                Key(GarageUp, "Up", W),
                Key(GarageDown, "Down", S),
                Key(GarageLeft, "Left", A),
                Key(GarageRight, "Right", D),
                Key(GarageConfirm, "Confirm", Enter),
                Reserved(GarageBack, "Back", Escape),
            }},
        }},
        {InputType::Popup, ContextPopup, "Popup", {
            {GroupPopup, "Navigation", {
                Key(PopupUp, "Up", W),
                Key(PopupDown, "Down", S),
                Key(PopupLeft, "Left", A),
                Key(PopupRight, "Right", D),
                Key(PopupConfirm, "Confirm", Enter),
                Reserved(PopupCancel, "Cancel", Escape),
                Key(PopupThirdOption, "Alternative option", Tab),
                Key(PopupNextTab, "Next tab", E),
                Key(PopupPreviousTab, "Previous tab", Q),
            }},
        }},
        {InputType::BrightnessSetup, ContextBrightness, "Brightness setup", {
            {GroupBrightness, "Brightness", {
                Key(BrightnessDarker, "Darker", A),
                Key(BrightnessBrighter, "Brighter", D),
                Key(BrightnessConfirm, "Confirm", Enter),
                Key(BrightnessReset, "Reset to default", R),
            }},
        }},
        {InputType::None, ContextTutorial, "Tutorial", {
            {GroupTutorial, "Tutorial", {
                Key(TutorialContinue, "Continue", Enter),
                Mouse(TutorialContinueMouse, "Continue", LeftClick),
            }},
        }},
    };
    // clang-format on
}

} // namespace

GpgInputMapBuilder::Result GpgInputMapBuilder::Build() {
    Result result;
    result.Map = {.identifier = Identify(MapDunmoray), .isRemappable = true, .reserved = {{.keycodes = {Escape}}}};
    // None never becomes a key of Contexts, because the conditional below evaluates only the side
    // it chooses. Looking up None there finds nothing.
    for (const ContextDef& definition : Definitions()) {
        InputMapping::Context context{definition.Label, Identify(definition.Id)};
        for (const GroupDef& group : definition.Groups)
            context.groups.push_back({group.Label, group.Actions, Identify(group.Id), true});
        // The map holds the groups of all contexts in table order, the tutorial's included: three
        // for driving, three for packing, two for the menu and one for each of the other five,
        // thirteen in all.
        std::ranges::copy(context.groups, std::back_inserter(result.Map.groups));
        (definition.Serves == InputType::None ? result.TutorialContext : result.Contexts[definition.Serves]) = context;
    }
    return result;
}

} // namespace game
