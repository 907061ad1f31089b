/*
 * Copies the background template below the given root, adds a MapInstance to the copy and has it
 * build itself from two prefab lookups, one of them for side missions.
 */
#include "game/screens/map/MapFactory.h"

namespace game {

DESCRIBE(MapFactory::MarkerPrefabEntry) {
    FIELD(Kind);
    FIELD(Prefab);
    FIELD(SideMissionPrefab);
}

DESCRIBE(MapFactory) {
    BASE(Component);
    FIELD(m_MapBackground);
    FIELD(m_MarkerPrefabs);
}

Ref<MapInstance> MapFactory::GenerateMapHierarchy(Object& root, std::span<const MapMarker> markers,
                                                  Ref<ContentCollection> content, bool worldMapOnly) const {
    // The background has to be assigned, as it is used without a test.
    const Ref<MapInstance> map = m_MapBackground->Copy(&root)->Add<MapInstance>();
    map->Build(markers, BuildPrefabLookup(false), BuildPrefabLookup(true), content, worldMapOnly);
    return map;
}

MapInstance::Prefabs MapFactory::BuildPrefabLookup(bool sideMission) const {
    MapInstance::Prefabs lookup;
    // An entry without a prefab leaves its kind out of the lookup. MapInstance::Build then falls
    // back from the side mission's prefab to the normal one, and without that skips the marker.
    for (const MarkerPrefabEntry& entry : m_MarkerPrefabs)
        if (const Ref<Object> prefab = sideMission ? entry.SideMissionPrefab : entry.Prefab)
            lookup[entry.Kind] = prefab;
    return lookup;
}

} // namespace game
