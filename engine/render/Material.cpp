/*
 * Picks a material's shader and answers questions about its properties; a shader name that finds
 * nothing falls back to the shader of its shading, and Validate reports it.
 */
#include "engine/render/Material.h"

#include "engine/render/shaders/SurfaceShaders.h"
#include "engine/scene/Validation.h"

namespace engine {

DESCRIBE(Material) {
    BASE(Asset);
    FIELD(shading);
    FIELD(shader);
    FIELD(queue);
    FIELD(order);
    FIELD(instancing);
    FIELD(properties);
    FIELD(keywords);
}

const Shader& Material::GetShader() const {
    if (const Shader* named = shader.empty() ? nullptr : Shader::Find(shader))
        return *named;
    // Indexed by the value of Shading, so the entries must keep that enum's order and cover every
    // value of it.
    const Shader* const byShading[] = {&shaders::k_Lit, &shaders::k_Water, &shaders::k_Blended, &shaders::k_Halo};
    return *byShading[int(shading)];
}

bool Material::HasProperty(std::string_view name) const {
    return properties.Has(name) || name.starts_with("_Stencil") || name == "_ReadMask" || name == "_WriteMask";
}

void Material::Validate(Validation& validation) {
    if (!shader.empty() && !Shader::Find(shader))
        validation.Error("There is no shader \"{}\".", shader);
}

} // namespace engine
