/*
 * Swaps the materials of remembered renderers for a cover and back. Remember must run while they
 * wear their own, or Uncover would restore the cover; renderers gone since then are passed over.
 */
#include "game/truck/loadout/MaterialCover.h"

#include "engine/render/Drawable.h"

namespace game {

void MaterialCover::Remember(const std::vector<Ref<Drawable>>& renderers) {
    m_Worn.clear();
    for (const Ref<Drawable>& renderer : renderers)
        m_Worn.push_back({renderer, renderer->materials});
}

void MaterialCover::Cover(Ref<Material> cover) const {
    for (const Worn& worn : m_Worn)
        if (worn.renderer)
            std::ranges::fill(worn.renderer->materials, cover);
}

void MaterialCover::Uncover() const {
    for (const Worn& worn : m_Worn)
        if (worn.renderer)
            worn.renderer->materials = worn.materials;
}

} // namespace game
