// Reconciles the save with its copy in the cloud. Not built yet: there is no cloud, so nothing is ever pending.
#pragma once

#include "game/foundation/saving/SaveSlot.h"

namespace game {

class CloudSaveSync {
public:
    static bool IsInitialSyncPending() { return false; }
    static float GetStartupWaitSeconds() { return 0; }
    static void ApplyPendingCloudSave() {}
    static void RequestUpload() {}
    static void OnLocalProgressCleared() {}
    static void SwitchSlot(SaveSlotType slot) {}
};

} // namespace game
