// Something whose texture holds its unlit and lit looks above each other. The strongest source near it picks one.
#pragma once

#include "game/Game.h"

#include <map>

namespace engine {
class Drawable;
class Material;
} // namespace engine

namespace game {

class LightTextureOffset;

class Offsetable final : public Component {
    DESCRIBED(Offsetable)

    static constexpr std::string_view k_OffsetProperty = "_MainTexOffsetY";

    // An offset of 0 takes back what that light gave.
    void ApplyOffset(float offset, Ref<LightTextureOffset> light);
    float CurrentOffset() const { return m_CurrentOffset; }
    static int GetHashFromOffset(float offset) { return int(offset * 100 + 0.5f); }

    std::vector<int> m_MaterialIndices{0};

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    static Ref<Material> Shifted(const Material& material, float offset);

    Ref<Drawable> m_Renderer;
    float m_CurrentOffset = 0;
    std::vector<std::pair<Ref<LightTextureOffset>, float>> m_AffectingLights;

    static PerRun<std::map<std::string, std::unique_ptr<Material>>> s_CachedMaterialNameWithOffset;
};

} // namespace game
