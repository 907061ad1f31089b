/*
 * Sums the weighted colours of the active highlights at the object's position and writes the
 * material's own colour plus that sum to the renderer's property block. This runs in each frame,
 * also when no highlight reaches the object, which takes back an earlier addition.
 */
#include "game/rendering/lights/SuperReflectiveMesh.h"

#include "engine/render/Drawable.h"
#include "engine/render/Material.h"
#include "game/rendering/lights/FarHighlight.h"

namespace game {

DESCRIBE(SuperReflectiveMesh) {
    BASE(Component);
    FIELD(MaterialIndexForReflections);
    FIELD(Intensity);
    FIELD(MaxAddedColor);
}

void SuperReflectiveMesh::OnCreate() {
    m_Renderer = Get<Drawable>();
}

void SuperReflectiveMesh::UpdateMaterialProp() {
    if (!m_Renderer || std::size_t(MaterialIndexForReflections) >= m_Renderer->materials.size())
        return;
    if (!m_OriginalMaterial)
        m_OriginalMaterial = m_Renderer->materials[MaterialIndexForReflections];

    Vec4 added(0);
    for (const FarHighlight* highlight : FarHighlight::ActiveHighlights())
        if (const std::optional<float> weight = highlight->WeightAt(GetObject().Position())) {
            const auto [r, g, b, a] = highlight->AddedColor * (*weight * Intensity);
            // The limit holds per component after each highlight: 7 + 5 becomes 10 by default. The
            // material's own colour is added later and is not limited.
            added = glm::min(added + Vec4(r, g, b, a), MaxAddedColor);
        }
    const Color* own = m_OriginalMaterial ? m_OriginalMaterial->properties.Find<Color>("_Color") : nullptr;
    m_Renderer->Properties(MaterialIndexForReflections)
        .Set("_Color", (own ? *own : k_White) + Color{added.x, added.y, added.z, added.w});
}

} // namespace game
