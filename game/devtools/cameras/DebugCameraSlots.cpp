/*
 * Keeps camera places in one JSON file per slot and holds the lens and speed controls that the
 * camera controllers share. Save writes the world pose along with the offsets from a target, so
 * that a loaded slot can serve a camera that stands alone or one that follows. A failed file write
 * or slot read is logged and told through the return value. ApplyLens and ApplyFovDelta both reach
 * the lens through LensOf, so they handle perspective and orthographic cameras alike.
 */
#include "game/devtools/cameras/DebugCameraSlots.h"

#include "engine/console/ConsoleWindow.h"
#include "engine/input/Input.h"
#include "engine/platform/Folders.h"
#include "engine/render/camera/Camera.h"

namespace game {

DESCRIBE(DebugCameraSlots::Slot) {
    FIELD(SavedMode);
    FIELD(Position);
    FIELD(Rotation);
    FIELD(Offset);
    FIELD(HasOffset);
    FIELD(LocalOffset);
    FIELD(LocalRotation);
    FIELD(HasLocal);
    FIELD(Fov);
    FIELD(NearClip);
}

namespace {

constexpr float k_FovSpeed = 30; // degrees a second
constexpr float k_SpeedMultiplierStep = 4, k_MostSpeedMultiplier = 256;
constexpr std::array k_SlotKeys{"f1", "f2", "f3", "f4", "f5", "f6", "f7", "f8", "f9", "f10", "f11", "f12"};

Path PersistentSlotPath(int slot) {
    return DebugCameraSlots::Folder() / Format("slot_{0}.json", slot);
}

// One member a line.
std::string Indented(const std::string& record) {
    const Json json = Json::Parse(record);
    std::vector<std::string> lines;
    for (const Json& member : json.Members())
        lines.push_back(Format("    \"{}\": {}", member.Key(), member.Dump()));
    return "{\n" + Join(lines, ",\n") + "\n}\n";
}

float& LensOf(Camera& camera) {
    return camera.orthographic ? camera.orthographicSize : camera.fieldOfView;
}

} // namespace

Path DebugCameraSlots::Folder() {
    return Folders::SavedData() / "DebugCameraSlots";
}

bool DebugCameraSlots::Save(int slot, const Camera& camera, Ref<Object> target, Mode mode) try {
    Slot saved{mode, camera.GetObject().Position(), camera.GetObject().Rotation()};
    if (target) {
        // World axes here, the target's space below. A camera at (0, 5, -10) and a target at (0,
        // 1, 0) give an Offset of (0, 4, -10), however the target is turned.
        saved.Offset = saved.Position - target->Position();
        saved.LocalOffset = target->PointToLocal(saved.Position);
        saved.LocalRotation = Inverse(target->Rotation()) * saved.Rotation;
        saved.HasOffset = saved.HasLocal = true;
    }
    saved.Fov = camera.orthographic ? camera.orthographicSize : camera.fieldOfView;
    saved.NearClip = camera.nearClip;
    WriteFile(PersistentSlotPath(slot), Indented(WriteRecord(saved)));
    return true;
} catch (const std::system_error& error) {
    Log::Warning("[CHEAT] Camera.Save: failed to write slot {0}: {1}", slot, error.what());
    return false;
}

std::optional<DebugCameraSlots::Slot> DebugCameraSlots::Load(int slot) try {
    return ReadRecord<Slot>(ReadFileIfPresent(PersistentSlotPath(slot)).value_or(""));
} catch (const std::exception& error) {
    Log::Warning("[CHEAT] Camera: failed to read slot {0}: {1}", slot, error.what());
    return std::nullopt;
}

int DebugCameraSlots::PollRestoreKey() {
    const auto key = std::ranges::find_if(k_SlotKeys, Input::KeyWentDown);
    // The index counts from zero and slots from one: F3 is at index 2 and gives 3. Reaching the
    // end means that no key went down, so 0 is free to say that.
    return key == k_SlotKeys.end() ? 0 : int(key - k_SlotKeys.begin()) + 1;
}

bool DebugCameraSlots::IsInputBlocked() {
    return ConsoleWindow::IsVisible();
}

void DebugCameraSlots::ApplyLens(Camera& camera, const Slot& slot) {
    // Zero, the default of both fields, leaves the camera's own value in place.
    if (slot.Fov > 0)
        LensOf(camera) = slot.Fov;
    if (slot.NearClip > 0)
        camera.nearClip = slot.NearClip;
}

void DebugCameraSlots::HandleFovInput(Camera& camera, float dt) {
    // The key states subtract to -1, 0 or 1: H widens, Y narrows, and both together do nothing.
    if (!IsInputBlocked())
        ApplyFovDelta(camera, float(Input::IsKeyDown("h") - Input::IsKeyDown("y")), dt);
}

void DebugCameraSlots::ApplyFovDelta(Camera& camera, float delta, float dt) {
    const float change = delta * k_FovSpeed * dt;
    // The clamp runs only while there is input, so a lens set outside the range stays until then.
    // With delta 1 and dt 0.5 the change is 15: 60 degrees become 75, and an orthographic size of
    // 10 becomes 17.5.
    if (delta != 0)
        LensOf(camera) =
            camera.orthographic ? Clamp(LensOf(camera) + change / 2, 1, 200) : Clamp(LensOf(camera) + change, 5, 120);
}

void DebugCameraSlots::HandleSpeedMultiplierInput() {
    const bool faster = Input::KeyWentDown("numpadPlus") || Input::KeyWentDown("equals");
    const bool slower = Input::KeyWentDown("numpadMinus") || Input::KeyWentDown("minus");
    if (faster != slower)
        SetSpeedMultiplier(SpeedMultiplier * (faster ? k_SpeedMultiplierStep : 1 / k_SpeedMultiplierStep));
}

void DebugCameraSlots::SetSpeedMultiplier(float value) {
    // 256 is four steps of 4 up from 1, so stepping from 1 lands exactly on both limits.
    SpeedMultiplier = Clamp(value, 1 / k_MostSpeedMultiplier, k_MostSpeedMultiplier);
    Log::Info("[CHEAT] Camera speed multiplier: {0}", float(SpeedMultiplier));
}

} // namespace game
