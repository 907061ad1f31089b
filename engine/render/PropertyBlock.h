// Named values for the shader. A drawable's beat its material's, which beat the globals. The surface shader reads:
//   "_Color" (times the mesh's colours; alpha is opacity), "_MainTex", "_Reflectivity" (0 to 1, with a probe),
//   "_EmissionColor" (with the keyword "_EMISSION"), "_BodyColor", "_RoofColor" and so on for every ColorSlot.
// A material may use the stencil, with numbers as RenderState.h has them: "_Stencil" (the reference), "_ReadMask",
//   "_WriteMask", "_StencilCompOp", "_StencilOp", "_StencilFail", "_StencilZFail".
// In files: an object of numbers, colours, and texture names under keys that end in "Tex".
#pragma once

#include "engine/core/Ref.h"
#include "engine/maths/Color.h"

#include <array>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace engine {

class Json;
class Reading;
class Remap;
class Texture;

// For "uniform vec4 _Name[N];", which takes the first N. They arrive as they are, also colours.
using VectorArray = std::array<Vec4, 4>;

class PropertyBlock {
public:
    using Value = std::variant<float, Vec4, Color, Mat4, Ref<Texture>, VectorArray>;

    void Set(std::string_view name, const Value& value);
    bool Has(std::string_view name) const { return FindValue(name) != nullptr; }
    // Null unless a value of that name and type is set.
    template <class T>
    const T* Find(std::string_view name) const {
        return std::get_if<T>(FindValue(name));
    }
    void Clear() { m_Entries.clear(); }
    bool IsEmpty() const { return m_Entries.empty(); }

    void ReadJson(const Json& json, Reading& reading);
    Json WriteJson() const;
    void CopyFrom(const PropertyBlock& other, const Remap&) { *this = other; }

private:
    const Value* FindValue(std::string_view name) const;

    std::vector<std::pair<std::string, Value>> m_Entries;
};

} // namespace engine
