// Keeps the discs of the map's markers apart, and names those beside which there is room. Nothing lies over a name.
#pragma once

#include "game/screens/map/MapInstance.h"

namespace game {

class MapSigns {
public:
    // After the markers have got their size for that scale of the map.
    static void Arrange(const Object& map, const std::vector<MapInstance::PlacedMarker>& markers, float mapScale);
};

} // namespace game
