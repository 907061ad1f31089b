/*
 * Stores the target's speed on the first frame, then starts a routine that appends another at each
 * interval until StopRecording clears the flag. Without a target it logs an error and disables
 * itself.
 */
#include "game/devtools/probes/SpeedControlGraph.h"

#include "engine/physics/RigidBody.h"

namespace game {

DESCRIBE(SpeedControlGraph) {
    BASE(Component);
    FIELD(targetRigidbody);
    FIELD(recordInterval);
    STATE(speedRecords);
    STATE(elapsedTime);
    OPERATION(StopRecording);
}

void SpeedControlGraph::OnFirstFrame() {
    if (!targetRigidbody) {
        Log::Error("Nie przypisano Rigidbody docelowego!");
        return SetEnabled(false);
    }
    speedRecords = {Length(targetRigidbody->Velocity())};
    StartRoutine(Record());
}

Routine SpeedControlGraph::Record() {
    while (isRecording) {
        speedRecords.push_back(Length(targetRigidbody->Velocity()));
        // Adds the nominal interval, not the time that the clock measured.
        elapsedTime += recordInterval;
        co_await Seconds{recordInterval};
    }
}

void SpeedControlGraph::StopRecording() {
    // The routine sees the flag after its current wait and ends without another sample.
    isRecording = false;
    Log::Info("Nagrywanie zatrzymane.");
}

} // namespace game
