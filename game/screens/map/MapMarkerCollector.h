// Decides which markers a map shows. Without content there are none.
#pragma once

#include "game/screens/map/MapMarker.h"

namespace game {

class ContentCollection;
class MissionKeeper;
class PlayerCar;

class MapMarkerCollector {
public:
    using Markers = std::vector<MapMarker>;

    // The journal's: the running mission's steps, or else where missions begin; services, lost cargo, the truck.
    static Markers CollectForPreview(Ref<ContentCollection> content, Ref<MissionKeeper> activeMission,
                                     bool showCarPosition);
    // The stops that have been found, and the truck.
    static Markers CollectForFastTravel(Ref<ContentCollection> content);

    // On the world map, also in a scene that has a sheet.
    static std::optional<Vec2> TryGetPlayerCarMapPosition(Ref<ContentCollection> content);
    static Ref<SceneConfig> ResolvePlayerCarScene(Ref<ContentCollection> content, Ref<PlayerCar> playerCar);
    static Ref<SceneConfig> ResolveSceneConfig(Ref<ContentCollection> content, std::string_view sceneName);
};

} // namespace game
