/*
 * Looks up the points, gates and route splines of a scene by id, and finds the way from one scene
 * to another through their gates. WayTo ties these together: it takes a point's position within
 * its own scene and otherwise asks GateTowards which gate to leave by. The lists of ids and the
 * gate warning serve whoever fills in the references between scenes.
 */
#include "game/progression/content/SceneConfig.h"

#include "engine/canvas/Sprite.h"
#include "engine/scene/Object.h"

namespace game {

DESCRIBE(POI) {
    FIELD(Id);
    FIELD(Address_Key);
    FIELD(Extras);
    FIELD(ExtrasRevealedBy);
    FIELD(PositionOnScene);
    FIELD(MapOffset);
}

DESCRIBE(POIReference) {
    FIELD(TargetSceneConfig);
    FIELD(POI);
}

DESCRIBE(SceneGatePOI) {
    FIELD(Id);
    FIELD(ZoneName);
    FIELD(PositionOnScene);
    FIELD(TargetConfig);
    FIELD(TargetSceneGatePOI);
}

DESCRIBE(SceneGateReference) {
    FIELD(TargetConfig);
    FIELD(TargetSceneGateId);
}

DESCRIBE(ScrapPile) {
    FIELD(StoredId);
    FIELD(PackageId);
}

DESCRIBE(RouteSplineEntry) {
    FIELD(Id);
    FIELD(Prefab);
}

DESCRIBE(SceneConfig) {
    BASE(Asset);
    FIELD(POIs);
    FIELD(SceneGates);
    FIELD(LocalToMapMat);
    FIELD(FogLocalToMapMat);
    FIELD(MapCenter);
    FIELD(FogSprite);
    FIELD(MapSheet);
    FIELD(SheetLocalToMapMat);
    FIELD(RouteSplines);
    FIELD(ScrapPiles);
}

DESCRIBE(SceneData) {
    FIELD(SceneName);
    FIELD(Config);
}

namespace {

template <class Record>
const Record* FindById(const std::vector<Record>& records, std::string_view id) {
    // The first of several equal ids wins. The result points into the vector itself, so it is
    // valid only until records are added or removed.
    const auto found = std::ranges::find(records, id, &Record::Id);
    return found == records.end() ? nullptr : &*found;
}

template <class Record>
std::vector<std::string> IdsOf(const std::vector<Record>& records) {
    std::vector<std::string> ids;
    for (const Record& record : records)
        ids.push_back(record.Id);
    return ids;
}

} // namespace

const POI* SceneConfig::FindPOI(std::string_view id) const {
    return FindById(POIs, id);
}

const SceneGatePOI* SceneConfig::FindSceneGate(std::string_view id) const {
    return FindById(SceneGates, id);
}

Ref<Object> SceneConfig::GetRouteSplinePrefab(std::string_view id) const {
    // An empty id is turned away first, since it would match an entry whose own id was left empty.
    const RouteSplineEntry* entry = id.empty() ? nullptr : FindById(RouteSplines, id);
    return entry ? entry->Prefab : nullptr;
}

// A breadth-first search in which ways is both the queue and the list of scenes already reached.
// If A has gates to B and C, and B has one to D, ways grows to A, B, C, D, and D carries A's gate
// to B, which is the answer.
const SceneGatePOI* SceneConfig::GateTowards(const SceneConfig& goal) const {
    struct Way {
        const SceneConfig* end;
        const SceneGatePOI* firstGate;
    };
    std::vector<Way> ways{{this, nullptr}}; // the shortest to each scene, the nearest first
    for (size_t i = 0; i < ways.size(); ++i) {
        // Copied and not referenced, because push_back below can move the elements of ways.
        const auto [scene, firstGate] = ways[i];
        if (scene == &goal)
            return firstGate;
        // A scene enters ways once, by the first way found, which ends the search when gates lead
        // in circles. Only the start has no firstGate, so its own gates begin the ways and later
        // scenes pass theirs on.
        for (const SceneGatePOI& gate : scene->SceneGates)
            if (gate.TargetConfig && std::ranges::count(ways, gate.TargetConfig.Get(), &Way::end) == 0)
                ways.push_back({gate.TargetConfig.Get(), firstGate ? firstGate : &gate});
    }
    return nullptr;
}

std::optional<Vec3> SceneConfig::WayTo(Ref<SceneConfig> goal, std::string_view pointId) const {
    if (const POI* point = goal == this ? FindPOI(pointId) : nullptr)
        return point->PositionOnScene;
    // When the goal is this scene but lacks the point, GateTowards gives null and the result is
    // empty. For another scene the point isn't looked up, only the gate.
    if (const SceneGatePOI* gate = goal ? GateTowards(*goal) : nullptr)
        return gate->PositionOnScene;
    return std::nullopt;
}

std::vector<std::string> SceneConfig::POIIds() const {
    return IdsOf(POIs);
}

std::vector<std::string> SceneConfig::SceneGateIds() const {
    return IdsOf(SceneGates);
}

std::vector<std::string> POIReference::GetTargetPOIs() const {
    return TargetSceneConfig ? TargetSceneConfig->POIIds() : std::vector<std::string>();
}

// The old gate id belongs to the old scene. It is cleared even when the same scene is set again.
void SceneGatePOI::SetTargetSceneConfig(Ref<SceneConfig> config) {
    TargetConfig = config;
    TargetSceneGatePOI.clear();
}

std::vector<std::string> SceneGatePOI::GetTargetSceneGateIds() const {
    return TargetConfig ? TargetConfig->SceneGateIds() : std::vector<std::string>();
}

bool SceneGatePOI::ValidateGateWarningVisible() const {
    // A gate without a target gives no warning, so callers that need one must test TargetConfig
    // themselves, as StoryCheck::CheckScene does.
    if (!TargetConfig)
        return false;
    const SceneGatePOI* partner = TargetConfig->FindSceneGate(TargetSceneGatePOI);
    // The test for empty keeps two gates without ids from passing as partners.
    return !partner || partner->TargetSceneGatePOI.empty() || partner->TargetSceneGatePOI != Id;
}

std::vector<std::string> SceneGateReference::AllSceneGates() const {
    return TargetConfig ? TargetConfig->SceneGateIds() : std::vector<std::string>();
}

bool SceneData::IsMatch(std::string_view searchString) const {
    const std::string wanted = ToLower(searchString);
    return Contains(ToLower(SceneName), wanted) || (Config && Contains(ToLower(Config->Name()), wanted));
}

} // namespace game
