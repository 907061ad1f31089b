/*
 * Answers questions about the authored lists: where points are, who gives a collectible and which
 * missions lead to which. The centre is a backward walk over reveal conditions; the order of side
 * missions, the visit of earlier steps and the list of car parts all build on its result. It reads
 * authored data alone, not the progress of a save. Empty entries in the lists are tolerated and
 * skipped.
 */
#include "game/progression/content/ContentCollection.h"

#include "game/progression/content/StoryCheck.h"

#include <map>
#include <unordered_set>

namespace game {

DESCRIBE(ContentCollection::FastTravelRoute) {
    FIELD(From);
    FIELD(To);
    FIELD(Minutes);
    FIELD(Seconds);
}

DESCRIBE(ContentCollection) {
    BASE(Asset);
    FIELD(MenuScene);
    FIELD(Scenes);
    FIELD(FogOnlyScenes);
    FIELD(Missions);
    FIELD(ForceSaveLoadout);
    FIELD(Dialogs);
    FIELD(LoreDialogs);
    FIELD(Variables);
    FIELD(ZiderVariables);
    FIELD(Collectibles);
    FIELD(FastTravelDefaultSeconds);
    FIELD(FastTravelRoutes);
}

namespace {

// Walks conditions backwards from a mission and gathers the missions on the way.
class RevealChain {
public:
    // The whole walk runs in the constructor. The mission itself counts as visited from the start,
    // so a loop that leads back to it ends there and it never appears in its own chain.
    RevealChain(const ContentCollection& content, Ref<MissionConfig> mission) : m_Content(content), m_Visited{mission} {
        Follow(mission->RevealedBy.Condition);
    }
    std::vector<Ref<MissionConfig>> missions;

private:
    void Follow(Ref<ConditionalConfig> record) {
        // Stops loops, and keeps a record that several branches share from being gathered twice.
        if (!record || !m_Visited.insert(record).second)
            return;
        if (const auto mission = record.As<MissionConfig>()) {
            // An unlisted mission ends its branch: neither it nor what reveals it is gathered.
            if (m_Content.IndexOf(mission) < 0)
                return;
            // Adding the mission after the recursion puts causes first. If A reveals B and B
            // reveals C, the chain of C is A, B.
            Follow(mission->RevealedBy.Condition);
            missions.push_back(mission);
        } else if (const auto dialog = record.As<DialogConfig>()) {
            FollowEnablers(dialog->Conditions);
        } else if (const auto variable = record.As<VariableConfig>()) {
            FollowEnablers(variable->ConditionalPair);
        } else if (const auto collectible = record.As<CollectibleConfig>()) {
            // A mission that gives the collectible takes precedence over a dialog. With no giver
            // at all, Follow gets null and returns.
            if (const auto giver = m_Content.FindCollectibleGiver(collectible))
                Follow(giver);
            else
                Follow(m_Content.FindCollectibleGiverDialog(collectible));
        }
    }

    // Only as many as the list needs, the first ones.
    void FollowEnablers(const ConditionalHandlerPair& list) {
        // Pairs without an enabler count as satisfied in advance. With a minimum of 2 and one such
        // pair, only the first real enabler is followed. Disablers are ignored, as they can't lead
        // to anything.
        auto satisfied =
            std::ranges::count_if(list.Conditions, [](const auto& pair) { return !pair.Enabler.Condition; });
        for (const ConditionalPair& pair : list.Conditions)
            if (pair.Enabler.Condition && satisfied++ < list.MinRequirements)
                Follow(pair.Enabler.Condition);
    }

