// One thing that a map shows, at its place in a scene.
#pragma once

#include "game/foundation/kinds/ContractorKey.h"

namespace game {

class SceneConfig;

enum class MapMarkerKind {
    MissionFrom,
    MissionTo,
    Garage,
    Scrapyard,
    PlayerCar,
    Fog,
    DroppedPackage,
    DroppedScrap,
    FastTravel,
    Exchange
};
DESCRIBE_ENUM(MapMarkerKind, MissionFrom, MissionTo, Garage, Scrapyard, PlayerCar, Fog, DroppedPackage, DroppedScrap,
              FastTravel, Exchange)

struct MapMarker {
    MapMarkerKind Kind = MapMarkerKind::MissionFrom;
    Ref<SceneConfig> Scene;
    Vec3 WorldPos{0};
    std::string PoiId; // of a dropped package its id; empty for the truck
    ContractorKey Contractor = ContractorKey::Default;
    bool SideMission = false;
};

} // namespace game
