// A record's anchor is the earliest point of the story at which it can matter. A mask hides all from its point on.
#pragma once

#include "game/progression/content/ContentCollection.h"
#include "game/progression/state/ProgressionPoint.h"

#include <unordered_set>

namespace game {

class ProgressionAnchors {
public:
    void Build(Ref<ContentCollection> content);

    int MissionIndex(Ref<MissionConfig> mission) const; // -1 when the content doesn't list it
    ProgressionPoint Of(Ref<ConditionalConfig> record) const;
    // Just after the story mission that the side mission hangs on.
    ProgressionPoint SideMissionCompletePoint(Ref<MissionConfig> mission) const;

private:
    ProgressionPoint Compute(Ref<ConditionalConfig> record) const;
    ProgressionPoint ComputeMissionAnchor(Ref<MissionConfig> mission) const;
    ProgressionPoint ComputeHandlerAnchor(const ConditionalHandler& handler) const;
    ProgressionPoint ComputePairAnchor(const ConditionalHandlerPair& list) const;

    Ref<ContentCollection> m_Content;
    std::unordered_map<Ref<MissionConfig>, int> m_MissionIndices;
    mutable std::unordered_map<Ref<ConditionalConfig>, ProgressionPoint> m_Anchors;
    mutable std::unordered_set<Ref<ConditionalConfig>> m_AnchorsInProgress;
};

} // namespace game
