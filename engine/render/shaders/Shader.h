// GLSL with a name, passes and keywords. One that exists can be named by materials: define it as a constant anywhere.
//
// A keyword that is on is defined ahead of the text, and each combination is compiled as a variant of its own.
// A line "uniform TYPE _Name;" is fed from the property of that name; see ShaderInput. Every text begins with the
// blocks and functions of ShaderLibrary.h.
#pragma once

#include "engine/render/shaders/RenderState.h"

namespace engine {

class Shader;

// Draws go from the lowest queue up.
struct RenderQueue {
    static constexpr int Opaque = 2000, StencilMask = 2400, Transparent = 3000, Outline = 4000;
    static constexpr int LastOpaque = 2500;
};

// The numbers stand in content files.
enum class PassType { Normal = 0, ForwardBase = 4, ShadowCaster = 8 };
DESCRIBE_ENUM(PassType, Normal, ForwardBase, ShadowCaster)

// A bit for each of a shader's keywords, in the order that it lists them.
using KeywordMask = uint32_t;

// Unless it is set, a number is 0, a matrix the identity and a texture white. A colour arrives linear.
struct ShaderInput {
    // float, vec4, mat4, sampler2D, sampler2DShadow, and an array of vec4
    enum class Type { Float, Vector, Matrix, Texture, ShadowMap, Vectors };

    std::string name;
    Type type = Type::Float;
    KeywordMask needs = 0; // the keyword of the "#ifdef" that it stands in
};

struct ShaderPass {
    std::string name;
    PassType type = PassType::Normal; // a view draws the first pass, a shadow map the caster
    RenderState state;
    std::string vertex, fragment;

    // Filled by the shader.
    const Shader* shader = nullptr;
    int index = 0;
    KeywordMask keywords = 0; // those that its texts mention
    std::vector<ShaderInput> inputs;
};

struct ShaderVariant {
    const ShaderPass* pass = nullptr;
    KeywordMask keywords = 0;

    std::vector<std::string> KeywordNames() const;
    auto operator<=>(const ShaderVariant&) const = default;
};

class Shader {
public:
    Shader(std::string name, int queue, std::vector<std::string> keywords, std::vector<ShaderPass> passes);
    Shader(const Shader&) = delete;
    ~Shader();

    static std::span<const Shader* const> All(); // by name
    static const Shader* Find(std::string_view name);

    const std::string& Name() const { return m_Name; }
    int Queue() const { return m_Queue; }
    const std::vector<std::string>& Keywords() const { return m_Keywords; }
    const std::vector<ShaderPass>& Passes() const { return m_Passes; }

    // 0 and null for what it doesn't have.
    KeywordMask MaskOf(std::string_view keyword) const;
    const ShaderPass* FindPass(PassType type) const;
    const ShaderPass* FindPass(std::string_view name) const;

private:
    void ReadText(ShaderPass& pass, std::string_view text) const;

    std::string m_Name;
    int m_Queue;
    std::vector<std::string> m_Keywords;
    std::vector<ShaderPass> m_Passes;
};

} // namespace engine
