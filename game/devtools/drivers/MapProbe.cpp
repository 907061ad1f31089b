#include "game/devtools/drivers/MapProbe.h"

#include "engine/canvas/Rectangle.h"
#include "engine/console/ValuePath.h"
#include "engine/scene/World.h"
#include "game/screens/map/MapInstance.h"
#include "game/session/QuorinSceneManager.h"
#include "game/truck/PlayerCar.h"

namespace game {

DESCRIBE(MapProbe) {
    OPERATION(TruckError);
    OPERATION(TruckPin);
}

namespace {

// What the "map" line of both valleys' recipes draws, as (z, -x). It is said again here, and not taken from the scenes'
// matrices, because those are what is checked.
constexpr Rect k_Pictured{{-10, -95}, {1630, 105}};

MapInstance& OpenMap() {
    const Ref<MapInstance> map = World::FindFirst<MapInstance>();
    if (!map || !map->FindMarker(MapMarkerKind::PlayerCar))
        throw ValueAbsent("no map shows the truck");
    return *map;
}

} // namespace

Vec2 MapProbe::TruckPin() {
    return OpenMap().FindMarker(MapMarkerKind::PlayerCar)->Rect()->CanvasPosition();
}

float MapProbe::TruckError() {
    Ref<Rectangle> picture;
    for (const Ref<Rectangle> it : OpenMap().GetObject().FindAllInChildren<Rectangle>())
        if (!picture && it->Name() == QuorinSceneManager::CurrentScene())
            picture = it;
    const Rect area = picture->CanvasRect();
    const Vec3 truck = PlayerCar::ActiveInstance()->GetObject().Position();
    return glm::distance(k_Pictured.At((TruckPin() - area.min) / area.Size()), Vec2(truck.z, -truck.x));
}

} // namespace game
