/*
 * Fills a fresh copy of the map's template in one run of Build: it settles on the sheet or the
 * world map, prepares that background and then places the markers that IsShown lets through. The
 * choice is kept in m_ActiveSheet and has to come first, since both the filter and the positions
 * depend on it. Each kind gets a container when it is first needed, and m_Markers keeps the placed
 * copies with their original scale. Zooming, finding and hiding work on these two afterwards.
 */
#include "game/screens/map/MapInstance.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Rectangle.h"
#include "engine/scene/Scenes.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/progression/content/ContentCollection.h"
#include "game/screens/map/MapMarkerCollector.h"
#include "game/screens/map/MapMarkerContractorIcon.h"
#include "game/screens/map/MapProgressionOverlay.h"
#include "game/screens/map/MapSheet.h"

namespace game {

DESCRIBE(MapInstance) {
    BASE(Component);
    STATE(m_ActiveSheet);
    OPERATION(IsKindVisible);
    OPERATION(SetKindVisible);
}

namespace {

using enum MapMarkerKind;
// From bottom to top. A new kind has to be added here, or its container isn't put in order with
// the others.
constexpr MapMarkerKind k_DrawOrder[] = {Fog,          Garage,         Scrapyard,   Exchange,  FastTravel,
                                         DroppedScrap, DroppedPackage, MissionFrom, MissionTo, PlayerCar};
// On the world map these show even in an undiscovered scene; the other kinds wait for its
// discovery.
constexpr MapMarkerKind k_SeenThroughFog[] = {MissionFrom, MissionTo, PlayerCar, FastTravel};

Ref<Rectangle> CreateCentredRectangle(const std::string& name, Object& parent) {
    return Object::Create(name, &parent)->Add<Rectangle>([](Rectangle& it) {
        it.anchorMin = it.anchorMax = Vec2(0.5f);
    });
}

} // namespace

Ref<Rectangle> MapInstance::PlacedMarker::Rect() const {
    return object ? object->Get<Rectangle>() : nullptr;
}

void MapInstance::Build(std::span<const MapMarker> markers, const Prefabs& prefabs, const Prefabs& sideMissionPrefabs,
                        Ref<ContentCollection> content, bool worldMapOnly) {
    m_ActiveSheet = worldMapOnly ? nullptr : ResolveActiveSheet(content);
    if (m_ActiveSheet) {
        ApplySheet();
    } else {
        // Overlays that are switched off must be found too, or one that was hidden could not come
        // back.
        for (const auto& overlay : GetObject().FindAllInChildren<MapProgressionOverlay>(Search::IncludeInactive))
            overlay->Refresh(ContentManager::ProgressionLogic());
        if (content && prefabs.contains(Fog))
            BuildFog(*content, *prefabs.at(Fog));
    }
    for (const MapMarker& marker : markers) {
        // A side mission's marker takes the normal prefab if its kind has no special one.
        const Prefabs& lookup =
            marker.SideMission && sideMissionPrefabs.contains(marker.Kind) ? sideMissionPrefabs : prefabs;
        if (lookup.contains(marker.Kind) && IsShown(marker, content))
            Place(marker, *lookup.at(marker.Kind));
    }
}

// Goes by the scene that is loaded now. There is no sheet if the content doesn't know that scene
// or its config names none.
Ref<MapSheet> MapInstance::ResolveActiveSheet(Ref<ContentCollection> content) {
    const Ref<SceneConfig> scene = MapMarkerCollector::ResolveSceneConfig(content, Scenes::CurrentName());
    return scene ? scene->MapSheet.As<MapSheet>() : nullptr;
}

void MapInstance::ApplySheet() {
    Ref<Rectangle> artwork;
    for (const Ref<Object>& child : GetObject().Children()) {
        // The first child with a picture and a rectangle lends the sheet its anchors and pivot, so
        // that the sheet's position is measured from the same point.
        if (!artwork && child->Get<Image>())
            artwork = child->Get<Rectangle>();
        child->SetActive(false);
    }
    // Created only after the loop, which would otherwise switch it off along with the template's
    // children.
    m_SheetRect = CreateCentredRectangle("MapSheet", GetObject());
    if (artwork) {
        m_SheetRect->anchorMin = artwork->anchorMin;
        m_SheetRect->anchorMax = artwork->anchorMax;
        m_SheetRect->pivot = artwork->pivot;
    }
    m_SheetRect->anchoredPosition = m_ActiveSheet->Position;
    m_SheetRect->SetSize(m_ActiveSheet->Size);
    const Ref<Image> image = m_SheetRect->GetObject().Add<Image>();
    image->sprite = m_ActiveSheet->Sprite;
    image->isPointerTarget = false;
}

void MapInstance::BuildFog(const ContentCollection& content, const Object& prefab) {
    // Made even if no scene needs fog, so that the kind can still be shown, hidden and asked
    // about.
    GetOrCreateContainer(Fog);
    const Ref<ProgressionLogic> logic = ContentManager::ProgressionLogic();
    // Without progression every scene that has a config counts as undiscovered. The fog-only
    // scenes below are covered whatever the progress.
    for (const SceneData& scene : content.Scenes)
        if (scene.Config && !(logic && logic->IsSceneDiscovered(scene.SceneName)))
            InstantiateFog(*scene.Config, prefab);
    for (const Ref<SceneConfig>& scene : content.FogOnlyScenes)
        if (scene)
            InstantiateFog(*scene, prefab);
}

void MapInstance::InstantiateFog(const SceneConfig& scene, const Object& prefab) {
    const Ref<Object> fog = prefab.Copy(GetOrCreateContainer(Fog));
    if (const Ref<Image> image = fog->Get<Image>(); image && scene.FogSprite) {
        image->sprite = scene.FogSprite;
        image->color = k_White;
        image->fit = ImageFit::Stretch;
    }
    const Ref<Rectangle> rectangle = fog->Get<Rectangle>();
    if (!rectangle)
        return;
    // An identity matrix counts as not set, and the fog then lies where the scene's own matrix
    // puts it.
    const Mat4& matrix = scene.FogLocalToMapMat == Mat4(1) ? scene.LocalToMapMat : scene.FogLocalToMapMat;
    const Mat3 axes(matrix);
    rectangle->SetSize(Vec2(EditorMapController::SingleImageSize));
    rectangle->anchoredPosition = matrix[3];
    fog->SetLocalRotation(LookRotation(axes[2], axes[1]));
    // The matrix is split into position, rotation and scale. A rotation can't mirror, so a
    // negative determinant goes into the sign of x: the columns (-2, 0, 0), (0, 3, 0) and (0, 0,
    // 1) give the scale (-2, 3, 1).
    fog->SetLocalScale({Length(axes[0]) * Sign(glm::determinant(axes)), Length(axes[1]), Length(axes[2])});
}

bool MapInstance::IsShown(const MapMarker& marker, Ref<ContentCollection> content) const {
    // Scenes may share a sheet, so the sheets are compared and not the scenes. Discovery plays no
    // part here.
    if (m_ActiveSheet)
        return marker.Scene && marker.Scene->MapSheet == m_ActiveSheet;
    const Ref<ProgressionLogic> logic = ContentManager::ProgressionLogic();
    if (!logic || !content || std::ranges::count(k_SeenThroughFog, marker.Kind) > 0)
        return true;
    // The marker's scene must be one of the content's; if several entries share its config, one
    // discovered entry is enough.
    return std::ranges::any_of(content->Scenes, [&](const SceneData& scene) {
        return scene.Config && scene.Config == marker.Scene && logic->IsSceneDiscovered(scene.SceneName);
    });
}

// The marker must have a scene, which is used here without a test. A copy without a rectangle
// stays at the prefab's place but is still recorded.
void MapInstance::Place(const MapMarker& marker, const Object& prefab) {
    const Ref<Object> object = prefab.Copy(GetOrCreateContainer(marker.Kind));
    if (const auto icon = object->FindInChildren<MapMarkerContractorIcon>(Search::IncludeInactive))
        icon->Apply(marker.Contractor);
    if (const Ref<Rectangle> rectangle = object->Get<Rectangle>()) {
        const SceneConfig& scene = *marker.Scene;
        rectangle->anchoredPosition = m_ActiveSheet ? EditorMapController::WorldToSheetPosition(scene, marker.WorldPos)
                                                    : EditorMapController::WorldToMapPosition(scene, marker.WorldPos);
        if (marker.Kind == MapMarkerKind::PlayerCar)
            Log::Info("[MAP] car world={} scene={} mapCenter={} sheet={} anchored={}", marker.WorldPos, scene.Name(),
                      scene.MapCenter, m_ActiveSheet ? m_ActiveSheet->Name() : "<none>", rectangle->anchoredPosition);
    }
    m_Markers.push_back({marker, object, object->LocalScale()});
}

Ref<Object> MapInstance::GetOrCreateContainer(MapMarkerKind kind) {
    if (!m_KindContainers.contains(kind)) {
        m_KindContainers[kind] = &CreateCentredRectangle(Format("{}_Markers", kind), GetObject())->GetObject();
        // Moving the existing containers to the end one by one leaves them in drawing order: if
        // Garage joins Fog and PlayerCar, the result is Fog, Garage, PlayerCar. They also end up
        // above the sheet and the template's own children.
        for (const MapMarkerKind layer : k_DrawOrder)
            if (m_KindContainers.contains(layer))
                m_KindContainers[layer]->SetAsLastSibling();
    }
    return m_KindContainers[kind];
}

// An empty id is not a wildcard: it matches only markers without one, such as the truck's. The
// pointer leads into m_Markers, so it holds only until another marker is added.
const MapInstance::PlacedMarker* MapInstance::FindMarker(MapMarkerKind kind, std::string_view poiId) const {
    const auto found = std::ranges::find_if(m_Markers, [&](const PlacedMarker& it) {
        return it.object && it.marker.Kind == kind && it.marker.PoiId == poiId;
    });
    return found == m_Markers.end() ? nullptr : &*found;
}

void MapInstance::ApplyMarkerZoom(float mapScale) {
    // Starts from the recorded scale, so repeated calls don't add up. At a map scale of 2, a
    // marker of scale 1 gets 0.5. The map's scale must not be zero.
    for (const PlacedMarker& placed : m_Markers)
        if (placed.object)
            placed.object->SetLocalScale(placed.baseScale / mapScale);
}

// Call this after Build, because each new container moves all of them, the fog's included, above
// the overlay.
void MapInstance::PlaceBelowMarkers(Object& overlay) {
    overlay.SetParent(&GetObject(), KeepPose::Local);
    // Going last first keeps the overlay from being counted in the markers' indices. With artwork
    // 0, fog 1, garages 2, truck 3 and overlay 4, it then takes index 2 and pushes the garages and
    // the truck up by one.
    overlay.SetAsLastSibling();
    int index = overlay.SiblingIndex();
    for (const auto& [kind, container] : m_KindContainers)
        if (kind != Fog)
            index = std::min(index, container->SiblingIndex());
    overlay.SetSiblingIndex(index);
}

void MapInstance::SetKindVisible(MapMarkerKind kind, bool visible) {
    // A kind without a container is ignored and the wish isn't remembered. The test also keeps the
    // lookup from inserting an empty entry, which PlaceBelowMarkers would trip over.
    if (m_KindContainers.contains(kind))
        m_KindContainers[kind]->SetActive(visible);
}

bool MapInstance::IsKindVisible(MapMarkerKind kind) const {
    return m_KindContainers.contains(kind) && m_KindContainers.at(kind)->IsActiveSelf();
}

} // namespace game
