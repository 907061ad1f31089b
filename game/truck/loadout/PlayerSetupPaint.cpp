// PlayerSetup: the truck's renderers and the materials that they wear.
#include "engine/core/Lists.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "game/truck/PlayerSetup.h"
#include "game/truck/loadout/CargoAreaMarker.h"
#include "game/truck/loadout/IWheelExtraRenderers.h"

namespace game {

namespace {

using Renderers = PlayerSetup::Renderers;

// Inactive objects are included, so a part that is switched on later already wears the right
// materials.
Renderers RenderersBelow(Ref<Object> root) {
    return root ? root->FindAllInChildren<Drawable>(Search::IncludeInactive) : Renderers();
}

// Each once, and none that is gone.
template <class T>
void Append(Renderers& list, const std::vector<Ref<T>>& more) {
    for (const Ref<T>& renderer : more)
        if (renderer)
            AddOnce(list, renderer);
}

void ReplaceMaterials(const Renderers& renderers, const MaterialReplacement& replacement,
                      const PlayerSetup::MaterialMapping& matToSource = {}) {
    for (const Ref<Drawable>& renderer : renderers) {
        for (Ref<Material>& material : renderer->materials) {
            const auto found = replacement.find(material && matToSource ? matToSource(material) : material);
            if (found != replacement.end())
                material = found->second;
        }
    }
}

} // namespace

// The replacement leads from the colour now worn to the wanted one, so m_AppliedBodyColorSettings
// must match what is on the truck. No colour gives an empty replacement, which changes nothing.
MaterialReplacement PlayerSetup::ReplacementFor(Ref<BodyColorSettings> color) const {
    if (!color)
        return {};
    const SceneBrightnessLevel level = ForceBrightBodyColor() ? SceneBrightnessLevel::Bright : CarBrightness;
    return color->GetReplacementMaterialsForBrightness(level, m_AppliedBodyColorSettings, m_BaseBodyColorSettings);
}

// bodyRepainted tells whether the colour is to be remembered as the one worn. PreviewConfiguration
// passes false when it merely paints a newly added part. The replacement is worked out before the
// remembered colour changes, as it depends on the old one.
void PlayerSetup::ApplyCarColor(Ref<BodyColorSettings> color, const MaterialMapping& matToSource, bool bodyRepainted) {
    ReplaceMaterials(GetAllRenderers(true), ReplacementFor(color), matToSource);
    // Without a colour the truck still wears the old one, and the next repaint has to start from that.
    if (bodyRepainted && color)
        m_AppliedBodyColorSettings = color;
}

void PlayerSetup::ApplyBrightnessNow() {
    ApplyCarColor(Configuration.BodyColor, {}, true);
}

void PlayerSetup::RecolorAddedElementsToCurrentBrighness(const MaterialReplacement& materialReplacement) {
    // Covered, the materials would be taken for the truck's own.
    SetPackingBodyFull();
    SetPackingTrunkFull();
    // Models without a marker get the replacement handed in; a cargo bed gets one worked out from
    // the current colour. A bed marked for destruction is left alone.
    for (const Ref<Object>& model : m_CarBodyContainer->Children()) {
        const Ref<CargoAreaMarker> marker = model->Get<CargoAreaMarker>();
        if (!marker)
            ReplaceMaterials(RenderersBelow(model), materialReplacement);
        else if (!marker->IsMarkedForDestruction)
            ReplaceMaterials(RenderersBelow(model), ReplacementFor(Configuration.BodyColor));
    }
    // Covers again what was uncovered above, now remembering the new materials.
    ApplyPackingBodyDither();
    ApplyPackingTrunkDither();
}

// Besides the tyres this takes in what components with IWheelExtraRenderers contribute.
Renderers PlayerSetup::WheelRenderers() const {
    Renderers renderers;
    for (const Ref<MeshRenderer>& tyre : m_WheelMeshFilters)
        if (tyre)
            Append(renderers, RenderersBelow(&tyre->GetObject()));
    for (const auto& extra : GetObject().FindAllInChildren<IWheelExtraRenderers>(Search::IncludeInactive))
        Append(renderers, extra->GetExtraRenderers());
    return renderers;
}

// Gathers whatever the paint must reach. Append keeps each renderer once even if several lists
// name it; painted twice, a material could be replaced a second time when the replacement's result
// is itself a key.
Renderers PlayerSetup::GetAllRenderers(bool includeWheels) const {
    Renderers renderers;
    Append(renderers, m_CarBodyRenderers);
    for (const auto& [category, model] : m_CurrentInstances)
        Append(renderers, RenderersBelow(model));
    if (includeWheels)
        Append(renderers, WheelRenderers());
    Append(renderers, m_AdditionalMeshRenderers);
    for (const auto& [slot, model] : m_CurrentSkillInstances)
        Append(renderers, RenderersBelow(model));
    Append(renderers, RenderersBelow(m_SkillPreviewInstance));
    Append(renderers, RenderersBelow(m_HornInstance));
    Append(renderers, m_SkillMeshes.AllMeshFilters());
    return renderers;
}

// Splits the renderers in two: those of the current category are returned, the rest of the truck
// goes to totalCarRenderers, which is emptied first. For Skills the previewed model is
// highlighted, while the models in the slots count as the rest.
Renderers PlayerSetup::GetHighlightedRenderers(CarPartType currentCategory, Renderers& totalCarRenderers) const {
    Renderers highlighted;
    totalCarRenderers.clear();
    Append(totalCarRenderers, m_CarBodyRenderers);
    for (const auto& [category, model] : m_CurrentInstances)
        Append(category == currentCategory ? highlighted : totalCarRenderers, RenderersBelow(model));
    Append(currentCategory == CarPartType::Wheels ? highlighted : totalCarRenderers, WheelRenderers());
    if (currentCategory == CarPartType::Skills)
        Append(highlighted, RenderersBelow(m_SkillPreviewInstance));
    Append(totalCarRenderers, m_AdditionalMeshRenderers);
    for (const auto& [slot, model] : m_CurrentSkillInstances)
        Append(totalCarRenderers, RenderersBelow(model));
    return highlighted;
}

// Needs the packing setup, a dither material, and a bed both as a model and as a setting.
bool PlayerSetup::IsPackingDithered() const {
    return m_PackingSetup && m_PackingTrunkDitherMaterial && PartInstance(CarPartType::CargoSpace) &&
           Configuration.CargoSpace;
}

void PlayerSetup::ApplyPackingTrunkDither() {
    if (!IsPackingDithered())
        return;
    // Remember must come before the dither goes on, or the dither material would be kept as the
    // bed's own.
    m_TrunkCover.Remember(RenderersBelow(PartInstance(CarPartType::CargoSpace)));
    SetPackingTrunkDither();
}

void PlayerSetup::ApplyPackingBodyDither() {
    if (!IsPackingBodyDithered())
        return;
    // The bed has its own cover in m_TrunkCover, so it must not be remembered here as well. The
    // wireframe and the sky keep their looks. A root that is null exempts nothing.
    const std::array exempt{PartInstance(CarPartType::CargoSpace), m_PackingBodyWireframeInstance, SkyboxRoot};
    Renderers body = RenderersBelow(&GetObject());
    std::erase_if(body, [&](const Ref<Drawable>& renderer) {
        const Object& object = renderer->GetObject();
        return !renderer->CanBeCovered() ||
               std::ranges::any_of(exempt, [&](auto root) { return root && object.IsInside(*root); });
    });
    // Remembers the true materials first, as for the trunk.
    m_BodyCover.Remember(body);
    SetPackingBodyDither();
}

} // namespace game
