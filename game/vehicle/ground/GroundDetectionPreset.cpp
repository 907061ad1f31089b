/*
 * Lists the fields of the surface maps and their preset, and checks the references that ground
 * detection follows from them.
 */
#include "game/vehicle/ground/GroundDetectionPreset.h"

#include "engine/scene/Validation.h"
#include "game/vehicle/ground/SurfacePreset.h"

namespace game {

DESCRIBE(SurfaceMap) {
    FIELD(name);
    FIELD(surfacePreset);
    FIELD(tags);
    FIELD(terrainTextureIndices);
}

DESCRIBE(GroundDetectionPreset) {
    BASE(Asset);
    FIELD(particlePrefab);
    FIELD(chunkPrefab);
    FIELD(fallbackSurfacePreset);
    FIELD(surfaceMaps);
}

// Reports each gap and goes on, so one run can show several.
void GroundDetectionPreset::Validate(Validation& validation) {
    if (!fallbackSurfacePreset)
        validation.Error("\"{}\" has no fallback surface", Name());
    if (surfaceMaps.empty())
        validation.Error("\"{}\" has no surface maps", Name());
    for (const SurfaceMap& map : surfaceMaps) {
        // The friction check must stay in the else branch, as it reads through the surface.
        // Without friction, ground detection would apply nothing of that surface.
        if (!map.surfacePreset)
            validation.Error("the surface map \"{}\" has no surface", map.name);
        else if (!map.surfacePreset->frictionPreset)
            validation.Error("the surface \"{}\" has no friction preset", map.surfacePreset->Name());
    }
}

} // namespace game
