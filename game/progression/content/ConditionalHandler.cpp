/*
 * Decides whether story conditions hold, by working out which kind of record a condition refers to
 * and asking the progression's keeper of that record. A list asks its pairs, a pair asks its
 * enabler and disabler, and each of these asks about one record. A record without a keeper makes
 * its condition false, and the error names the owner where one can be found. The setters serve
 * authoring and keep the step index and its label in agreement.
 */
#include "game/progression/content/ConditionalHandler.h"

#include "engine/scene/Scenes.h"
#include "game/progression/ProgressionLogic.h"

#include <chrono>

namespace game {

DESCRIBE(ConditionalHandler) {
    FIELD(Condition);
    FIELD(IntValue01);
    FIELD(IntValue02);
    FIELD(StepPOIString);
}

DESCRIBE(ConditionalPair) {
    FIELD(Enabler);
    FIELD(Disabler);
}

DESCRIBE(ConditionalHandlerPair) {
    FIELD(MinRequirements);
    FIELD(Conditions);
}

namespace {

// Unlisted missions and variables are let pass in silence until this day.
bool UnlistedRecordsAreReported() {
    using namespace std::chrono;
    // The day is counted from 1 January of year 1 to match the clock's ticks, then scaled from
    // seconds to ticks below.
    constexpr seconds firstDay = sys_days(2026y / August / 25) - sys_days(1y / January / 1);
    return Clock::UtcTicks() >= firstDay.count() * Clock::k_TicksPerSecond;
}

// A null owner fails both casts and ends as "unknown". The class printed is the object's actual
// one, not the static type Entity.
std::string OwnerText(const Entity* owner) {
    if (const auto* component = dynamic_cast<const Component*>(owner))
        return Format("{}:{} ({})", Scenes::CurrentName(), ConditionalHandler::GetHierarchyPath(component->GetObject()),
                      ClassName(typeid(*owner)));
    if (const auto* asset = dynamic_cast<const Asset*>(owner))
        return Format("{} ({})", asset->Name(), ClassName(typeid(*owner)));
    return "unknown";
}

} // namespace

bool ConditionalHandler::IsMission() const {
    return bool(Condition.As<MissionConfig>());
}

bool ConditionalHandler::IsDialog() const {
    return bool(Condition.As<DialogConfig>());
}

bool ConditionalHandler::IsVariable() const {
    return bool(Condition.As<VariableConfig>());
}

bool ConditionalHandler::IsCollectible() const {
    return bool(Condition.As<CollectibleConfig>());
}

bool ConditionalHandler::IsTrueInProgression(const ProgressionLogic& logic, const Entity* owner) const {
    if (const auto mission = Condition.As<MissionConfig>())
        return IsMissionTrue(*mission, logic, owner);

    if (const auto dialog = Condition.As<DialogConfig>()) {
        if (Ref<DialogKeeper> keeper = logic.GetDialog(dialog->DialogId))
            return logic.IsDialogShownInProgression(keeper);
        ReportMissing("dialog", dialog->DialogId, logic, owner);
        return false;
    }
    if (const auto variable = Condition.As<VariableConfig>()) {
        if (Ref<VariableKeeper> keeper = logic.GetVariable(variable))
            return keeper->IsTrueInProgression(logic);
        // Only the report waits for the day: the answer is false before and after it. Missing
        // dialogs and collectibles are reported from the start.
        if (UnlistedRecordsAreReported())
            ReportMissing("variable", variable->Name(), logic, owner);
        return false;
    }
    if (const auto collectible = Condition.As<CollectibleConfig>()) {
        if (Ref<CollectibleKeeper> keeper = logic.GetCollectible(collectible->CollectibleId))
            return keeper->IsFound();
        ReportMissing("collectible", collectible->CollectibleId, logic, owner);
        return false;
    }
    // Reached without a record, or with one of a kind that none of the casts above knows.
    // ValidateIntValue01 warns about the second case.
    return true;
}

bool ConditionalHandler::IsMissionTrue(const MissionConfig& mission, const ProgressionLogic& logic,
                                       const Entity* owner) const {
    Ref<MissionKeeper> keeper = logic.GetMission(mission.MissionId);
    if (!keeper) {
        if (UnlistedRecordsAreReported())
            ReportMissing("mission", mission.MissionId, logic, owner);
        return false;
    }
    // MissionStarted also asks about the step in IntValue02. SetStepTypeValue resets that to 0, so
    // a mission counts as started once its step 0 is complete.
    switch (IntValue01) {
    case StepType::MissionStarted:
    case StepType::CustomStep:
        return logic.IsMissionStepCompleteInProgression(keeper, IntValue02);
    case StepType::MissionCompleted:
        return logic.IsMissionCompleteInProgression(keeper);
    }
    return true;
}

// Makes the same lookups as IsTrueInProgression but logs nothing, so it can test for a missing
// record quietly. An empty condition counts as registered.
bool ConditionalHandler::IsRegisteredInProgression(const ProgressionLogic& logic) const {
    if (const auto mission = Condition.As<MissionConfig>())
        return bool(logic.GetMission(mission->MissionId));
    if (const auto dialog = Condition.As<DialogConfig>())
        return bool(logic.GetDialog(dialog->DialogId));
    if (const auto variable = Condition.As<VariableConfig>())
        return bool(logic.GetVariable(variable));
    if (const auto collectible = Condition.As<CollectibleConfig>())
        return bool(logic.GetCollectible(collectible->CollectibleId));
    return true;
}

void ConditionalHandler::ReportMissing(std::string_view kind, std::string_view id, const ProgressionLogic& logic,
                                       const Entity* owner) const {
    Log::Error("FATALITY: Referenced {} {} is not added to progression! Referenced by: {}", kind, id,
               OwnerText(owner ? owner : logic.GetConditionOwner(*this).Get()));
}

std::string ConditionalHandler::GetHierarchyPath(const Object& object) {
    return object.PathName();
}

// A step chosen for the old type means nothing for the new one, so the index goes back to 0
// through the setter, which rewrites the label too.
void ConditionalHandler::SetStepTypeValue(StepType type) {
    IntValue01 = type;
    if (IntValue02 != 0)
        SetIntValue02_Properties(0);
}

void ConditionalHandler::SetIntValue02_Properties(int index) {
    const std::vector<std::string> steps = GetStepsArray();
    // With 4 steps, 9 becomes 3 and -2 becomes 0. The outer max must come last: a mission without
    // steps has an upper bound of -1, which it lifts to 0. Other records keep the index unclamped,
    // which does no harm below because their step list is empty.
    IntValue02 = IsMission() ? std::max(0, std::min(index, int(steps.size()) - 1)) : index;
    StepPOIString = steps.empty() ? "" : steps[IntValue02];
}

std::vector<std::string> ConditionalHandler::GetStepsArray() const {
    std::vector<std::string> labels;
    if (const auto mission = Condition.As<MissionConfig>())
        for (const MissionStep& step : mission->Steps)
            labels.push_back(step.POIString());
    return labels;
}

bool ConditionalHandler::ValidateIntValue01() const {
    return Condition && !IsMission() && !IsDialog() && !IsVariable() && !IsCollectible();
}

bool ConditionalPair::IsTrueInProgression(const ProgressionLogic& logic) const {
    // Both sides are asked, so that a broken disabler is reported before it matters.
    const bool enabled = Enabler.IsTrueInProgression(logic);
    // An empty disabler would hold like any empty condition and block the pair for good, hence the
    // check for a record first.
    const bool disabled = Disabler.Condition && Disabler.IsTrueInProgression(logic);
    return enabled && !disabled;
}

bool ConditionalHandlerPair::IsTrueInProgression(const ProgressionLogic& logic) const {
    const auto holds = [&](const ConditionalPair& pair) { return pair.IsTrueInProgression(logic); };
    // Every pair is asked even after enough hold, so missing records in later pairs are still
    // reported. A minimum above the number of pairs can never be met, unless the list is empty.
    return Conditions.empty() || std::ranges::count_if(Conditions, holds) >= MinRequirements;
}

} // namespace game
