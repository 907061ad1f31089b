/*
 * Answers which packages and which opening talk belong to a mission, straight from its authored
 * steps and reveal condition, and corrects its goals on loading.
 */
#include "game/progression/content/MissionConfig.h"

#include "game/progression/content/DialogConfig.h"

namespace game {

DESCRIBE(MissionConfig) {
    BASE(Asset);
    FIELD(MissionId);
    FIELD(TranslationKey_MissionName);
    FIELD(Steps);
    FIELD(RevealedBy);
    FIELD(InvalidatedBy);
    FIELD(BasicGoal);
    FIELD(MedalGoal);
    FIELD(CanBePostponed);
    FIELD(IsSideMission);
    FIELD(ForceAllPackagesDelayed);
    FIELD(AlwaysRepeatable);
    FIELD(ConfirmEndgame);
    FIELD(ContractorFrom);
    FIELD(ContractorTo);
    FIELD(AddressFrom);
    FIELD(MissionReward);
    FIELD(RequireCargoPercent);
    FIELD(RecommendedSkills);
}

void MissionConfig::OnLoaded() {
    BasicGoal.ValidateAuthored();
    MedalGoal.ValidateAuthored();
}

std::vector<std::string> MissionConfig::GetAllPackagesIdFromThisMission() const {
    std::vector<std::string> ids;
    // CargoToGive counts only on steps that have GiveCargo set, here as in the query for the
    // initial packages.
    for (const MissionStep& step : Steps)
        if (step.GiveCargo)
            ids.insert(ids.end(), step.CargoToGive.begin(), step.CargoToGive.end());
    return ids;
}

Ref<DialogConfig> MissionConfig::StartDialog() const {
    // Null when nothing reveals the mission or when another kind of record does.
    return RevealedBy.Condition.As<DialogConfig>();
}

std::vector<std::string> MissionConfig::GetInitialPackagesIdFromThisMission() const {
    // Looks at the first step alone; cargo from later steps isn't initial.
    return !Steps.empty() && Steps[0].GiveCargo ? Steps[0].CargoToGive : std::vector<std::string>();
}

} // namespace game
