#include "game/rendering/sky/DynamicCubemapController.h"

#include "engine/animation/Tween.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Texture.h"

namespace game {

DESCRIBE(DynamicCubemapController::MatWithTiling) {
    FIELD(Material);
    FIELD(TexOffsetX);
    FIELD(TexOffsetY);
}

DESCRIBE(DynamicCubemapController) {
    BASE(Component);
    FIELD(MaterialsToTile);
    FIELD(SkyboxFadeTime);
    FIELD(m_SkyboxRenderer);
    FIELD(m_CurrentTexture);
    OPERATION(ApplySkyboxSettings);
    OPERATION(ApplySkyboxOverrideInEditor);
}

void DynamicCubemapController::OnFirstFrame() {
    m_StartPosition = GetObject().Position();
    ApplySkyboxSettings(m_CurrentTexture, true);
}

void DynamicCubemapController::ApplySkyboxSettings(Ref<Texture> skyboxTexture, bool forceSet) {
    if (!skyboxTexture || (!forceSet && skyboxTexture == m_CurrentTexture))
        return;
    m_CurrentTexture = skyboxTexture;
    if (!m_SkyboxRenderer || m_SkyboxRenderer->materials.size() < m_Copies.size())
        return;
    BeginFade();
    for (const auto& copy : m_Copies) {
        copy->properties.Set("_MainTex", skyboxTexture);
        if (forceSet)
            copy->properties.Set("_OldTex", skyboxTexture);
    }
}

// A fade that turns back goes on from the mixture that it had reached.
void DynamicCubemapController::BeginFade() {
    const float impact = m_Copies[0] ? 1 - *m_Copies[0]->properties.Find<float>("_OldTexImpact") : 1;
    for (size_t i = 0; i < m_Copies.size(); ++i) {
        Ref<Material>& shown = m_SkyboxRenderer->materials[i];
        m_Copies[i] = shown->Copy();
        shown = m_Copies[i].get();
        if (i < MaterialsToTile.size())
            MaterialsToTile[i].Material = shown;

        PropertyBlock& values = shown->properties;
        const auto* texture = values.Find<Ref<Texture>>("_MainTex");
        values.Set("_OldTex", texture ? *texture : nullptr);
        const auto* offset = values.Find<Vec4>("_MainTexOffset");
        values.Set("_OldTexOffset", offset ? *offset : Vec4(0));
    }

    if (m_Sequence)
        m_Sequence->Kill();
    SetOldImpact(impact);
    m_Sequence = Tween::Start(*this).Drive([this, impact](float share) { SetOldImpact(impact * (1 - share)); },
                                           impact * SkyboxFadeTime);
}

void DynamicCubemapController::SetOldImpact(float impact) {
    for (const auto& copy : m_Copies)
        copy->properties.Set("_OldTexImpact", impact);
}

void DynamicCubemapController::Scroll(const Vec3& way) const {
    for (const auto& [material, alongX, alongZ] : MaterialsToTile) {
        if (!material)
            return;
        const Vec4 offset(alongX * way.x + alongZ * way.z, 0, 0);
        material->properties.Set("_MainTexOffset", offset);
        material->properties.Set("_OldTexOffset", offset);
    }
}

} // namespace game
