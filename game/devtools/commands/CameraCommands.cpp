// The console's commands for filming.
#include "engine/console/Console.h"
#include "engine/core/Unicode.h"
#include "engine/input/KeyLetters.h"
#include "engine/render/camera/Camera.h"
#include "game/devtools/cameras/DebugCamera.h"

namespace game {

namespace {

using Mode = DebugCameraSlots::Mode;

// The console's font has no others than these.
std::string LetterOn(char key) {
    // Asks which letter the key carries, so that the help can name the key as the player sees it.
    // If that is not a Latin letter, the key's own character is returned instead: 'Y' then reads
    // as Y.
    const char32_t letter = KeyLetters::On(key);
    return IsLatinLetter(letter) ? ToUtf8({&letter, 1}) : std::string{key};
}

// A macro and not a constant, because Camera.Free joins it to the literals of its description at
// compile time. The same text also goes through Format in SwitchTo, so it must hold no braces
// other than a placeholder for the target's name.
#define FREE_CAMERA_CONTROLS                                                                                           \
    "(gamepad: left stick move, right stick orbit/pitch, RB/LB up/down, RT/LT zoom in/out, L3 fast; car drives on "    \
    "keyboard)"

// What is on is told with the target's name in its place.
void SwitchTo(Mode mode, std::string_view whatIsOn) {
    // May be null. Free goes on without a target and tells an empty name, while the other modes
    // stop with a warning.
    const Ref<Object> target = DebugCamera::TargetFor(mode);
    // The order matters: Detach does the actual switch from inside its condition, so it must come
    // after the checks that can refuse. The last branch is reached only when the switch has
    // worked. The mode's printed name completes the command's name, as in Camera.RawFollow.
    if (DebugCamera::CurrentMode() == mode)
        Log::Info("[CHEAT] Camera.{}: already active. Use Camera.Normal to return to the normal camera.", mode);
    else if (mode != Mode::Free && !target)
        Log::Warning("[CHEAT] Camera.{}: no follow target available.", mode);
    else if (!DebugCamera::Detach(mode))
        Log::Warning("[CHEAT] Camera.{}: no camera available.", mode);
    else
        Log::Info("[CHEAT] Camera.{}: ON {}", mode, Format(whatIsOn, target ? target->Name() : ""));
}

} // namespace

CONSOLE_COMMAND("Camera.Normal", "", "Returns to the normal, virtual camera") {
    // Restore is called only when a debug mode is on, so a second Camera.Normal changes nothing.
    if (DebugCamera::CurrentMode() == Mode::Normal)
        Log::Info("[CHEAT] Camera.Normal: already using the normal camera.");
    else
        DebugCamera::Restore();
}

CONSOLE_COMMAND("Camera.Free", "",
                "Switches to a free camera detached from the car and from the virtual camera " FREE_CAMERA_CONTROLS
                "; return with Camera.Normal") {
    SwitchTo(Mode::Free, FREE_CAMERA_CONTROLS);
}

CONSOLE_COMMAND("Camera.RawFollow", "",
                "Switches to a raw follow camera: keeps the current position/angle relative to the car and rigidly "
                "follows it (no zoom, no damping; Y/H FOV); return with Camera.Normal") {
    // SwitchTo fills the placeholder with the name of the target, which it has made sure of by
    // then.
    SwitchTo(Mode::RawFollow, "(following '{}' with fixed offset)");
}

CONSOLE_COMMAND("Camera.CarFollow", "",
                "Switches to a camera rigidly attached to the car: keeps the current position and rotates together "
                "with the car (mirror-cam style; Y/H FOV); return with Camera.Normal") {
    SwitchTo(Mode::CarFollow, "(rigidly attached to '{}')");
}

CONSOLE_COMMAND("Camera.Speed", "MULTIPLIER",
                "Sets the free camera move/rotate speed multiplier (default 1.0; +/- keys change it 4x per press)") {
    // Only the sign is checked here. SetSpeedMultiplier clamps the value and logs the result, so
    // 1000 ends up, and is reported, as 256.
    if (line.Number(0) > 0)
        DebugCameraSlots::SetSpeedMultiplier(line.Number(0));
    else
        Log::Warning("[CHEAT] Camera.Speed: multiplier must be greater than 0.");
}

CONSOLE_COMMAND(
    "Camera.NearClip", "DISTANCE",
    "Sets the camera near clip plane distance (works in every camera mode; Camera.Save stores it in the slot)") {
    // Written as a negated comparison so that NaN, which compares false with everything, is turned
    // away too.
    if (!(line.Number(0) > 0))
        return Log::Warning("[CHEAT] Camera.NearClip: distance must be greater than 0.");
    if (!DebugCamera::MainCamera())
        return Log::Warning("[CHEAT] Camera.NearClip: no camera available.");
    // Set on the main camera itself and not through a controller, which is why it works in every
    // mode, Normal included. Camera.Save later reads the same field.
    DebugCamera::MainCamera()->nearClip = line.Number(0);
    Log::Info("[CHEAT] Camera.NearClip: {0}", line.Number(0));
}

CONSOLE_COMMAND("Camera.Save", "SLOT",
                "Saves the current camera mode/position/rotation/FOV to slot 1-12; F1-F12 restores a slot (including "
                "its mode) at any time") {
    const int slot = line.Integer(0);
    // Read once, so that the target and the stored mode belong together. Normal can be saved like
    // any other mode.
    const Mode mode = DebugCamera::CurrentMode();
    // The range is checked before anything is written, since the slot number becomes part of the
    // file's name. A null target is no obstacle: Save then stores the world pose alone and leaves
    // HasOffset and HasLocal false. There is no branch for a failed Save, because Save logs its
    // own warning.
    if (slot < 1 || slot > DebugCameraSlots::SlotCount)
        Log::Warning("[CHEAT] Camera.Save: slot must be in range 1..{0}.", DebugCameraSlots::SlotCount);
    else if (!DebugCamera::MainCamera())
        Log::Warning("[CHEAT] Camera.Save: no camera available.");
    else if (DebugCameraSlots::Save(slot, *DebugCamera::MainCamera(), DebugCamera::TargetFor(mode), mode))
        Log::Info("[CHEAT] Camera.Save: slot {0} saved as {1} (restore with F{0}).", slot, mode);
}

CONSOLE_COMMAND("Camera.Help", "", "Explains the debug camera commands and shortcuts") {
    // The three placeholders are filled in order: the folder, then the key for narrower, then the
    // key for wider. Y comes before H because HandleFovInput subtracts for Y and adds for H. A
    // change of keys, steps or slot count elsewhere has to be repeated in this text by hand.
    Log::Info("[CHEAT] Debug camera:\n"
              "Commands:\n"
              " - Camera.Free: switches to a free camera detached from the car and the virtual camera\n"
              " - Camera.RawFollow: switches to a camera rigidly following the car with the current position/angle/FOV "
              "(no zoom, no damping); great after framing a shot with Camera.Free\n"
              " - Camera.CarFollow: like Camera.RawFollow but also rotates together with the car (mirror-cam style, "
              "camera bolted to the car)\n"
              " - Camera.Normal: returns to the normal, virtual camera\n"
              " - Camera.Save X: saves the current camera state (mode - including Normal, position, rotation, FOV, "
              "near clip, offset from the car) to slot X (1-12); files live in {}\n"
              " - Camera.Speed X: sets the free camera move/rotate speed multiplier to X (default 1.0)\n"
              " - Camera.NearClip X: sets the camera near clip plane distance to X (any mode; stored in slots by "
              "Camera.Save)\n"
              " - Camera.Help: this help\n"
              "Shortcuts (ignored when the console window is open):\n"
              " - F1-F12: restore slot 1-12 in any mode, switching the camera mode to the one saved in the slot (a "
              "Normal slot returns to the normal camera)\n"
              " - {} / {}: FOV narrower / wider (Camera.RawFollow and Camera.CarFollow only)\n"
              "Camera.Free only (camera on gamepad, car drives on keyboard; gamepad driving bindings are muted, UI "
              "shows gamepad prompts):\n"
              " - Left stick: move horizontally (relative to the view direction)\n"
              " - Right stick X: orbit around the point the camera looks at (on the plane at the car's height)\n"
              " - Right stick Y: pitch up / down\n"
              " - RB / LB: up / down\n"
              " - RT / LT: zoom in / out (FOV narrower / wider)\n"
              " - L3 (left stick press): fast movement\n"
              " - + / -: move speed multiplier times / divided by 4 per press",
              DebugCameraSlots::Folder(), LetterOn('Y'), LetterOn('H'));
}

} // namespace game
