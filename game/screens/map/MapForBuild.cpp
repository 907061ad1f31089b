/*
 * Offers two operations that thin out the hierarchy below this object for good, one taking
 * components and the other whole objects.
 */
#include "game/screens/map/MapForBuild.h"

#include "game/rendering/looks/WallpaperChanger.h"

namespace game {

DESCRIBE(MapForBuild) {
    BASE(Component);
    OPERATION(RemoveWallpapers);
    OPERATION(RemoveInactive);
}

namespace {

void RemoveInactiveBelow(Object& parent) {
    // Walks a copy of the list, because destroying a child changes the parent's own.
    for (const Ref<Object>& child : std::vector(parent.Children())) {
        RemoveInactiveBelow(*child);
        if (!child->IsActive())
            child->DestroyNow();
    }
}

} // namespace

void MapForBuild::RemoveWallpapers() {
    // Only the changer components go; the objects that carried them stay.
    for (const Ref<Object>& child : GetObject().Children())
        for (const Ref<WallpaperChanger>& changer : child->GetAll<WallpaperChanger>())
            changer->DestroyNow();
}

void MapForBuild::RemoveInactive() {
    RemoveInactiveBelow(GetObject());
}

} // namespace game
