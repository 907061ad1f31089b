// Conditions tie the story together. They hold no state: the answers come from the keepers of a progression.
#pragma once

#include "game/progression/content/ConditionalConfig.h"

namespace game {

class MissionConfig;
class ProgressionLogic;

// One question about one record. Without a record it holds.
struct ConditionalHandler {
    DESCRIBED(ConditionalHandler)
    enum class StepType { MissionStarted, MissionCompleted, CustomStep };

    bool IsMission() const;
    bool IsDialog() const;
    bool IsVariable() const;
    bool IsCollectible() const;

    // The owner only serves the error about a record that the content doesn't list.
    bool IsTrueInProgression(const ProgressionLogic& logic, const Entity* owner = nullptr) const;
    bool IsRegisteredInProgression(const ProgressionLogic& logic) const;

    static std::string GetHierarchyPath(const Object& object);

    // For authoring.
    StepType StepTypeValue() const { return IntValue01; }
    void SetStepTypeValue(StepType type);
    int IntValue02_Properties() const { return IntValue02; }
    void SetIntValue02_Properties(int index); // clamped to the mission's steps; also writes the label
    std::vector<std::string> GetStepsArray() const;
    int StepsCount() const { return int(GetStepsArray().size()); }
    bool StepPOIStringVisible() const { return IsMission() && IntValue01 == StepType::CustomStep; }
    bool ValidateIntValue01() const; // true warns of a record that no condition can ask about
    bool ValidateIntValue02() const { return StepPOIStringVisible(); }
    std::string GetIntValue01Label() const { return IsDialog() || IsVariable() ? "" : "StepType"; }
    std::string GetIntValue02Label() const { return IsDialog() || IsVariable() ? "" : "Step"; }

    Ref<ConditionalConfig> Condition;
    StepType IntValue01 = StepType::MissionStarted; // missions only
    int IntValue02 = 0;                             // the step of CustomStep
    std::string StepPOIString;                      // a label for authors

private:
    bool IsMissionTrue(const MissionConfig& mission, const ProgressionLogic& logic, const Entity* owner) const;
    void ReportMissing(std::string_view kind, std::string_view id, const ProgressionLogic& logic,
                       const Entity* owner) const;
};
DESCRIBE_ENUM(ConditionalHandler::StepType, MissionStarted, MissionCompleted, CustomStep)

// Holds when the enabler does and the disabler doesn't. A side without a record doesn't constrain.
struct ConditionalPair {
    DESCRIBED(ConditionalPair)
    bool IsTrueInProgression(const ProgressionLogic& logic) const;

    ConditionalHandler Enabler;
    ConditionalHandler Disabler;
};

// Holds when enough of its pairs do, or when it has none.
struct ConditionalHandlerPair {
    DESCRIBED(ConditionalHandlerPair)
    bool IsTrueInProgression(const ProgressionLogic& logic) const;

    int MinRequirements = 1;
    std::vector<ConditionalPair> Conditions;
};

} // namespace game
