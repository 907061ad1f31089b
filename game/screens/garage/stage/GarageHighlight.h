// Makes some renderers of the garage's truck stand out: they mark the stencil, and an overlay dims the others.
#pragma once

#include "game/Game.h"

namespace engine {
class Drawable;
class Material;
} // namespace engine

namespace game {

class GarageHighlight {
public:
    GarageHighlight();
    ~GarageHighlight();

    void Apply(std::span<const Ref<Drawable>> highlighted, std::span<const Ref<Drawable>> others,
               Ref<Material> overlay);
    // What a copy was made of; any other material is its own source.
    Ref<Material> SourceOf(Ref<Material> material) const;

private:
    // By source: made once, and never of another copy, so a repaint leaves nothing to throw away.
    using Copies = std::unordered_map<Ref<Material>, std::unique_ptr<Material>>;
    Ref<Material> CopyFor(const Drawable& renderer, bool isSelected);

    Copies m_MatToSelectionMat, m_MatToNeutralMat;
    std::unordered_map<Ref<Material>, Ref<Material>> m_MatToSourceMat;
};

} // namespace game
