/*
 * Gives drawables replacement material lists so that chosen ones carry one set of stencil values
 * and the rest another, with an overlay on top. Apply replaces the whole list and builds it from
 * the first material. CopyFor makes a copy on first need and reuses it later, while SourceOf leads
 * from a copy back to its source, which lets Apply run again on drawables it has already changed.
 */
#include "game/screens/garage/stage/GarageHighlight.h"

#include "engine/render/Drawable.h"
#include "engine/render/Material.h"

namespace game {

namespace {

struct StencilProperty {
    const char* name;
    float selected, neutral;
};
constexpr StencilProperty k_Stencil[] = {{"_Stencil", 8, 0},       {"_ReadMask", 8, 255}, {"_WriteMask", 8, 255},
                                         {"_StencilCompOp", 0, 0}, {"_StencilOp", 2, 0},  {"_StencilFail", 0, 0},
                                         {"_StencilZFail", 0, 0}};

bool CanBeHighlighted(const Drawable& renderer) {
    return !renderer.materials.empty() && renderer.materials[0] && renderer.CanBeCovered();
}

} // namespace

GarageHighlight::GarageHighlight() = default;
GarageHighlight::~GarageHighlight() = default;

void GarageHighlight::Apply(std::span<const Ref<Drawable>> highlighted, std::span<const Ref<Drawable>> others,
                            Ref<Material> overlay) {
    for (const Ref<Drawable>& renderer : others)
        if (CanBeHighlighted(*renderer))
            renderer->materials = {CopyFor(*renderer, false), overlay};
    // This loop runs second, so a drawable in both lists ends up highlighted and without the
    // overlay.
    for (const Ref<Drawable>& renderer : highlighted)
        if (CanBeHighlighted(*renderer))
            renderer->materials = {CopyFor(*renderer, true)};
}

Ref<Material> GarageHighlight::SourceOf(Ref<Material> material) const {
    const auto found = m_MatToSourceMat.find(material);
    return found == m_MatToSourceMat.end() ? material : found->second;
}

Ref<Material> GarageHighlight::CopyFor(const Drawable& renderer, bool isSelected) {
    // After an earlier Apply the first material is itself a copy, so the maps are searched by its
    // source instead.
    const Ref<Material> source = SourceOf(renderer.materials[0]);
    std::unique_ptr<Material>& copy = (isSelected ? m_MatToSelectionMat : m_MatToNeutralMat)[source];
    if (!copy) {
        copy = source->Copy();
        for (const StencilProperty& property : k_Stencil)
            copy->properties.Set(property.name, isSelected ? property.selected : property.neutral);
        // The copy's address can serve as a key because the unique_ptr in the map keeps the copy
        // alive.
        m_MatToSourceMat[copy.get()] = source;
    }
    return copy.get();
}

} // namespace game
