// How a mesh is shaded. Shared and compared by identity: what one drawable alone shall show goes into its own block.
#pragma once

#include "engine/render/PropertyBlock.h"
#include "engine/render/Shading.h"
#include "engine/scene/Asset.h"

namespace engine {

class Material : public Asset {
    DESCRIBED(Material)

    bool HasKeyword(std::string_view keyword) const { return std::ranges::find(keywords, keyword) != keywords.end(); }

    Shading shading = Shading::Lit;
    int order = 0; // of see-through things, the lower is drawn first; equals go from far to near
    PropertyBlock properties;
    std::vector<std::string> keywords;
};

} // namespace engine
