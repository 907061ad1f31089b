// Builds maps, for the journal and for the list of stops, out of the world map's template and those of the markers.
#pragma once

#include "game/screens/map/MapInstance.h"

namespace game {

class MapFactory final : public Component {
    DESCRIBED(MapFactory)

    struct MarkerPrefabEntry {
        DESCRIBED(MarkerPrefabEntry)
        MapMarkerKind Kind = MapMarkerKind::MissionFrom;
        Ref<Object> Prefab, SideMissionPrefab;
    };

    // The map is the caller's to destroy. It doesn't follow what changes afterwards.
    Ref<MapInstance> GenerateMapHierarchy(Object& root, std::span<const MapMarker> markers,
                                          Ref<ContentCollection> content, bool worldMapOnly) const;
    MapInstance::Prefabs BuildPrefabLookup(bool sideMission) const; // of two for a kind, the later

private:
    Ref<Object> m_MapBackground;
    std::vector<MarkerPrefabEntry> m_MarkerPrefabs;
};

} // namespace game
