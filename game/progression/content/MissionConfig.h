// An authored job: its steps, when it is offered, its goals and its pay. What a save has done with it is in its keeper.
#pragma once

#include "game/foundation/kinds/SkillType.h"
#include "game/progression/content/MissionGoal.h"
#include "game/progression/content/MissionStep.h"

namespace game {

class DialogConfig;

class MissionConfig final : public ConditionalConfig {
    DESCRIBED(MissionConfig)
    static constexpr int k_MostSteps = 31; // sets of steps are saved as positive 32-bit masks

    int StepCount() const { return int(Steps.size()); }
    // In step order, with duplicates.
    std::vector<std::string> GetAllPackagesIdFromThisMission() const;
    std::vector<std::string> GetInitialPackagesIdFromThisMission() const;

    Ref<DialogConfig> StartDialog() const; // the talk that reveals it, if one does

    void OnLoaded() override;

    std::string MissionId; // also the source of its packages
    std::string TranslationKey_MissionName;
    std::vector<MissionStep> Steps;
    ConditionalHandler RevealedBy;
    ConditionalHandler InvalidatedBy;
    MissionGoal BasicGoal;
    MissionGoal MedalGoal;
    bool CanBePostponed = true; // another mission may be started while this one runs
    bool IsSideMission = false;
    bool ForceAllPackagesDelayed = false;
    bool AlwaysRepeatable = false;
    bool ConfirmEndgame = false;
    ContractorKey ContractorFrom = ContractorKey::Default;
    ContractorKey ContractorTo = ContractorKey::Default;
    std::string AddressFrom;      // a point or "SceneConfig/Point"; empty: the first step's point
    int MissionReward = 0;        // coins
    int RequireCargoPercent = 50; // below this condition the mission fails
    std::vector<SkillType> RecommendedSkills;
};

} // namespace game
