// What the story knows of a scene without loading it: its points of interest, its gates, its place on the map and its
// scrap.
#pragma once

#include "game/progression/content/ConditionalHandler.h"

namespace engine {
class Sprite;
}

namespace game {

class SceneConfig;

enum class POIExtras { Garage = 0, Scrapyard = 2, SaveCheckpoint = 3, FastTravel = 4, Exchange = 5 };
DESCRIBE_ENUM(POIExtras, Garage, Scrapyard, SaveCheckpoint, FastTravel, Exchange)

// A point of interest.
struct POI {
    DESCRIBED(POI)
    Vec3 MapPosition() const { return PositionOnScene + MapOffset; }
    bool HasExtras(POIExtras extras) const { return std::ranges::count(Extras, extras) > 0; }

    std::string Id; // unique over the whole game
    std::string Address_Key;
    std::vector<POIExtras> Extras;
    ConditionalHandler ExtrasRevealedBy;
    Vec3 PositionOnScene{0};
    Vec3 MapOffset{0};
};

struct POIReference {
    DESCRIBED(POIReference)
    std::vector<std::string> GetTargetPOIs() const;

    Ref<SceneConfig> TargetSceneConfig;
    std::string POI;
};

// An exit to another scene.
struct SceneGatePOI {
    DESCRIBED(SceneGatePOI)
    void SetTargetSceneConfig(Ref<SceneConfig> config); // also forgets the target gate
    std::vector<std::string> GetTargetSceneGateIds() const;
    // True when the gate on the other side is missing or doesn't name this one.
    bool ValidateGateWarningVisible() const;

    std::string Id;
    std::string ZoneName; // translation key, shown to whoever enters through this gate
    Vec3 PositionOnScene{0};
    Ref<SceneConfig> TargetConfig;
    std::string TargetSceneGatePOI;
};

struct SceneGateReference {
    DESCRIBED(SceneGateReference)
    std::vector<std::string> AllSceneGates() const;

    Ref<SceneConfig> TargetConfig;
    std::string TargetSceneGateId;
};

// A pile that is taken once, and can be given back.
struct ScrapPile {
    DESCRIBED(ScrapPile)
    std::string StoredId;
    std::string PackageId; // what it becomes
};

struct RouteSplineEntry {
    DESCRIBED(RouteSplineEntry)
    std::string Id;
    Ref<Object> Prefab;
};

class SceneConfig : public Asset {
    DESCRIBED(SceneConfig)

    // Null when the scene has none of that id.
    const POI* FindPOI(std::string_view id) const;
    const SceneGatePOI* FindSceneGate(std::string_view id) const;
    Ref<Object> GetRouteSplinePrefab(std::string_view id) const;
    // The first on the shortest way to that scene; null when it is this one, or none leads there.
    const SceneGatePOI* GateTowards(const SceneConfig& goal) const;
    // Where to drive in this scene for a point of any: to itself, or to the gate towards it.
    std::optional<Vec3> WayTo(Ref<SceneConfig> goal, std::string_view pointId) const;

    std::vector<std::string> POIIds() const;
    std::vector<std::string> SceneGateIds() const;

    std::vector<POI> POIs;
    std::vector<SceneGatePOI> SceneGates;
    Mat4 LocalToMapMat{1};
    Mat4 FogLocalToMapMat{1}; // identity: the fog lies where the scene does
    Vec2 MapCenter{0};
    Ref<Sprite> FogSprite;
    Ref<Asset> MapSheet;
    Mat4 SheetLocalToMapMat{1};
    std::vector<RouteSplineEntry> RouteSplines;
    std::vector<ScrapPile> ScrapPiles;
};

// An entry of the content's scene list.
struct SceneData {
    DESCRIBED(SceneData)
    bool IsMatch(std::string_view searchString) const;

    std::string SceneName;
    Ref<SceneConfig> Config;
};

} // namespace game
