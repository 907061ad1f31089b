// What the platform knows the game's contexts, groups and actions by. It keeps a player's keys under these numbers.
#pragma once

#include <cstdint>

namespace game {

// clang-format off
enum class GpgInputId : int64_t {
    // Contexts, groups and actions share one range without overlap. Changing a number would part a
    // player's saved key from its action.
    MapDunmoray = 0,
    // A context's groups start at 90 plus ten times its number: 1 gives 100, 6 gives 150.
    ContextGameplay = 1,
    // An action is its group's number times ten plus a digit: Handbrake is 100 * 10 + 4.
    GroupDriving = 100, Throttle = 1000, Brakes = 1001, SteerLeft = 1002, SteerRight = 1003, Handbrake = 1004,
    GroupSkills = 101, Skill1 = 1010, Skill2 = 1011, Skill3 = 1012, Horn = 1013, Lights = 1014, Trailer = 1015,
    GroupSystem = 102, Pause = 1020, OpenMap = 1022, Interact = 1021,
    ContextPacking = 2,
    GroupPackingNavigation = 110, PackingUp = 1100, PackingDown = 1101, PackingLeft = 1102, PackingRight = 1103,
        PackingConfirm = 1104, PackingSelect = 1107, PackingLeaveView = 1106, PackingBack = 1105,
    GroupPackage = 111, PackingRotateX = 1110, PackingRotateY = 1111, PackingDrop = 1112, PackingAbort = 1113,
        PackingTogglePhysics = 1114,
    GroupPackingCamera = 112, PackingRotateView = 1120, PackingResetView = 1121,
    ContextMenu = 3,
    // All ten digits of this group are taken, 1200 to 1209. The next number, 1210, already belongs
    // to MenuRestartMission.
    GroupMenuNavigation = 120, MenuUp = 1200, MenuDown = 1201, MenuLeft = 1202, MenuRight = 1203,
        MenuConfirm = 1204, MenuBack = 1205, MenuNextTab = 1206, MenuPreviousTab = 1207, MenuScrollUp = 1208,
        MenuScrollDown = 1209,
    GroupMap = 121, MenuZoomIn = 1211, MenuZoomOut = 1212, MenuCloseMap = 1213, MenuRestartMission = 1210,
    ContextDialogue = 4,
    GroupDialogue = 130, DialogueContinue = 1300, DialogueContinueMouse = 1301,
    ContextGarage = 5,
    GroupGarage = 140, GarageUp = 1400, GarageDown = 1401, GarageLeft = 1402, GarageRight = 1403,
        GarageConfirm = 1404, GarageBack = 1405,
    ContextPopup = 6,
    GroupPopup = 150, PopupUp = 1500, PopupDown = 1501, PopupLeft = 1502, PopupRight = 1503, PopupConfirm = 1504,
        PopupCancel = 1505, PopupThirdOption = 1506, PopupNextTab = 1507, PopupPreviousTab = 1508,
    ContextBrightness = 7,
    GroupBrightness = 160, BrightnessDarker = 1600, BrightnessBrighter = 1601, BrightnessConfirm = 1602,
        BrightnessReset = 1603,
    // Contexts 1 to 7 have the same values as their InputType, but this one has no InputType to
    // match.
    ContextTutorial = 8,
    GroupTutorial = 170, TutorialContinue = 1700, TutorialContinueMouse = 1701,
};
// clang-format on

} // namespace game
