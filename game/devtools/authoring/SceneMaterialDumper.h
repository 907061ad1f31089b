// Reports the renderers, materials, shaders and cameras of the scene, and switches renderers off to see what they cost.
#pragma once

#include "game/Game.h"

namespace engine {
class Drawable;
} // namespace engine

namespace game {

class SceneMaterialDumper final : public Component {
    DESCRIBED(SceneMaterialDumper)

    void Dump() const;
    void ApplyGpuInstancingByThreshold() const;
    void DisableRenderersWithShadersNotInWhitelist();
    void RestoreRenderersDisabledByShaderFilter();
    void LogStandardMaterials() const;

    bool includeInactive = false;
    int topKeywordsPerShader = 8;
    bool writeToFile = true;
    int instancingThreshold = 100; // uses of a material
    std::vector<std::string> allowedShaderNames;

private:
    std::vector<Ref<Drawable>> Renderers() const;
    std::vector<Ref<Drawable>> CountedRenderers() const;

    std::vector<Ref<Drawable>> _disabledByShaderFilter;
};

} // namespace game