    const ContentCollection& m_Content;
    std::unordered_set<Ref<ConditionalConfig>> m_Visited;
};

} // namespace

std::vector<Ref<VariableConfig>> ContentCollection::AllVariables() const {
    std::vector<Ref<VariableConfig>> all = Variables;
    all.insert(all.end(), ZiderVariables.begin(), ZiderVariables.end());
    return all;
}

std::vector<const POI*> ContentCollection::GetFastTravelPOIs() const {
    std::vector<const POI*> points;
    // Several entries may share one config, whose points must be returned only once. The result
    // points into the configs, so it must not outlive their lists of points.
    std::unordered_set<Ref<SceneConfig>> taken;
    for (const SceneData& scene : Scenes)
        if (scene.Config && taken.insert(scene.Config).second)
            for (const POI& point : scene.Config->POIs)
                if (point.HasExtras(POIExtras::FastTravel))
                    points.push_back(&point);
    return points;
}

const POI* ContentCollection::FindPOI(std::string_view scenePoiPath, Ref<SceneConfig> fallbackSceneConfig) const {
    const size_t slash = scenePoiPath.find('/');
    const bool namesScene = slash != std::string_view::npos;
    // "Town/Garage" looks for "Garage" in the scene config named "Town"; a bare "Garage" is sought
    // in the fallback. The first matching entry settles the answer, even when its config lacks the
    // point.
    for (const auto& [name, config] : Scenes)
        if (config && (namesScene ? config->Name() == scenePoiPath.substr(0, slash) : config == fallbackSceneConfig))
            return config->FindPOI(namesScene ? scenePoiPath.substr(slash + 1) : scenePoiPath);
    return nullptr;
}

std::vector<Ref<MissionConfig>> ContentCollection::GetRevealChain(Ref<MissionConfig> mission) const {
    return mission ? RevealChain(*this, mission).missions : std::vector<Ref<MissionConfig>>();
}

std::vector<Ref<MissionConfig>> ContentCollection::GetSideMissionsInRevealOrder() const {
    // By the story mission that opens their line, by that line, by their depth in it, and as authored.
    std::map<std::array<int, 4>, Ref<MissionConfig>> sorted;
    for (int index = 0; index < std::ssize(Missions); ++index) {
        if (!Missions[index] || !Missions[index]->IsSideMission)
            continue;
        // The chain runs from the earliest mission on, so story missions before the first side
        // mission set the story, and that side mission sets the line. Say story missions 0 and 3
        // lead to side mission 5, which reveals 8. Then 5 gets the key {3, 5, 0, 5} and 8 gets {3,
        // 5, 1, 8}, so 8 follows 5. A side mission with no other before it forms its own line.
        int story = -1, line = index, depth = 0;
        for (const auto& earlier : GetRevealChain(Missions[index])) {
            if (depth == 0 && earlier->IsSideMission)
                line = IndexOf(earlier);
            else if (depth == 0)
                story = std::max(story, IndexOf(earlier));
            depth += earlier->IsSideMission;
        }
        // The index at the end makes each key unique; without it, two missions at the same depth
        // of a line would overwrite each other.
        sorted[{story, line, depth, index}] = Missions[index];
    }
    std::vector<Ref<MissionConfig>> missions;
    for (const auto& [key, mission] : sorted)
        missions.push_back(mission);
    return missions;
}

Ref<MissionConfig> ContentCollection::FindCollectibleGiver(Ref<CollectibleConfig> collectible) const {
    // The flag decides: a collectible still set on a step that has it switched off isn't given.
    const auto gives = [&](const MissionStep& step) {
        return step.GiveCollectible && step.CollectibleToGive == collectible;
    };
    for (const auto& mission : Missions)
        if (mission && std::ranges::any_of(mission->Steps, gives))
            return mission;
    return nullptr;
}

Ref<DialogConfig> ContentCollection::FindCollectibleGiverDialog(Ref<CollectibleConfig> collectible) const {
    for (const auto* list : {&Dialogs, &LoreDialogs})
        for (const auto& dialog : *list)
            if (dialog && std::ranges::count(dialog->CollectiblesToGive, collectible) > 0)
                return dialog;
    return nullptr;
}

// The mission must not be null, though GetRevealChain would accept that. An index past the end
// visits all its steps, and zero or less visits none of them.
void ContentCollection::ForEachStepBefore(Ref<MissionConfig> mission, int stepIndex,
                                          const std::function<void(const MissionStep&)>& action) const {
    for (const auto& earlier : GetRevealChain(mission))
        std::ranges::for_each(earlier->Steps, action);
    for (int index = 0; index < std::min(stepIndex, mission->StepCount()); ++index)
        action(mission->Steps[index]);
}

std::vector<std::string> ContentCollection::CollectCarPartsToUnlockBefore(Ref<MissionConfig> mission,
                                                                          int stepIndex) const {
    OrderedSet<std::string> parts;
    ForEachStepBefore(mission, stepIndex, [&](const MissionStep& step) {
        // Parts listed on a step count only while its UnlockCarParts is set. The set drops those
        // that several steps unlock.
        for (const std::string& part : step.CarPartsToUnlock)
            if (step.UnlockCarParts && !part.empty())
                parts.Insert(part);
    });
    return {parts.begin(), parts.end()};
}

int ContentCollection::IndexOf(Ref<MissionConfig> mission) const {
    const auto found = std::ranges::find(Missions, mission);
    // Null is turned away explicitly, since the search would find it if the list had an empty
    // entry.
    return mission && found != Missions.end() ? int(found - Missions.begin()) : -1;
}

void ContentCollection::Validate(Validation& validation) {
    StoryCheck(*this, validation).Run();
}

} // namespace game
