// The surfaces that a vehicle knows, and how to recognise each.
#pragma once

#include "game/Game.h"

namespace game {

class SurfacePreset;

struct SurfaceMap {
    DESCRIBED(SurfaceMap)

    std::string name; // for people only
    Ref<SurfacePreset> surfacePreset;
    std::vector<std::string> tags;          // of objects that are of this surface
    std::vector<int> terrainTextureIndices; // layers of a terrain that are
};

class GroundDetectionPreset : public Asset {
    DESCRIBED(GroundDetectionPreset)

    void Validate(Validation& validation) override;

    Ref<Object> particlePrefab, chunkPrefab; // templates of the dust and the thrown dirt
    Ref<SurfacePreset> fallbackSurfacePreset;
    std::vector<SurfaceMap> surfaceMaps; // a wheel's forced terrain index counts in this list
};

} // namespace game
