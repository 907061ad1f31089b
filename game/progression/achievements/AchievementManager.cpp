/*
 * Counts what the player does, unlocks the table rows whose conditions are met and keeps both in
 * the saved preferences. A report changes a statistic, a part mask or nothing at all, then looks
 * through the locked rows that watch it; each row found goes through Unlock, which records it and
 * raises the event. The counted state is static and is shared by successive managers, while the
 * table belongs to the instance. It has to be loaded before anything is reported, which OnCreate
 * sees to. Changes set a dirty flag and reach the store with SaveToPrefs or FlushToDisk.
 */
#include "game/progression/achievements/AchievementManager.h"

#include "engine/platform/Prefs.h"
#include "engine/scene/Validation.h"
#include "game/foundation/GameplayMediator.h"
#include "game/foundation/GeneralMediator.h"
#include "game/foundation/saving/SaveSlot.h"
#include "game/input/InputController.h"
#include "game/truck/PlayerCar.h"
#include "game/ui/Turn.h"

#include <bit>

namespace game {

DESCRIBE(AchievementManager) {
    BASE(Component);
    FIELD(m_Achievements);
    FIELD(m_FastWaterEntryAchievementId);
    FIELD(m_FastWaterEntryMinSpeedKmh);
    FIELD(m_BoarScaredAchievementId);
    FIELD(m_SubmergedInMudAchievementId);
    FIELD(m_BelowEngineLineAchievementId);
    FIELD(m_AllBodyColorsAchievementId);
    FIELD(m_EffectiveWinchAchievementId);
    FIELD(m_MineDetonatedAchievementId);
    FIELD(m_GameCompletedAchievementId);
    FIELD(m_AllCarPartsAchievementId);
    FIELD(m_ZombietruckMetAchievementId);
    FIELD(m_ZombietrainMetAchievementId);
    FIELD(m_SkillInstalledAchievementId);
    FIELD(m_CargoSpaceTooSmallAchievementId);
    FIELD(m_ReverseGateAchievementId);
    FIELD(m_ReverseGateMinSpeedKmh);
    FIELD(m_CheckpointRestartAchievementId);
    FIELD(m_AllMedalsIgnoredMissionIds);
    OPERATION(IsUnlocked);
    OPERATION(Stat);
    OPERATION(ReportMultiPartBit);
}

PerRun<std::optional<AchievementManager::State>, AchievementManager> AchievementManager::s_State;

namespace {

// The width of the int that holds a part mask. Bit 31 makes that int negative, which is why the
// bits are counted as unsigned.
constexpr int k_MaskBits = 32;

std::string StoreKey() {
    return SaveSlot::Key(SaveKeyNames::Achievements);
}

// The integer part, of a number that may have outgrown a statistic.
int AsStat(double value) {
    // 79.9 gives 79, 3e9 gives 2147483647, and a negative number or NaN gives 0. The limit is
    // applied before the cast because converting a double beyond int's range is undefined.
    return value > 0 ? int(std::min<double>(value, std::numeric_limits<int>::max())) : 0;
}

} // namespace

void AchievementManager::OnCreate() {
    // A second manager in the scene stays passive: it subscribes to nothing, and its frame methods
    // return at once.
    if (s_ActiveInstance)
        return;
    s_ActiveInstance = this;
    if (!s_State)
        LoadStateFromPrefs();
    // Report checks rows just when a statistic rises, so a row added to the table below an already
    // saved value would otherwise stay locked.
    UnlockCrossedThresholds();

    // The handler is static and OnDestroy leaves it subscribed. Removing it first keeps the next
    // scene's manager from adding it a second time.
    Scenes::Loaded.Unsubscribe(&OnSceneLoaded);
    Scenes::Loaded.Subscribe(&OnSceneLoaded);
    GeneralMediator::CarPartBought.Subscribe(this, [this](const std::string&) { ReportShopCompletion(); });
    GeneralMediator::PlayerSetupChanged.Subscribe(this, [this](Ref<PlayerSetup>) { ReportShopCompletion(); });
    GameplayMediator::SkillUsed.Subscribe(this, &AchievementManager::OnSkillUsed);
}

void AchievementManager::OnFirstFrame() {
    if (s_ActiveInstance != this)
        return;
    SyncFromProgression();
    ReportShopCompletion();
    // OnSceneLoaded may report the same scene as well. That does no harm, since unlocked rows are
    // skipped.
    ReportSceneEntered(Scenes::CurrentName());
}

void AchievementManager::OnFrame() {
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    if (s_ActiveInstance != this || InputController::IsFadeInProgress || !truck)
        return;
    // Summed as a double because one frame covers less than a whole metre: 20 m/s for 0.02 s is
    // 0.4 m, which an int would drop every time. The statistic moves once a full metre has been
    // gathered.
    s_DistanceDrivenMeters += truck->VehicleSpeedms * Clock::FrameTime();
    Report(StatId::DistanceDrivenMeters, AsStat(s_DistanceDrivenMeters));
    if (!Turn::IsRunEnding())
        Report(StatId::MaxSpeedKmh, AsStat(truck->VehicleSpeedms * k_KmhPerMetrePerSecond));
}

void AchievementManager::OnApplicationPause(bool paused) {
    if (paused)
        FlushToDisk();
}

void AchievementManager::OnDestroy() {
    GeneralMediator::CarPartBought.UnsubscribeAllOf(this);
    GeneralMediator::PlayerSetupChanged.UnsubscribeAllOf(this);
    GameplayMediator::SkillUsed.UnsubscribeAllOf(this);
    // The counted state stays behind, along with its dirty flag, so the next manager carries on
    // with it and can still save it.
    if (s_ActiveInstance == this)
        s_ActiveInstance = nullptr;
}

void AchievementManager::OnSceneLoaded(const std::string& sceneName, SceneLoadMode mode) {
    // Scenes loaded in addition to the current one don't count as entered.
    if (mode == SceneLoadMode::Single && s_ActiveInstance)
        s_ActiveInstance->ReportSceneEntered(sceneName);
}

void AchievementManager::Validate(Validation& validation) {
    for (const AchievementDefinition& row : m_Achievements) {
        // An id holding a separator would be split into pieces when the saved text is read back.
        if (row.Id.empty() || row.Id.find_first_of(";|") != std::string::npos)
            validation.Error("the achievement id \"{}\" is empty or holds a separator of the saved text", row.Id);
        if (row.BitCount < 1 || row.BitCount > k_MaskBits)
            validation.Error("the achievement \"{}\" must have 1 to {} parts", row.Id, k_MaskBits);
    }
}

bool AchievementManager::IsUnlocked(const std::string& achievementId) const {
    return s_State && s_State->unlockedIds.Contains(achievementId);
}

std::vector<AchievementDefinition> AchievementManager::GetUnlockedAchievements() {
    std::vector<AchievementDefinition> unlocked;
    // Walks the table rather than the saved ids, so an unlocked id that no longer has a row is
    // left out.
    if (s_ActiveInstance)
        for (const AchievementDefinition& row : s_ActiveInstance->m_Achievements)
            if (s_ActiveInstance->IsUnlocked(row.Id))
                unlocked.push_back(row);
    return unlocked;
}

void AchievementManager::Report(StatId stat, int value) {
    if (value <= Stat(stat))
        return;
    SetStat(stat, value);
    TryUnlockCrossedThresholds(stat);
}

void AchievementManager::Increment(StatId stat, int amount) {
    // Added as doubles, so a full statistic stays at 2147483647 instead of overflowing. An amount
    // of zero or less changes nothing, as Report ignores a value that isn't higher.
    Report(stat, AsStat(double(Stat(stat)) + amount));
}

void AchievementManager::SetStat(StatId stat, int value) {
    // Storing the same value again doesn't make the state dirty.
    s_Dirty |= std::exchange(s_State.value().stats[int(stat)], value) != value;
}

void AchievementManager::ReportManual(const std::string& achievementId) {
    if (IsUnlocked(achievementId))
        return;
    if (const AchievementDefinition* row = FindRow(StatId::Manual, achievementId))
        Unlock(*row);
    else
        Log::Warning("No manual achievement defined with id {}", achievementId);
}

void AchievementManager::ReportEvent(StatId stat, std::string_view parameter) {
    // Events leave no number behind: a row whose parameter doesn't match now needs the event to be
    // reported again.
    UnlockWhere(stat, [&](const AchievementDefinition& row) { return row.Parameter == parameter; });
}

void AchievementManager::ReportMultiPartBit(const std::string& achievementId, int bitIndex) {
    // Checked before the shift below, which is undefined for a negative index or one of 32 and
    // more.
    if (bitIndex < 0 || bitIndex >= k_MaskBits)
        return Log::Warning("Multi part bit index {} out of range for achievement {}", bitIndex, achievementId);
    if (IsUnlocked(achievementId))
        return;
    if (!FindRow(StatId::MultiPart, achievementId))
        return Log::Warning("No multi part achievement defined with id {}", achievementId);

    // Creates an empty mask for the first part. The row was looked up before, so an unknown id
    // leaves no entry in the saved state.
    int& mask = s_State.value().multiPartBits[achievementId];
    // With BitCount 3, bits 0 and 2 give mask 5 and the row stays locked; bit 1 makes it 7, three
    // parts, and unlocks it. A repeated bit changes nothing.
    const int before = std::exchange(mask, mask | int(1u << bitIndex));
    s_Dirty |= mask != before;
    TryUnlockCompletedMultiParts();
}

const AchievementDefinition* AchievementManager::FindRow(StatId stat, std::string_view achievementId) const {
    const auto row = std::ranges::find_if(
        m_Achievements, [&](const AchievementDefinition& it) { return it.Stat == stat && it.Id == achievementId; });
    return row == m_Achievements.end() ? nullptr : &*row;
}

void AchievementManager::Unlock(const AchievementDefinition& definition) {
    // Recorded before the event is raised, so a listener finds the row unlocked and a report made
    // from it can't unlock the row again.
    s_State.value().unlockedIds.Insert(definition.Id);
    s_Dirty = true;
    OnAchievementUnlocked.Raise(definition);
}

void AchievementManager::TryUnlockCrossedThresholds(StatId stat) {
    if (!IsEventStat(stat))
        UnlockWhere(stat, [&](const AchievementDefinition& row) { return row.Threshold <= Stat(stat); });
}

void AchievementManager::UnlockCrossedThresholds() {
    for (const EnumMember& stat : EnumMembers(StatId()))
        TryUnlockCrossedThresholds(StatId(stat.value));
    TryUnlockCompletedMultiParts();
}

void AchievementManager::TryUnlockCompletedMultiParts() {
    UnlockWhere(StatId::MultiPart, [](const AchievementDefinition& row) {
        const int* mask = s_State->multiPartBits.Find(row.Id);
        // Counts how many parts are set, not which: with BitCount 2, bits 4 and 9 are enough.
        return mask && std::popcount(unsigned(*mask)) >= row.BitCount;
    });
}

void AchievementManager::LoadStateFromPrefs() {
    // Starts from an empty state because ParseState adds to what it is given.
    s_State = State();
    ParseState(Prefs::GetString(StoreKey()), *s_State);
    // Goes on from the saved whole metres. At 0, OnFrame's reports would be ignored until the old
    // distance had been driven again.
    s_DistanceDrivenMeters = s_State->stats[int(StatId::DistanceDrivenMeters)];
    s_Dirty = false;
}

bool AchievementManager::InvalidateCachedState() {
    // Drops unsaved changes too, so they can't be written over the replaced store. Without a
    // manager the state stays unloaded until the next OnCreate.
    s_State.reset();
    s_DistanceDrivenMeters = 0;
    s_Dirty = false;
    if (s_ActiveInstance) {
        LoadStateFromPrefs();
        s_ActiveInstance->UnlockCrossedThresholds();
    }
    return true;
}

void AchievementManager::SaveToPrefs() {
    // The flag is tested first, so an unloaded state, which is never dirty, isn't asked for its
    // value.
    if (std::exchange<bool>(s_Dirty, false))
        Prefs::SetString(StoreKey(), SerializeState(s_State.value()));
}

void AchievementManager::FlushToDisk() {
    // Also returns when SaveToPrefs has already taken the changes; flushing the store is then up
    // to whoever called that.
    if (!s_Dirty)
        return;
    SaveToPrefs();
    SaveSlot::SavePrefs();
}

} // namespace game
