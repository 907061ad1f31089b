/*
 * Measures a mission's run and judges goals against it. While the run lasts, each update adds time
 * and distance and lowers the delivered cargo percentage where needed; events set flags. At the
 * end the cargo is graded once more, package by package, and a replay's log can be merged with the
 * earlier one. The grades come from the global cargo record, so packages must still be there when
 * they are taken. Serialize and Deserialize agree on the order of the fields, and on no fields for
 * an untouched log.
 */
#include "game/progression/state/MissionLog.h"

#include "engine/core/Clock.h"
#include "engine/physics/RigidBody.h"
#include "game/cargo/GeneralCargoController.h"
#include "game/cargo/PackagesDatabase.h"
#include "game/progression/SavedText.h"
#include "game/progression/content/MissionConfig.h"
#include "game/truck/PlayerCar.h"

namespace game {

DESCRIBE(MissionLog) {
    OPERATION(ElapsedMissionTime);
    OPERATION(Mileage);
    OPERATION(DeliveredCargoPercent);
    OPERATION(PerfectPacking);
    OPERATION(CurrentCargoPercent);
    OPERATION(PackagesQuality);
    OPERATION(Serialize);
}

namespace {

// Nothing for a kind that the catalogue doesn't grade.
std::optional<double> ConditionPercent(const PackageData& package) {
    const Ref<PackageInfo> kind = PackagesDatabase::GetPackage(package.PackageId);
    return kind && kind->MaxHP > 0 ? std::optional(package.Health * 100.0 / kind->MaxHP) : std::nullopt;
}

// A blemish must be on both of two runs to stay on the record, a feat on one. Nothing for what only some saves have.
std::optional<bool> IsFeat(MissionHandicapType handicap) {
    switch (handicap) {
    case MissionHandicapType::BossEncountered:
    case MissionHandicapType::CargoVolumeWarningAccepted:
        return true;
    case MissionHandicapType::PerfectPackingFailed:
    case MissionHandicapType::ForbiddenSkillUsed:
        return false;
    case MissionHandicapType::None:
        break;
    }
    return std::nullopt;
}

// By the cases above, which the compiler asks for: a new one may be missing from the description.
int KnownHandicaps(bool onlyFeats = false) {
    int known = 0;
    // Tries all 32 bits and stops when the shift pushes the last one out. The result is 15, or 12
    // with feats only.
    for (uint32_t flag = 1; flag != 0; flag <<= 1)
        if (const auto isFeat = IsFeat(MissionHandicapType(flag)); isFeat && (*isFeat || !onlyFeats))
            known |= int(flag);
    return known;
}

// 62.5 becomes 63, and a package with any health left never shows 0.
int RoundUpToPercent(double percent) {
    return int(Clamp(std::ceil(percent), 0, 100));
}

} // namespace

// In "AA87" package 1 has 87, while "AA" isn't a number and so means 100. A package with no code
// yet also counts as whole.
int MissionLog::GetPackageQualityPercent(int packageIndex) const {
    if (packageIndex < 0 || packageIndex >= std::ssize(m_PackagesQuality) / 2)
        return 100;
    const auto percent = ParseInt32(std::string_view(m_PackagesQuality).substr(2 * packageIndex, 2));
    return percent ? Clamp(*percent, 0, 99) : 100;
}

bool MissionLog::GoalIsMet(const MissionGoal& goal, const std::string& missionId, MissionKeeperState state) const {
    if (goal.RequireCargoPercent > 0) {
        const bool isDelivered = state == MissionKeeperState::Complete;
        if ((isDelivered ? m_DeliveredCargoPercent : ComputeCurrentCargoPercent(missionId)) < goal.RequireCargoPercent)
            return false;
    }
    switch (goal.Type) {
    case MedalType::NoRepack:
        return PerfectPacking();
    case MedalType::NoSkill:
        return !ForbiddenSkillUsed();
    case MedalType::Boss:
        return BossEncountered();
    case MedalType::Distance:
        // Whole metres count, as in the saved text: 1000.9 still meets a limit of 1000, before and
        // after a reload.
        return std::floor(m_Mileage) <= float(goal.DistanceLimit);
    case MedalType::Time:
        return std::floor(m_ElapsedMissionTime) <= float(goal.TimeLimit);
    case MedalType::Basic:
    case MedalType::PerfectCargo:
        break;
    }
    return true;
}

bool MissionLog::GoalIsSecured(const MissionGoal& goal, const std::string& missionId, MissionKeeperState state) const {
    if (state == MissionKeeperState::Complete || state == MissionKeeperState::CompleteAndReplayed)
        return GoalIsMet(goal, missionId, state);
    // During a run only a boss encounter can't be undone, as nothing on the way clears its flag;
    // cargo, time, distance and a record without blemishes can still be lost.
    return goal.RequireCargoPercent <= 0 && (goal.IsDefault() || (goal.RequireBossEncounter() && BossEncountered()));
}

// Changes only what the goal looks at: a mileage of 1200 against a limit of 1000 becomes 1000,
// while 800 stays.
void MissionLog::EnsureGoalMet(const MissionGoal& goal) {
    m_DeliveredCargoPercent = std::max(m_DeliveredCargoPercent, goal.RequireCargoPercent);
    switch (goal.Type) {
    case MedalType::NoRepack:
        return Forget(MissionHandicapType::PerfectPackingFailed);
    case MedalType::NoSkill:
        return Forget(MissionHandicapType::ForbiddenSkillUsed);
    case MedalType::Boss:
        return LogEncounteredEvent(MissionHandicapType::BossEncountered);
    case MedalType::Distance:
        if (goal.DistanceLimit >= 0)
            m_Mileage = std::min(m_Mileage, float(goal.DistanceLimit));
        return;
    case MedalType::Time:
        if (goal.TimeLimit >= 0)
            m_ElapsedMissionTime = std::min(m_ElapsedMissionTime, float(goal.TimeLimit));
        return;
    case MedalType::Basic:
    case MedalType::PerfectCargo:
        return;
    }
}

void MissionLog::OnActiveMissionUpdate(const std::string& missionId) {
    // Adds a whole frame at each call, so it must run once per frame. Without a truck or its body,
    // time goes on but mileage stands still.
    m_ElapsedMissionTime += Clock::FrameTime();
    if (const Ref<PlayerCar> truck = PlayerCar::ActiveInstance(); truck && truck->CarRigidbody)
        m_Mileage += Length(truck->CarRigidbody->Velocity()) * Clock::FrameTime();
    UpdateCargoPercent(missionId);
}

void MissionLog::OnMissionComplete(const MissionConfig& mission) {
    UpdateCargoPercent(mission.MissionId);
    UpdatePackagesQuality(mission);
}

void MissionLog::UpdateCargoPercent(const std::string& missionId) {
    m_CurrentCargoPercent = ComputeCurrentCargoPercent(missionId);
    // Percentages of 100, 80 and 95 in turn leave 80 delivered and 95 current.
    m_DeliveredCargoPercent = std::min(m_DeliveredCargoPercent, m_CurrentCargoPercent);
}

// Averages the graded packages of this mission; ungraded ones count neither in the sum nor in the
// number. With none to grade the result is 100, which lowers nothing.
int MissionLog::ComputeCurrentCargoPercent(const std::string& missionId) {
    // Runs every frame, so it walks the record itself and makes no list.
    double sum = 0;
    int count = 0;
    if (const CargoDataHandler* cargo = GeneralCargoController::CargoData())
        for (const auto& package : cargo->Content())
            if (const auto percent = package->PackageSource == missionId ? ConditionPercent(*package) : std::nullopt) {
                sum += *percent;
                ++count;
            }
    return count == 0 ? 100 : RoundUpToPercent(sum / count);
}

void MissionLog::UpdatePackagesQuality(const MissionConfig& mission) {
    const std::vector<std::string> kinds = mission.GetAllPackagesIdFromThisMission();
    if (kinds.empty())
        return;
    PackageList remaining = GeneralCargoController::GetPackagesForMission(mission.MissionId);
    std::string qualities;
    for (int index = 0; index < std::ssize(kinds); ++index) {
        int quality = GetPackageQualityPercent(index);
        const auto found = std::ranges::find(remaining, kinds[index], &PackageData::PackageId);
        if (found != remaining.end()) {
            if (const auto percent = ConditionPercent(**found))
                quality = RoundUpToPercent(*percent);
            // Taken out once matched, so that two packages of one kind fill two places.
            remaining.erase(found);
        }
        AppendQualityCode(qualities, quality);
    }
    // Replaced only now, because the loop reads the old grades from it.
    m_PackagesQuality = qualities;
}

// A code must be two characters wide, as packages are found by position: 7 becomes "07", and 100
// would need three digits.
void MissionLog::AppendQualityCode(std::string& text, int percent) {
    text += percent >= 100 ? std::string(FullQualityCode) : Format("{0:00}", percent);
}

void MissionLog::MergeOtherIntoThis(const MissionLog& otherVersion) {
    m_DeliveredCargoPercent = std::max(m_DeliveredCargoPercent, otherVersion.m_DeliveredCargoPercent);
    m_ElapsedMissionTime = std::min(m_ElapsedMissionTime, otherVersion.m_ElapsedMissionTime);
    m_Mileage = std::min(m_Mileage, otherVersion.m_Mileage);

    std::string best;
    // The longer text sets the number of packages; one that the other lacks counts as 100 there.
    const int packages = int(std::max(m_PackagesQuality.size(), otherVersion.m_PackagesQuality.size()) / 2);
    for (int index = 0; index < packages; ++index)
        AppendQualityCode(best,
                          std::max(GetPackageQualityPercent(index), otherVersion.GetPackageQualityPercent(index)));
    m_PackagesQuality = best;

    const int mine = m_EncounteredHandicaps, theirs = otherVersion.m_EncounteredHandicaps;
    // With 5 here and 3 there, 1 is on both and stays, 4 is a feat and stays, and 2 is dropped:
    // the result is 5.
    m_EncounteredHandicaps = (mine & theirs) | ((mine | theirs) & KnownHandicaps(/*onlyFeats*/ true));
}

std::string MissionLog::Serialize() const {
    if (m_ElapsedMissionTime == 0 && m_Mileage == 0 && m_EncounteredHandicaps == 0 && m_DeliveredCargoPercent == 100 &&
        m_PackagesQuality.empty())
        return "";
    // 83.7 s, 1200.4 m, flag 4 and 90 percent give "83;1200;4;90". The current percentage isn't
    // saved and is 100 after loading.
    const std::string text = Format("{};{};{};{}", FloorToInt(m_ElapsedMissionTime), FloorToInt(m_Mileage),
                                    m_EncounteredHandicaps, m_DeliveredCargoPercent);
    return m_PackagesQuality.empty() ? text : text + ";" + m_PackagesQuality;
}

bool MissionLog::Deserialize(std::span<const std::string_view> fields) {
    *this = {};
    // No fields at all mean an untouched log; one or two mean a damaged one.
    if (fields.size() < 3)
        return fields.empty();
    const auto time = ParseInt32(fields[0]), mileage = ParseInt32(fields[1]), handicaps = ParseInt32(fields[2]);
    // Three fields are accepted, with the percentage taken as 100.
    const auto percent = fields.size() > 3 ? ParseInt32(fields[3]) : 100;
    if (!time || !mileage || !handicaps || !percent)
        return false;
    m_ElapsedMissionTime = float(*time);
    m_Mileage = float(*mileage);
    m_EncounteredHandicaps = *handicaps & KnownHandicaps();
    m_DeliveredCargoPercent = *percent;
    m_PackagesQuality = fields.size() > 4 ? fields[4] : "";
    return true;
}

} // namespace game
