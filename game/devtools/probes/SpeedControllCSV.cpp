/*
 * Builds a table in memory, one row per interval, from a routine that the first frame starts. The
 * S key or StopRecording ends it, after which CanSaveData is true; SaveToCSV then writes the
 * gathered text to a file. Without a target no routine starts.
 */
#include "game/devtools/probes/SpeedControllCSV.h"

#include "engine/input/Input.h"
#include "engine/physics/RigidBody.h"
#include "engine/platform/Folders.h"

namespace game {

DESCRIBE(SpeedControllCSV) {
    BASE(Component);
    FIELD(targetRigidbody);
    FIELD(recordInterval);
    OPERATION(StopRecording);
    OPERATION(CanSaveData);
    OPERATION(SaveToCSV);
}

void SpeedControllCSV::OnFirstFrame() {
    if (!targetRigidbody)
        return Log::Error("Target Rigidbody is not assigned!");
    m_Table = "Time;Speed;Distance\n";
    StartRoutine(Record(targetRigidbody->Position()));
    Log::Info("Started recording data");
}

void SpeedControllCSV::OnFrame() {
    if (Input::KeyWentDown("s"))
        StopRecording();
}

Routine SpeedControllCSV::Record(Vec3 start) {
    // The time column adds up nominal intervals, so it doesn't show how late a frame resumed the
    // routine.
    for (float elapsed = 0; isRecording; elapsed += recordInterval) {
        // The distance is straight from the starting point, so a body that drives back to it gets
        // 0 again.
        const float speed = Length(targetRigidbody->Velocity()),
                    distance = Distance(start, targetRigidbody->Position());
        // Semicolons part the columns, which leaves the comma free as the decimal sign: 0.1, 12.5
        // and 3 become "0,1;12,500;3,000".
        m_Table += ReplaceAll(Format("{0:F1};{1:F3};{2:F3}\n", elapsed, speed, distance), ".", ",");
        Log::Info("Recording: Time = {0}, Speed = {1}, Distance = {2}", elapsed, speed, distance);
        co_await Seconds{recordInterval};
    }
}

void SpeedControllCSV::StopRecording() {
    isRecording = false;
    Log::Info("Recording manually stopped: Data collected");
}

void SpeedControllCSV::SaveToCSV() const {
    const Path file = Folders::SavedData() / "SpeedData.csv";
    WriteFile(file, m_Table);
    Log::Info("Data saved to: {}", file);
}

} // namespace game
