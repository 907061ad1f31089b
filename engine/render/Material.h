// How a mesh is shaded. Shared and compared by identity: what one drawable alone shall show goes into its own block.
#pragma once

#include "engine/render/PropertyBlock.h"
#include "engine/render/Shading.h"
#include "engine/scene/Asset.h"

namespace engine {

class Shader;

class Material : public Asset {
    DESCRIBED(Material)

    std::unique_ptr<Material> Copy() const { return std::make_unique<Material>(*this); }

    const Shader& GetShader() const;
    // Whether it is set, or is one of the stencil's, which every material honours.
    bool HasProperty(std::string_view name) const;
    bool HasKeyword(std::string_view keyword) const { return std::ranges::find(keywords, keyword) != keywords.end(); }

    void Validate(Validation& validation) override;

    Shading shading = Shading::Lit;
    std::string shader;      // by name, in place of the shading's
    int queue = -1;          // a RenderQueue, in place of the shader's
    int order = 0;           // within a queue the lower is drawn first; equals go by their distance
    bool instancing = false; // its shader is fit for a set of fluff
    PropertyBlock properties;
    std::vector<std::string> keywords;
};

} // namespace engine
