/*
 * Names the vertex layout of a mesh and turns layouts into text, one element after another with
 * spaces between.
 */
#include "engine/render/warmup/VertexLayout.h"

#include "engine/core/Text.h"
#include "engine/render/Mesh.h"

namespace engine {

DESCRIBE(VertexElement) {
    FIELD(attribute);
    FIELD(format);
    FIELD(dimension);
    FIELD(stream);
}

// Stream 0 goes unmentioned: the position of a solid mesh reads "Position:Float32x3".
std::string VertexElement::ToString() const {
    return Format("{}:{}x{}{}", attribute, format, dimension, stream == 0 ? "" : Format("@{}", stream));
}

const VertexLayout& LayoutOf(const Mesh& mesh) {
    using enum VertexAttribute;
    using enum VertexFormat;
    static const VertexLayout s_Solid{
        {Position, Float32, 3}, {Normal, SNorm8, 3}, {TexCoord1, UInt8, 1}, {Color, UInt8, 4}};
    // Repeats the solid elements first, so that stream 0 is the same in both layouts; the blend
    // values lie in stream 1, as two floats and four.
    static const VertexLayout s_Blended{
        s_Solid[0], s_Solid[1], s_Solid[2], s_Solid[3], {TexCoord0, Float32, 2, 1}, {TexCoord2, Float32, 4, 1}};
    return mesh.Blends().empty() ? s_Solid : s_Blended;
}

std::string LayoutText(const VertexLayout& layout) {
    std::vector<std::string> texts;
    for (const VertexElement& element : layout)
        texts.push_back(element.ToString());
    return Join(texts, " ");
}

} // namespace engine
