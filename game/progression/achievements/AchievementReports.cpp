/*
 * Translates what happens in the game into the manager's statistics, events and manual unlocks.
 * Simple deeds check a condition, such as the truck's speed, and name one achievement. Mission,
 * medal and collectible reports combine a total with an event, and then test conditions that span
 * many missions against the progression. SyncFromProgression repeats those reports for everything
 * already achieved, which works because totals never go down and unlocked rows are skipped.
 * Conditions that need a truck or a progression are passed over while there is none.
 */
#include "engine/physics/RigidBody.h"
#include "game/foundation/startup/BuildMode.h"
#include "game/input/InputController.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/progression/achievements/AchievementManager.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"
#include "game/truck/parts/CarPartsDatabase.h"
#include "game/ui/Turn.h"

namespace game {

namespace {

// Null without a truck, in which case the callers report nothing.
Ref<RigidBody> TruckBody() {
    return PlayerCar::ActiveInstance() ? PlayerCar::ActiveInstance()->CarRigidbody : nullptr;
}

// A result that was forced, or is being replayed, earns nothing.
bool HasDrivenResult(const MissionKeeper& mission) {
    return mission.IsProgressionComplete() && mission.Log().ElapsedMissionTime() > 0;
}

bool HasEarnedMedal(const MissionKeeper& mission, MedalType type) {
    // A goal of another type doesn't matter, and if both goals are of this type both must be met.
    // A driven mission with no goal of this type passes too, so HasEarnedEverywhere filters those
    // out beforehand.
    return HasDrivenResult(mission) && (mission.Config()->BasicGoal.Type != type || mission.BasicGoalIsMet()) &&
           (mission.Config()->MedalGoal.Type != type || mission.MedalGoalIsMet());
}

// Basic when no medal has that name.
MedalType MedalNamed(std::string_view name) {
    const auto members = EnumMembers(MedalType());
    const auto found = std::ranges::find(members, name, &EnumMember::name);
    return found == members.end() ? MedalType::Basic : MedalType(found->value);
}

bool IsBoughtOut(CarPartType category) {
    const std::vector<CarPart*> parts = CarPartsDatabase::GetAllPartsInCategory(category);
    // Parts the shop doesn't offer can't hold the category back. The test for empty is needed
    // because all_of is true for an empty list, which would unlock the achievement before there
    // are any parts.
    return !parts.empty() &&
           std::ranges::all_of(parts, [](const CarPart* it) { return !it->IsAvailableInShop() || it->IsBought(); });
}

} // namespace

void AchievementManager::ReportMissionCompleted(const MissionKeeper& mission, int completedMissionsCount) {
    // Has to come before the counter is cleared. With a record of 2 and 3 boosts in this mission,
    // the record becomes 3 and the counter 0; the other way round, every mission would report 0.
    Report(StatId::MaxBoostUsesInMission, Stat(StatId::BoostUsesInActiveMission));
    SetStat(StatId::BoostUsesInActiveMission, 0);
    if (mission.Log().CargoVolumeWarningAccepted())
        ReportManual(m_CargoSpaceTooSmallAchievementId);
    // Both calls read the progression's list rather than the mission passed in.
    ReportCompletedSideMissions();
    TryUnlockMissionSets();
    Report(StatId::CompletedMissionsCount, completedMissionsCount);
    ReportEvent(StatId::MissionCompleted, mission.Config()->MissionId);
}

void AchievementManager::ReportMissionMedals(const MissionKeeper& mission) {
    // The mission's own medals come first; the check of all missions then reads the progression
    // afresh.
    ReportEarnedMedals(mission);
    TryUnlockAllMedals();
}

void AchievementManager::ReportCollectibleFound(const std::string& collectibleId, int foundCollectiblesCount) {
    Report(StatId::FoundCollectiblesCount, foundCollectiblesCount);
    ReportEvent(StatId::CollectibleFound, collectibleId);
}

void AchievementManager::ReportSceneEntered(std::string_view sceneName) {
    // An empty name would match the rows that have no Parameter.
    if (!sceneName.empty())
        ReportEvent(StatId::SceneEntered, sceneName);
}

void AchievementManager::ReportSceneGateEntered() {
    const Ref<RigidBody> body = TruckBody();
    // The dot product keeps the part of the velocity along the truck's nose, negative in reverse,
    // so sliding sideways through the gate doesn't count. At 1 m/s backwards it is -3.6 km/h,
    // which passes the default limit of 3; at 0.8 m/s it is -2.88 and doesn't.
    if (body &&
        Dot(body->Velocity(), body->GetObject().Forward()) * k_KmhPerMetrePerSecond <= -m_ReverseGateMinSpeedKmh)
        ReportManual(m_ReverseGateAchievementId);
}

void AchievementManager::ReportWaterEntered() {
    const Ref<RigidBody> body = TruckBody();
    // With the default 60 km/h, 17 m/s is enough (61.2) and 16 m/s isn't (57.6).
    if (body && Length(body->Velocity()) * k_KmhPerMetrePerSecond >= m_FastWaterEntryMinSpeedKmh)
        ReportManual(m_FastWaterEntryAchievementId);
}

void AchievementManager::ReportSubmergedBelowEngineLine() {
    // A truck that goes under during a fade or while the run is ending doesn't earn this.
    if (!InputController::IsFadeInProgress && !Turn::IsRunEnding())
        ReportManual(m_BelowEngineLineAchievementId);
}

void AchievementManager::ReportBossSpawned(bool isTrain) {
    ReportManual(isTrain ? m_ZombietrainMetAchievementId : m_ZombietruckMetAchievementId);
}

void AchievementManager::ReportGameCompleted() {
    ReportManual(m_GameCompletedAchievementId);
    // Written at once instead of waiting for the next pause or quit.
    FlushToDisk();
}

void AchievementManager::OnSkillUsed(SkillSlot slot, bool used) {
    // A report with used false leaves the setup null, and so falls through both branches below.
    const Ref<PlayerSetup> setup = used ? PlayerCar::ActiveSetup() : nullptr;
    const Ref<SkillSetting> skill = setup ? setup->Configuration.GetSkill(slot) : nullptr;
    if (skill && skill->GrantedSkill == SkillType::Boost)
        ReportBoostUsed();
    else if (skill && skill->GrantedSkill == SkillType::StickyCargo)
        ReportStickyCargoUsed();
}

void AchievementManager::ReportBoostUsed() {
    // Boosts outside a mission aren't counted. SetStat is used because this is a running count;
    // the record is taken from it in ReportMissionCompleted.
    if (const Ref<ProgressionLogic> story = ContentManager::ProgressionLogic(); story && story->ActiveMission())
        SetStat(StatId::BoostUsesInActiveMission, Stat(StatId::BoostUsesInActiveMission) + 1);
}

// A save may be older than the table, or have come from another device.
void AchievementManager::SyncFromProgression() {
    const Ref<ProgressionLogic> story = ContentManager::ProgressionLogic();
    if (!story)
        return;
    Report(StatId::CompletedMissionsCount, story->CountCompletedMissions());
    for (const std::string& id : story->GetCompletedMissionIds()) {
        ReportEvent(StatId::MissionCompleted, id);
        // Medals are judged again from the mission's stored result, so a completed mission without
        // a driven result brings none.
        ReportEarnedMedals(*story->GetMission(id));
    }
    // These look at all missions together, so once after the loop is enough.
    TryUnlockAllMedals();
    ReportCompletedSideMissions();
    TryUnlockMissionSets();
    Report(StatId::FoundCollectiblesCount, story->CountFoundCollectibles());
    for (const std::string& id : story->GetFoundCollectibleIds())
        ReportEvent(StatId::CollectibleFound, id);
}

void AchievementManager::ReportCompletedSideMissions() {
    const Ref<ProgressionLogic> story = ContentManager::ProgressionLogic();
    if (!story)
        return;
    const auto isSideMission = [&](const std::string& id) { return story->GetMission(id)->Config()->IsSideMission; };
    // Counted anew from the whole list instead of adding one, so replaying a mission or calling
    // this twice can't inflate the number.
    Report(StatId::CompletedSideMissionsCount,
           int(std::ranges::count_if(story->GetCompletedMissionIds(), isSideMission)));
}

void AchievementManager::ReportEarnedMedals(const MissionKeeper& mission) {
    if (!HasDrivenResult(mission))
        return;
    const MissionConfig& config = *mission.Config();
    // A mission without a basic goal of its own has a default one, which earns no medal.
    if (!config.BasicGoal.IsDefault() && mission.BasicGoalIsMet())
        ReportEvent(StatId::MedalEarned, ToText(config.BasicGoal.Type));
    // If both goals have the same type the event is reported twice, and the second finds the
    // matching rows unlocked already.
    if (mission.MedalGoalIsMet())
        ReportEvent(StatId::MedalEarned, ToText(config.MedalGoal.Type));
}

void AchievementManager::TryUnlockMissionSets() {
    if (BuildMode::IsDemo() || !ContentManager::ProgressionLogic())
        return;
    const std::vector<std::string> completed = ContentManager::ProgressionLogic()->GetCompletedMissionIds();
    UnlockWhere(StatId::MissionSetCompleted, [&](const AchievementDefinition& row) {
        // A set is all missions whose id starts with the row's Parameter: "MISSION_04" takes in
        // "MISSION_04-021". The list may hold null entries, which are dropped here before their
        // ids are read.
        auto set = ContentManager::GetAllMissions() | std::views::filter([&](Ref<MissionConfig> mission) {
                       return mission && mission->MissionId.starts_with(row.Parameter);
                   });
        const auto isCompleted = [&](Ref<MissionConfig> it) {
            return std::ranges::count(completed, it->MissionId) > 0;
        };
        // Every id starts with an empty prefix, and all_of is true for an empty set. Without the
        // first two tests, a row with no Parameter would ask for all missions, and one with a
        // mistyped prefix would unlock at once.
        return !row.Parameter.empty() && !set.empty() && std::ranges::all_of(set, isCompleted);
    });
}

void AchievementManager::TryUnlockAllMedals() {
    if (BuildMode::IsDemo() || !ContentManager::ProgressionLogic())
        return;
    UnlockWhere(StatId::AllMedalsEarned, [&](const AchievementDefinition& row) {
        // MedalNamed answers Basic for an unknown name, so Basic itself can't be asked for in the
        // table; such a row is warned about and stays locked.
        const MedalType type = MedalNamed(row.Parameter);
        if (type == MedalType::Basic)
            Log::Warning("Unknown medal type {} in achievement {}", row.Parameter, row.Id);
        return type != MedalType::Basic && HasEarnedEverywhere(type);
    });
}

bool AchievementManager::HasEarnedEverywhere(MedalType type) const {
    // Missions that don't offer this medal are left out, or they would have to be driven as well.
    auto counted = ContentManager::GetAllMissions() | std::views::filter([&](Ref<MissionConfig> mission) {
                       return mission && std::ranges::count(m_AllMedalsIgnoredMissionIds, mission->MissionId) == 0 &&
                              (mission->BasicGoal.Type == type || mission->MedalGoal.Type == type);
                   });
    // If no mission offers the medal, nothing is earned. A mission the progression has no keeper
    // for counts as not earned.
    return !counted.empty() && std::ranges::all_of(counted, [&](Ref<MissionConfig> mission) {
        const auto keeper = ContentManager::ProgressionLogic()->GetMission(mission->MissionId);
        return keeper && HasEarnedMedal(*keeper, type);
    });
}

void AchievementManager::ReportShopCompletion() {
    if (BuildMode::IsDemo())
        return;
    // ReportManual tests the lock too; testing it here spares going through the parts at every
    // purchase and setup change.
    if (!IsUnlocked(m_AllBodyColorsAchievementId) && IsBoughtOut(CarPartType::BodyColor))
        ReportManual(m_AllBodyColorsAchievementId);
    // Each of these categories must be bought out, and one without any parts keeps the achievement
    // locked.
    if (!IsUnlocked(m_AllCarPartsAchievementId) && std::ranges::all_of(k_SinglePartCategories, IsBoughtOut))
        ReportManual(m_AllCarPartsAchievementId);
}

} // namespace game
