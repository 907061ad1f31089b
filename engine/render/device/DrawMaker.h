// Settles a draw: finds the variant for its keywords, and the values that its blocks, its material and the globals
// give.
#pragma once

#include "engine/render/device/Picture.h"

namespace engine {

class Material;

class DrawMaker {
public:
    // A material may be missing, and so may the blocks, of which the stronger comes first.
    DrawMaker(const Material* material, const PropertyBlock* first = nullptr, const PropertyBlock* second = nullptr,
              const PropertyBlock* ofView = nullptr);

    template <class T>
    T Get(std::string_view name, const T& fallback) const {
        const T* value = Find<T>(name);
        return value ? *value : fallback;
    }
    // What the material's "_Stencil" and the like ask for.
    StencilState Stencil() const;

    // Both add to the picture's lists, but for that of its draws. Further keywords come as the shader's bits.
    std::uint32_t AddValues(Picture& picture, const Mat4& toWorld) const;
    Draw Make(Picture& picture, const ShaderPass& pass, const Mesh& mesh, std::uint32_t values,
              KeywordMask keywords = 0) const;

private:
    template <class T>
    const T* Find(std::string_view name) const {
        for (const PropertyBlock* block : m_Blocks)
            if (const T* value = block ? block->Find<T>(name) : nullptr)
                return value;
        return nullptr;
    }
    bool HasKeyword(std::string_view keyword) const;
    PropertyBlock::Value ValueOf(const ShaderInput& input) const;

    const Material* m_Material;
    std::array<const PropertyBlock*, 5> m_Blocks;
};

} // namespace engine
