/*
 * Merges the local save with the one in the cloud, slot by slot, and sends the result back. Local
 * changes schedule a delayed upload, which first reads the cloud; Reconcile then merges what the
 * slots share, lets Decide pick a side for each slot, and applies or uploads accordingly. A cloud
 * save that wins during play waits in pendingCloud until the main menu. The state is shared by all
 * of this: uploadPending says that something wants sending, and uploadInProgress keeps a second
 * read or write from starting meanwhile. Prefs must be up to date before a snapshot is captured.
 */
#include "game/session/cloud/CloudSaveSync.h"

#include "engine/platform/Folders.h"
#include "engine/platform/Prefs.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/progression/achievements/AchievementManager.h"
#include "game/session/QuorinSceneManager.h"
#include "game/session/StoryMode.h"
#include "game/session/cloud/PlayGamesManager.h"
#include "game/session/cloud/StoryPeakSave.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/loadout/PlayerDataLoader.h"
#include "game/truck/parts/CarPartsDatabase.h"
#include "game/ui/tutorials/TutorialManager.h"

namespace game {

DESCRIBE(CloudSaveSync) {
    OPERATION(IsInitialSyncPending);
    OPERATION(IsIdle);
}

PerRun<CloudSaveSync::State, CloudSaveSync> CloudSaveSync::s_State;

namespace {

constexpr std::array k_Slots{SaveSlotType::FirstPass, SaveSlotType::Explore};

std::string TimestampKey(SaveSlotType slot) {
    return SaveSlot::Key(slot, SaveKeyNames::SaveTimestamp);
}

std::string AuthoritativeKey(SaveSlotType slot) {
    return SaveSlot::Key(slot, SaveKeyNames::LocalAuthoritative);
}

void Stamp(SaveSlotType slot, int64_t ticks) {
    Prefs::SetString(TimestampKey(slot), Format("{}", ticks));
}

// Later than the last time, whatever has become of the clock. The odd ticks keep apart two machines that go on from the
// same save with their clocks behind it.
void StampNow(SaveSlotType slot) {
    // With a last time of 1000 and a clock at 900, the result is 1000 + 1 + 900 = 1901, provided a
    // second has more than 900 ticks. A clock that is ahead of the last time is taken as it is.
    const int64_t now = Clock::UtcTicks(), last = SaveSnapshot::ReadStoredTimestampTicks(slot);
    const auto next = uint64_t(last) + 1 + uint64_t(now % Clock::k_TicksPerSecond); // an absurd last time may wrap
    Stamp(slot, now > last ? now : int64_t(next));
}

// What a player would not want to lose for a rest of a save.
bool IsWhole(const SaveSnapshot& save, SaveSlotType slot) {
    // A progression without a readable summary doesn't count as damage here; the player's
    // configuration still has to pass its own test.
    const auto summary = ProgressionLogic::TryReadProgressSummary(save.GetValue(slot, SaveKeyNames::ProgressionLogic));
    return (!summary || summary->isWhole) && PlayerDataLoader::IsWhole(save.GetValue(slot, SaveKeyNames::PlayerConfig));
}

// It is about to be written over.
bool KeepDamagedCloudSave(std::string_view data) try {
    // The name comes from the content's hash, so meeting the same damaged save again makes no
    // further copy.
    const Path copy = Folders::SavedData() / Format("cloud-{}.damaged", std::hash<std::string_view>()(data));
    if (!std::filesystem::exists(copy))
        ReplaceFileSafely(copy, data);
    Log::Warning("[CloudSave] The cloud save is damaged; it is kept as {}", copy);
    return true;
} catch (const std::exception& error) {
    Log::Warning("[CloudSave] The damaged cloud save can't be kept, and stays as it is: {}", error.what());
    return false;
}

double ParsePlaytime(std::string_view text) {
    // Text that is no number, an infinity or a NaN becomes 0; otherwise it would spoil each later
    // sum and maximum.
    const double seconds = ParseNumber(text).value_or(0);
    return std::isfinite(seconds) ? seconds : 0;
}

double Playtime(const SaveSnapshot& snapshot) {
    return ParsePlaytime(snapshot.GetValue(SaveKeyNames::PlaytimeSeconds));
}

double StoredPlaytime() {
    return ParsePlaytime(Prefs::GetString(SaveKeyNames::PlaytimeSeconds));
}

void StorePlaytime(double seconds) {
    Prefs::SetString(SaveKeyNames::PlaytimeSeconds, Format("{0:R}", seconds));
}

// What slots are compared by, the most important first.
std::tuple<size_t, size_t, int64_t> Rank(const SaveSnapshot& snapshot, SaveSlotType slot, int64_t savedAt) {
    // Tuples compare from the left: 12 missions with 3 collectibles beat 11 with 9, however old
    // the save. The time decides only when both counts are equal. A missing summary counts as zero
    // of each.
    const auto summary =
        ProgressionLogic::TryReadProgressSummary(snapshot.GetValue(slot, SaveKeyNames::ProgressionLogic))
            .value_or(ProgressionLogic::ProgressSummary{});
    return {summary.completedMissions.size(), summary.foundCollectibles.size(), savedAt};
}

} // namespace

void CloudSaveSync::RequestUpload() {
    // The new time lets this slot win over a cloud save with equal progress. The flush comes last
    // to include the time and the shared state that ScheduleUpload stores.
    StampNow(SaveSlot::Active());
    ScheduleUpload();
    SaveSlot::SavePrefs();
}

void CloudSaveSync::OnLocalProgressCleared(bool hadProgress) {
    s_State.pendingCloud.reset();
    // The mark makes Decide choose the local side regardless of progress. Without it the cloud's
    // fuller save would outrank the new, empty one and undo the clearing.
    if (hadProgress)
        Prefs::SetInt(AuthoritativeKey(SaveSlot::Active()), 1);
    RequestUpload();
}

void CloudSaveSync::SwitchSlot(SaveSlotType slot) {
    if (slot == SaveSlot::Active())
        return;
    // Must come before the reload below, which drops the cached achievements: what the live
    // manager hasn't stored yet would be lost.
    StoreSharedState();
    SaveSlot::SetActive(slot);
    ReloadRuntimeFromPrefs(Format("[SaveSlot] Switched to {}", slot));
}

bool CloudSaveSync::ImportLocal(const SaveSnapshot& snapshot) {
    if (IsGameplayActive()) {
        Log::Warning("[CloudSave] Import is only allowed from the main menu");
        return false;
    }
    if (!snapshot.IsCompatible()) {
        Log::Warning("[CloudSave] Imported save has compatibility version {}, expected {}", snapshot.version,
                     SaveSnapshot::k_Version);
        return false;
    }
    // The stored save's peak has to be taken while that save is still there, before ApplyToPrefs
    // writes over it.
    StoryPeakSave::CaptureStoredSave();
    StoryPeakSave::MergeFrom(snapshot.storyPeak);

    snapshot.ApplyToPrefs();
    s_State.pendingCloud.reset();
    // Time played before the import must not be added to the imported total when RequestUpload
    // flushes it.
    s_State.playtimeAccumulator = 0;
    Prefs::SetInt(AuthoritativeKey(SaveSlotType::FirstPass), 1);
    if (!snapshot.explorePrefs.empty())
        Prefs::SetInt(AuthoritativeKey(SaveSlotType::Explore), 1);
    // Needed before RequestUpload, which lets the live manager store its achievements: the old
    // ones would replace those just imported.
    AchievementManager::InvalidateCachedState();
    RequestUpload();
    ReloadRuntimeFromPrefs(Format("[CloudSave] Imported local save from {}, game version {}", snapshot.SavedAtUtc(),
                                  snapshot.gameVersion));
    return true;
}

bool CloudSaveSync::IsInitialSyncPending() {
    const Ref<PlayGamesManager> services = PlayGamesManager::Instance();
    // A failed first read also ends the wait, because initialReadDone is set whatever the answer
    // was.
    return services && (services->IsAuthenticating() || (PlayGamesManager::Initialized() && !s_State.initialReadDone));
}

float CloudSaveSync::GetStartupWaitSeconds() {
    if (!IsInitialSyncPending())
        return 0;
    return HasLocalProgress() ? StartupWaitWithLocalProgressSeconds : StartupWaitWithoutLocalProgressSeconds;
}

void CloudSaveSync::ApplyPendingCloudSave() {
    if (!s_State.pendingCloud || IsGameplayActive())
        return;
    // Taken out before it is applied, so it can't be applied twice. Local progress may have grown
    // since the save was put aside, hence the fresh snapshot and the new decision.
    const SaveSnapshot cloud = *std::exchange(s_State.pendingCloud, std::nullopt), local = SaveSnapshot::Capture();
    bool needsUpload = false;
    for (const SaveSlotType slot : k_Slots) {
        const Resolution resolution = Decide(cloud, local, slot);
        needsUpload |= resolution == Resolution::UploadLocal;
        if (resolution == Resolution::ApplyCloud)
            ApplyCloud(cloud, slot, "deferred until main menu");
    }
    // Comes after the loop because ApplyCloud clears uploadPending, which would cancel an upload
    // scheduled for the other slot.
    if (needsUpload)
        ScheduleUpload();
}

bool CloudSaveSync::IsGameplayActive() {
    // Leaving counts as play, so a save isn't exchanged while the screen fades and the next scene
    // is on its way.
    return PlayerCar::ActiveInstance() || QuorinSceneManager::IsLeavingScene;
}

bool CloudSaveSync::HasProgress(const SaveSnapshot& snapshot, SaveSlotType slot) {
    // One of the three being filled is enough, so a slot with only a chosen truck setup is not
    // treated as empty.
    return std::ranges::any_of(
        std::array{SaveKeyNames::ProgressionLogic, SaveKeyNames::Checkpoint, SaveKeyNames::PlayerConfig},
        [&](std::string_view key) { return !snapshot.GetValue(slot, key).empty(); });
}

bool CloudSaveSync::HasLocalProgress() {
    const SaveSnapshot local = SaveSnapshot::Capture();
    return std::ranges::any_of(k_Slots, [&](SaveSlotType slot) { return HasProgress(local, slot); });
}

// It counts as an upload in progress: overtaken by one, its late answer would bring an old save back.
void CloudSaveSync::StartInitialCloudRead() {
    s_State.uploadInProgress = true;
    PlayGamesManager::Instance()->ReadFromCloud(PlayGamesManager::ProgressFilename, &OnInitialCloudRead);
}

void CloudSaveSync::OnInitialCloudRead(const Bytes& data) {
    s_State.uploadInProgress = false;
    s_State.initialReadDone = true;
    if (data)
        Reconcile(*data, false);
    else
        Log::Warning("[CloudSave] Initial cloud read failed");
}

void CloudSaveSync::Tick() {
    // Collected in memory and written by FlushPlaytime, which spares the store a write in each
    // frame.
    if (PlayerCar::ActiveInstance())
        s_State.playtimeAccumulator += Clock::UnscaledFrameTime();
    if (Clock::HasCome(s_State.uploadDueTime, Clock::ExactUnscaledTime()))
        Upload();
}

void CloudSaveSync::FlushNow() {
    FlushPlaytime();
    Upload();
}

void CloudSaveSync::ScheduleUpload() {
    StoreSharedState();
    EnsureTimestamps();
    // Each request moves the due time on, so a burst of saves ends in one upload, counted from the
    // last of them.
    SetUploadDue(UploadDelaySeconds);
}

void CloudSaveSync::SetUploadDue(float seconds) {
    s_State.uploadPending = true;
    s_State.uploadDueTime = Clock::ExactUnscaledTime() + seconds;
}

void CloudSaveSync::Upload() {
    if (!s_State.uploadPending || s_State.uploadInProgress || !PlayGamesManager::Initialized())
        return;
    s_State.uploadPending = false;
    s_State.uploadInProgress = true;
    // The cloud is read before it is written, since another device may have saved in the meantime.
    // A failed read writes nothing and tries again later.
    PlayGamesManager::Instance()->ReadFromCloud(PlayGamesManager::ProgressFilename, [](const Bytes& data) {
        s_State.uploadInProgress = false;
        if (data)
            Reconcile(*data, true);
        else
            SetUploadDue(RetryDelaySeconds);
    });
}

void CloudSaveSync::Reconcile(std::string_view data, bool uploadImmediately) {
    s_State.pendingCloud.reset(); // it is out of date
    // An oversized save isn't parsed at all. As its data isn't empty, it still counts as damaged
    // below and is copied before being replaced.
    const bool isAbsurd = data.size() > PlayGamesManager::MaxSaveSize;
    const std::optional<SaveSnapshot> parsed = isAbsurd ? std::nullopt : SaveSnapshot::TryParse(data);
    if (!parsed && !data.empty())
        Log::Warning("[CloudSave] Cloud save unreadable, treating as empty");
    const SaveSnapshot cloud = parsed.value_or(SaveSnapshot{});
    // This return comes before the merges, so nothing from a format this build doesn't know
    // reaches the local save.
    if (cloud.version > SaveSnapshot::k_Version) {
        Log::Warning("[CloudSave] Cloud save is from a newer game version ({}), keeping local and not uploading",
                     cloud.version);
        s_State.uploadPending = false;
        return;
    }

    // Done before the local snapshot is captured and whichever side wins a slot, so an upload
    // already carries the merged achievements and playtime.
    if (cloud.IsCompatible())
        TakeSharedState(cloud);
    bool needsUpload = StoryPeakSave::MergeFrom(cloud.storyPeak), isDeferred = false;
    bool isDamaged = !parsed && !data.empty();
    const SaveSnapshot local = SaveSnapshot::Capture();
    for (const SaveSlotType slot : k_Slots) {
        const Resolution resolution = Decide(cloud, local, slot);
        needsUpload |= resolution == Resolution::UploadLocal;
        // A damaged slot matters even if the other slot is the one to be uploaded, because an
        // upload replaces the whole cloud file.
        isDamaged |= HasProgress(cloud, slot) && !IsWhole(cloud, slot);
        if (resolution == Resolution::ApplyCloud && IsGameplayActive())
            isDeferred = true;
        else if (resolution == Resolution::ApplyCloud)
            ApplyCloud(cloud, slot, "cloud is further ahead");
    }

    s_State.uploadPending = false; // what was asked for during the read has been weighed with the rest
    // Nothing is uploaded in this case, even if the other slot wants it: the file would overwrite
    // the progress that is waiting. ApplyPendingCloudSave weighs both slots again later.
    if (isDeferred) {
        s_State.pendingCloud = cloud;
        Log::Info("[CloudSave] Cloud save is further ahead, deferring restore until main menu");
    } else if (needsUpload && (!isDamaged || KeepDamagedCloudSave(data))) {
        // After Upload's read the answer is fresh enough to write at once; after the initial read
        // the usual delay applies, and the cloud is read again first. If the damaged copy couldn't
        // be kept, neither happens.
        uploadImmediately ? CommitUpload() : ScheduleUpload();
    }
}

CloudSaveSync::Resolution CloudSaveSync::Decide(const SaveSnapshot& cloud, const SaveSnapshot& local,
                                                SaveSlotType slot) {
    using enum Resolution;
    // The order of these tests matters. A deliberate reset or import beats everything, then a side
    // without progress loses, and only then are the two compared.
    if (Prefs::GetInt(AuthoritativeKey(slot)) != 0)
        return UploadLocal;
    if (!cloud.IsCompatible() || !HasProgress(cloud, slot))
        return HasProgress(local, slot) ? UploadLocal : Nothing;
    if (!HasProgress(local, slot))
        return ApplyCloud;
    // A whole local slot beats a damaged cloud slot even if that one lists more missions.
    if (!IsWhole(cloud, slot) && IsWhole(local, slot))
        return UploadLocal;
    // With 5 missions and 2 collectibles on both sides, a cloud time of 200 beats a local 150.
    // Equal in all three, the sides are taken to be the same and nothing moves.
    const auto order = Rank(cloud, slot, cloud.GetSavedAtTicks(slot)) <=>
                       Rank(local, slot, SaveSnapshot::ReadStoredTimestampTicks(slot));
    return order > 0 ? ApplyCloud : order < 0 ? UploadLocal : Nothing;
}

// One flush at the end, so that a kill leaves either the old save or the whole new one.
void CloudSaveSync::ApplyCloud(const SaveSnapshot& cloud, SaveSlotType slot, std::string_view reason) {
    // Read before the first pass is overwritten. A new peak exists only on this device, so it asks
    // for an upload below.
    const bool hasNewPeak = slot == SaveSlotType::FirstPass && StoryPeakSave::CaptureStoredSave();
    // The slot takes the cloud's own time, not the present one, so the next comparison finds both
    // sides equal and doesn't send the save back.
    Stamp(slot, cloud.GetSavedAtTicks(slot));
    if (slot == SaveSlotType::FirstPass)
        ApplyFirstPass(cloud);
    else
        cloud.ApplyToPrefs(slot);
    SaveSlot::SavePrefs();

    // What was waiting to be sent has just been replaced. The upload for a new peak has to be
    // scheduled after this, or it would be cancelled here.
    s_State.uploadPending = false;
    if (hasNewPeak)
        ScheduleUpload();
    const std::string message = Format("[CloudSave] Applied cloud save for slot {} ({})", slot, reason);
    // The running game holds nothing of the inactive slot, so there is nothing to reload for it.
    if (slot == SaveSlot::Active())
        ReloadRuntimeFromPrefs(message);
    else
        Log::Info(message);
}

// The first pass carries the shared keys, which have been merged already.
void CloudSaveSync::ApplyFirstPass(const SaveSnapshot& cloud) {
    // Brings the store up to date, so that the two values read next include the current session;
    // they are put back once the cloud's version of them has been written.
    StoreSharedState();
    const std::string achievements = Prefs::GetString(SaveKeyNames::Achievements);
    const double playtime = StoredPlaytime();
    cloud.ApplyToPrefs(SaveSlotType::FirstPass);
    Prefs::SetString(SaveKeyNames::Achievements, achievements);
    StorePlaytime(playtime);
}

// Of what the slots share, both sides' best is kept, whichever slot goes on.
void CloudSaveSync::TakeSharedState(const SaveSnapshot& cloud) {
    StoreSharedState();
    // The larger, not the sum, which would count common hours twice: 3600 s here and 5000 s there
    // give 5000.
    StorePlaytime(std::max(StoredPlaytime(), Playtime(cloud)));
    const std::string ours = Prefs::GetString(SaveKeyNames::Achievements);
    const std::string merged =
        AchievementManager::MergeSerializedStates(ours, cloud.GetValue(SaveKeyNames::Achievements));
    if (merged == ours)
        return;
    Prefs::SetString(SaveKeyNames::Achievements, merged);
    AchievementManager::InvalidateCachedState(); // also while the other slot is active, or it would undo the merge
}

void CloudSaveSync::CommitUpload() {
    const SaveSnapshot snapshot = SaveSnapshot::CaptureForCloud();
    s_State.uploadInProgress = true;
    // The times are looked up by the slot's number, so their order must be that of SaveSlotType.
    // If a slot's time has moved since the snapshot, its authoritative mark stays for the next
    // upload.
    const auto onAnswer = [times = std::array{snapshot.savedAtUtcTicks, snapshot.exploreSavedAtUtcTicks}](bool isDone) {
        s_State.uploadInProgress = false;
        if (!isDone)
            return SetUploadDue(RetryDelaySeconds);
        // A new game or an import since the snapshot isn't in the cloud yet.
        for (const SaveSlotType slot : k_Slots)
            if (SaveSnapshot::ReadStoredTimestampTicks(slot) == times[size_t(slot)])
                Prefs::Delete(AuthoritativeKey(slot));
        SaveSlot::SavePrefs();
    };
    PlayGamesManager::Instance()->SaveToCloud(PlayGamesManager::ProgressFilename, snapshot.ToBytes(),
                                              Playtime(snapshot), onAnswer);
}

void CloudSaveSync::EnsureTimestamps() {
    // Gives a time to slots that have progress but none stored. An empty slot gets none, and an
    // existing time is left alone.
    for (const SaveSlotType slot : k_Slots)
        if (!Prefs::Has(TimestampKey(slot)) && HasProgress(SaveSnapshot::Capture(), slot))
            Stamp(slot, Clock::UtcTicks());
}

void CloudSaveSync::StoreSharedState() {
    if (const Ref<AchievementManager> achievements = AchievementManager::ActiveInstance())
        achievements->SaveToPrefs();
    FlushPlaytime();
}

void CloudSaveSync::FlushPlaytime() {
    // With 100 s stored and 12.5 s collected, 112.5 is written; emptying the accumulator in the
    // same step keeps those seconds from being added again.
    if (s_State.playtimeAccumulator > 0)
        StorePlaytime(StoredPlaytime() + std::exchange(s_State.playtimeAccumulator, 0));
}

// To be called once the store holds the new values, since the caches are refilled from it. The
// event comes last, so that listeners find everything reloaded.
void CloudSaveSync::ReloadRuntimeFromPrefs(std::string_view logMessage) {
    AchievementManager::InvalidateCachedState();
    TutorialManager::ReloadFromPrefs();
    StoryMode::ReloadFromPrefs();
    ContentManager::ReloadProgressionFromPrefs();
    CarPartsDatabase::ResetRuntimeFlags();
    Log::Info(logMessage);
    OnCloudSaveApplied.m_Event.Raise();
}

} // namespace game
