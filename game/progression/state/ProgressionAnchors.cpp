/*
 * Works out where in the story a record first matters, by following the conditions that reveal or
 * enable it until they reach a story mission. Build must run first: it fills the mission indices
 * that the anchors rest on, then computes the anchors of the listed records into a cache that Of
 * reads.
 */
#include "game/progression/state/ProgressionAnchors.h"

namespace game {

void ProgressionAnchors::Build(Ref<ContentCollection> content) {
    *this = {};
    m_Content = content;
    // An empty entry is skipped but keeps its place, so the indices match the list.
    for (int index = 0; index < std::ssize(content->Missions); ++index)
        if (content->Missions[index])
            m_MissionIndices[content->Missions[index]] = index;

    // In a circle the result depends on where one enters it, so the order is fixed here.
    const auto memoize = [this](const auto& records) {
        for (const auto& record : records)
            Of(record);
    };
    memoize(content->Missions);
    memoize(content->Dialogs);
    memoize(content->LoreDialogs);
    memoize(content->AllVariables());
}

int ProgressionAnchors::MissionIndex(Ref<MissionConfig> mission) const {
    const auto found = m_MissionIndices.find(mission);
    return found == m_MissionIndices.end() ? -1 : found->second;
}

ProgressionPoint ProgressionAnchors::Of(Ref<ConditionalConfig> record) const {
    if (const auto found = m_Anchors.find(record); found != m_Anchors.end())
        return found->second;
    // A record already being computed means a circle. Origin ends the recursion there, and isn't
    // cached at this point.
    if (!record || !m_AnchorsInProgress.insert(record).second)
        return ProgressionPoint::Origin;
    const ProgressionPoint anchor = Compute(record);
    m_AnchorsInProgress.erase(record);
    return m_Anchors[record] = anchor;
}

ProgressionPoint ProgressionAnchors::SideMissionCompletePoint(Ref<MissionConfig> mission) const {
    const ProgressionPoint anchor = Of(mission);
    if (anchor.IsOrigin())
        return ProgressionPoint::Origin;
    // A side mission anchored at step 1 of mission 4, which has 3 steps, gives {4, 4}, just past
    // the completion at {4, 3}. One anchored at {4, 4} in turn gives {4, 5}.
    return {anchor.MissionIndex, std::max(anchor.StepIndex, m_Content->Missions[anchor.MissionIndex]->StepCount()) + 1};
}

ProgressionPoint ProgressionAnchors::Compute(Ref<ConditionalConfig> record) const {
    if (const auto mission = record.As<MissionConfig>())
        return ComputeMissionAnchor(mission);
    if (const auto dialog = record.As<DialogConfig>())
        return ComputePairAnchor(dialog->Conditions);
    if (const auto variable = record.As<VariableConfig>())
        return ComputePairAnchor(variable->ConditionalPair);
    return ProgressionPoint::Origin;
}

ProgressionPoint ProgressionAnchors::ComputeMissionAnchor(Ref<MissionConfig> mission) const {
    const int index = MissionIndex(mission);
    if (index < 0)
        return ProgressionPoint::Origin;
    return mission->IsSideMission ? ComputeHandlerAnchor(mission->RevealedBy) : ProgressionPoint::MissionStart(index);
}

ProgressionPoint ProgressionAnchors::ComputeHandlerAnchor(const ConditionalHandler& handler) const {
    const auto mission = handler.Condition.As<MissionConfig>();
    const int index = MissionIndex(mission);
    if (index < 0)
        return Of(handler.Condition);
    const bool asksCompletion = handler.IntValue01 == ConditionalHandler::StepType::MissionCompleted;
    // A side mission's own index says nothing about the story, so its anchor is used instead.
    if (mission->IsSideMission)
        return asksCompletion ? SideMissionCompletePoint(mission) : Of(mission);
    return asksCompletion ? ProgressionPoint::MissionComplete(*mission, index)
                          : ProgressionPoint{index, std::max(handler.IntValue02, 0)};
}

// Where enough enablers can first be true.
ProgressionPoint ProgressionAnchors::ComputePairAnchor(const ConditionalHandlerPair& list) const {
    std::vector<ProgressionPoint> anchors;
    for (const ConditionalPair& pair : list.Conditions)
        anchors.push_back(ComputeHandlerAnchor(pair.Enabler));
    if (anchors.empty())
        return ProgressionPoint::Origin;
    std::ranges::sort(anchors);
    // Sorted points {1, 0}, {2, 3} and {5, 0} with 2 requirements give {2, 3}. The clamp treats 0
    // as 1, and more than there are as all.
    return anchors[Clamp(list.MinRequirements, 1, int(anchors.size())) - 1];
}

} // namespace game
