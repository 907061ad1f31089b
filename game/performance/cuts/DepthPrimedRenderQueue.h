// While a camera is primed, draws the renderer beside it after all solid things, which keeps it out of the depth
// texture.
#pragma once

#include "game/Game.h"

namespace engine {
class Drawable;
class Material;
} // namespace engine

namespace game {

class DepthPrimedRenderQueue final : public Component {
    DESCRIBED(DepthPrimedRenderQueue)

    static constexpr int PrimedQueue = 2505;

    // Shared by all renderers, until the run ends.
    static Ref<Material> GetCopy(Ref<Material> source);
    void Apply(bool primed);

    static void ResetCache() { RunStatic::ResetAllOf<DepthPrimedRenderQueue>(); }
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnPrimingChanged();

    Ref<Drawable> m_Renderer;
};

} // namespace game
