// A detailed map, which takes the place of the world map while the truck is in a scene that names it.
#pragma once

#include "game/screens/map/EditorMapController.h"

namespace engine {
class Sprite;
} // namespace engine

namespace game {

class MapSheet final : public Asset {
    DESCRIBED(MapSheet)

    Ref<engine::Sprite> Sprite;
    Vec2 Position = EditorMapController::SheetPosition;
    Vec2 Size = EditorMapController::SheetSize;
};

} // namespace game
