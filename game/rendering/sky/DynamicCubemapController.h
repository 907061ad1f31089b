// The sky that the truck's windows mirror. It fades from one texture to the next, and its materials scroll as the truck
// moves.
#pragma once

#include "engine/render/Material.h"
#include "game/Game.h"

namespace engine {
class MeshRenderer;
class Texture;
class Tween;
} // namespace engine

namespace game {

class DynamicCubemapController final : public Component {
    DESCRIBED(DynamicCubemapController)

    struct MatWithTiling {
        DESCRIBED(MatWithTiling)
        Ref<engine::Material> Material;
        Vec2 TexOffsetX{0}, TexOffsetY{0}; // for each metre along the world's x, and along its z
    };

    static Ref<DynamicCubemapController> ActiveInstance() { return s_ActiveInstance; }
    Ref<MeshRenderer> SkyboxRenderer() const { return m_SkyboxRenderer; }

    // Forced, it shows at once.
    void ApplySkyboxSettings(Ref<Texture> skyboxTexture, bool forceSet);
    // Only notes it as the one to begin with.
    void ApplySkyboxOverrideInEditor(Ref<Texture> skyboxTexture) { m_CurrentTexture = skyboxTexture; }

    std::vector<MatWithTiling> MaterialsToTile; // the first two are the renderer's
    float SkyboxFadeTime = 1;
    Ref<MeshRenderer> m_SkyboxRenderer; // with two materials
    Ref<Texture> m_CurrentTexture;

private:
    void OnCreate() override { s_ActiveInstance = this; }
    void OnFirstFrame() override;
    void OnFrame() override { Scroll(GetObject().Position() - m_StartPosition); }
    void OnDestroy() override { Scroll(Vec3(0)); }

    void BeginFade();
    void SetOldImpact(float impact);
    void Scroll(const Vec3& way) const;

    static inline Ref<DynamicCubemapController> s_ActiveInstance;
    Vec3 m_StartPosition{0};
    Ref<Tween> m_Sequence;
    std::array<std::unique_ptr<Material>, 2> m_Copies; // the authored materials are shared, and keep their textures
};

} // namespace game
