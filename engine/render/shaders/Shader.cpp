/*
 * Keeps a list of the living shaders, sorted by name, and works out from each one's GLSL which
 * keywords and inputs its passes use. A shader enters the list as the last step of its constructor
 * and leaves it in its destructor. The texts are read once, during construction, and lookups by
 * name, type or keyword then search what was found.
 */
#include "engine/render/shaders/Shader.h"

#include "engine/core/Text.h"

namespace engine {
namespace {

// Made on first use, because shaders are constants whose order of construction across source files
// isn't fixed. As a shader's constructor calls this, the list also outlives every static shader.
std::vector<const Shader*>& Living() {
    static std::vector<const Shader*> s_Living;
    return s_Living;
}

ShaderInput::Type TypeNamed(std::string_view word, bool isArray) {
    using enum ShaderInput::Type;
    return word == "vec4"              ? (isArray ? Vectors : Vector)
           : word == "mat4"            ? Matrix
           : word == "sampler2D"       ? Texture
           : word == "sampler2DShadow" ? ShadowMap
                                       : Float;
}

} // namespace

std::vector<std::string> ShaderVariant::KeywordNames() const {
    std::vector<std::string> names;
    for (const std::string& keyword : pass->shader->Keywords())
        if (keywords & pass->shader->MaskOf(keyword))
            names.push_back(keyword);
    return names;
}

Shader::Shader(std::string name, int queue, std::vector<std::string> keywords, std::vector<ShaderPass> passes)
    : m_Name(std::move(name)), m_Queue(queue), m_Keywords(std::move(keywords)), m_Passes(std::move(passes)) {
    for (ShaderPass& pass : m_Passes) {
        // The passes aren't resized later and a shader can't be copied, so pointers to both stay
        // good for its lifetime.
        pass.shader = this;
        pass.index = int(&pass - m_Passes.data());
        ReadText(pass, pass.vertex);
        ReadText(pass, pass.fragment);
    }
    // An equal name goes behind those already listed, so Find gives the one built first.
    Living().insert(std::ranges::upper_bound(Living(), m_Name, {}, &Shader::Name), this);
}

Shader::~Shader() {
    std::erase(Living(), this);
}

std::span<const Shader* const> Shader::All() {
    return Living();
}

const Shader* Shader::Find(std::string_view name) {
    const auto found = std::ranges::find(Living(), name, &Shader::Name);
    return found == Living().end() ? nullptr : *found;
}

KeywordMask Shader::MaskOf(std::string_view keyword) const {
    const auto found = std::ranges::find(m_Keywords, keyword);
    return found == m_Keywords.end() ? 0 : 1u << (found - m_Keywords.begin());
}

const ShaderPass* Shader::FindPass(PassType type) const {
    const auto found = std::ranges::find(m_Passes, type, &ShaderPass::type);
    return found == m_Passes.end() ? nullptr : &*found;
}

const ShaderPass* Shader::FindPass(std::string_view name) const {
    const auto found = std::ranges::find(m_Passes, name, &ShaderPass::name);
    return found == m_Passes.end() ? nullptr : &*found;
}

void Shader::ReadText(ShaderPass& pass, std::string_view text) const {
    for (const std::string& keyword : m_Keywords)
        if (Contains(text, keyword))
            pass.keywords |= MaskOf(keyword);

    // The keyword whose "#ifdef" was met last, until an "#else" or "#endif". Under "#ifdef
    // LAMP_BANDS", the line "uniform vec4 _CustomLightColors[3];" gives the name without its
    // brackets, the type Vectors, and needs = 32 if LAMP_BANDS is the sixth keyword.
    KeywordMask within = 0;
    for (const std::string_view line : Split(text, "\n")) {
        const std::vector<std::string_view> words = SplitWords(line.substr(0, line.find(';')));
        if (words.size() == 2 && words[0] == "#ifdef")
            within = MaskOf(words[1]);
        else if (!words.empty() && (words[0] == "#endif" || words[0] == "#else"))
            within = 0;
        else if (words.size() == 3 && words[0] == "uniform" && words[2].starts_with('_'))
            pass.inputs.push_back({std::string(words[2].substr(0, words[2].find('['))),
                                   TypeNamed(words[1], words[2].ends_with(']')), within});
    }
}

} // namespace engine
