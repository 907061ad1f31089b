// Draws that show nothing. A driver compiles a variant when it is first drawn with some state into some kind of
// target; after a rehearsal, play doesn't wait for that.
#pragma once

#include "engine/render/RenderTexture.h"
#include "engine/render/device/Picture.h"
#include "engine/render/warmup/VertexLayout.h"

namespace engine {

class Rehearsal {
public:
    // No target is the screen, in each of the forms that it takes on its way to the window.
    explicit Rehearsal(const RenderTexture* target);
    ~Rehearsal();

    // False if the shader has no such pass or keyword. Without states it is drawn with that of its pass.
    bool Add(const Shader& shader, PassType type, std::span<const std::string> keywords, const VertexLayout& layout,
             std::span<const RenderState> states = {});
    // Every variant of every pass.
    void Add(const Shader& shader, const VertexLayout& layout);
    void Add(const ShaderVariant& variant, const RenderState& state, const VertexLayout& layout);

    void Run();

private:
    void AddPass(const RenderTexture* target);

    const RenderTexture* m_Target;
    Picture m_Picture;
    std::unique_ptr<Mesh> m_Solid, m_Blended;
    RenderTexture m_Source; // for the shaders that read a picture
};

} // namespace engine
