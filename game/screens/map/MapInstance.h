// A map on the canvas: the artwork or a sheet, fog over what is undiscovered, and a layer for each kind of marker.
#pragma once

#include "game/screens/map/MapMarker.h"

#include <map>

namespace engine {
class Rectangle;
} // namespace engine

namespace game {

class ContentCollection;
class MapSheet;

class MapInstance final : public Component {
    DESCRIBED(MapInstance)

    using Prefabs = std::map<MapMarkerKind, Ref<Object>>;
    struct PlacedMarker {
        MapMarker marker;
        Ref<Object> object;
        Vec3 baseScale;

        Ref<Rectangle> Rect() const; // none if the object is gone
    };

    void Build(std::span<const MapMarker> markers, const Prefabs& prefabs, const Prefabs& sideMissionPrefabs,
               Ref<ContentCollection> content, bool worldMapOnly);
    static Ref<MapSheet> ResolveActiveSheet(Ref<ContentCollection> content);

    const std::vector<PlacedMarker>& Markers() const { return m_Markers; }
    const PlacedMarker* FindMarker(MapMarkerKind kind, std::string_view poiId = {}) const; // the first still there
    Ref<MapSheet> ActiveSheet() const { return m_ActiveSheet; }
    Ref<Rectangle> SheetRect() const { return m_SheetRect; }

    // Keeps the markers at their size on the screen while the map has that scale.
    void ApplyMarkerZoom(float mapScale);
    // Above the fog.
    void PlaceBelowMarkers(Object& overlay);
    void SetKindVisible(MapMarkerKind kind, bool visible);
    bool IsKindVisible(MapMarkerKind kind) const;

private:
    void ApplySheet();
    void BuildFog(const ContentCollection& content, const Object& prefab);
    void InstantiateFog(const SceneConfig& scene, const Object& prefab);
    bool IsShown(const MapMarker& marker, Ref<ContentCollection> content) const;
    void Place(const MapMarker& marker, const Object& prefab);
    Ref<Object> GetOrCreateContainer(MapMarkerKind kind);

    std::map<MapMarkerKind, Ref<Object>> m_KindContainers;
    std::vector<PlacedMarker> m_Markers;
    Ref<MapSheet> m_ActiveSheet;
    Ref<Rectangle> m_SheetRect;
};

} // namespace game
