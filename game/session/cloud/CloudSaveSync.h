// Keeps the two save slots and their copy in the cloud in step. Writers only ask for an upload; a little later the
// sync reads the cloud, decides for each slot which side is further, and takes the cloud's or commits its own. It also
// counts the play time, and is the way to swap what the store holds under the running game.
#pragma once

#include "game/session/cloud/SaveSnapshot.h"

namespace game {

class CloudSaveSync {
    DESCRIBED(CloudSaveSync)

    // Of unscaled time.
    static constexpr float UploadDelaySeconds = 2, RetryDelaySeconds = 30;
    static constexpr float StartupWaitWithLocalProgressSeconds = 3, StartupWaitWithoutLocalProgressSeconds = 8;

    // An event whose listeners can't keep each other from being told. Each ends with its component.
    class GuardedEvent {
    public:
        template <std::derived_from<Component> T, class F>
        void Subscribe(T* listener, F function) {
            m_Event.Subscribe(listener, [listener, handler = Delegate<void()>(listener, function)] {
                listener->Guarded("OnCloudSaveApplied", handler);
            });
        }
        void UnsubscribeAllOf(const Component* listener) { m_Event.UnsubscribeAllOf(listener); }

    private:
        friend CloudSaveSync;
        Event<> m_Event;
    };

    // After a cloud or imported save has come into the active slot, and after a change of slot.
    static inline PerRun<GuardedEvent, CloudSaveSync> OnCloudSaveApplied;

    // For writers of the save. These flush the store.
    static void RequestUpload();
    // A new game, which wins over the cloud until it is there; but not on a machine that had no save yet.
    static void OnLocalProgressCleared(bool hadProgress);
    static void SwitchSlot(SaveSlotType slot);
    static bool ImportLocal(const SaveSnapshot& snapshot); // only outside gameplay

    // For the title, which waits a little for the cloud, and applies what was found during gameplay.
    static bool IsInitialSyncPending();
    static float GetStartupWaitSeconds();
    static void ApplyPendingCloudSave();

    static bool IsGameplayActive();
    static bool HasProgress(const SaveSnapshot& snapshot, SaveSlotType slot);
    static bool HasLocalProgress(); // in any slot
    static bool IsIdle() { return !s_State.uploadPending && !s_State.uploadInProgress; }
    static bool IsUploading() { return s_State.uploadInProgress; }

    // For the game services.
    static void StartInitialCloudRead();
    static void Tick();
    static void FlushNow();

    static void ResetStatics() { RunStatic::ResetAllOf<CloudSaveSync>(); }

private:
    enum class Resolution { Nothing, UploadLocal, ApplyCloud };
    using Bytes = std::optional<std::string>; // none: the read failed

    static void ScheduleUpload();
    static void SetUploadDue(float seconds);
    static void Upload();
    static void OnInitialCloudRead(const Bytes& data);
    static void Reconcile(std::string_view data, bool uploadImmediately);
    static Resolution Decide(const SaveSnapshot& cloud, const SaveSnapshot& local, SaveSlotType slot);
    static void ApplyCloud(const SaveSnapshot& cloud, SaveSlotType slot, std::string_view reason);
    static void ApplyFirstPass(const SaveSnapshot& cloud);
    static void TakeSharedState(const SaveSnapshot& cloud);
    static void CommitUpload();

    static void EnsureTimestamps();
    static void StoreSharedState();
    static void FlushPlaytime();
    static void ReloadRuntimeFromPrefs(std::string_view logMessage);

    struct State {
        bool uploadPending = false;
        bool uploadInProgress = false; // a read or a commit
        bool initialReadDone = false;
        double uploadDueTime = 0;
        double playtimeAccumulator = 0;           // seconds that aren't in the store yet
        std::optional<SaveSnapshot> pendingCloud; // waits for the title
    };
    static PerRun<State, CloudSaveSync> s_State;
};

} // namespace game
