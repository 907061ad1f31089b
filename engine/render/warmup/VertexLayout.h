// How the vertices of a mesh lie in memory. The numbers of the enumerations stand in content files.
#pragma once

#include "engine/core/Describe.h"

namespace engine {

class Mesh;

enum class VertexAttribute {
    Position,
    Normal,
    Tangent,
    Color,
    TexCoord0,
    TexCoord1,
    TexCoord2,
    TexCoord3,
    TexCoord4,
    TexCoord5,
    TexCoord6,
    TexCoord7,
    BlendWeight,
    BlendIndices
};
DESCRIBE_ENUM(VertexAttribute, Position, Normal, Tangent, Color, TexCoord0, TexCoord1, TexCoord2, TexCoord3, TexCoord4,
              TexCoord5, TexCoord6, TexCoord7, BlendWeight, BlendIndices)

enum class VertexFormat {
    Float32,
    Float16,
    UNorm8,
    SNorm8,
    UNorm16,
    SNorm16,
    UInt8,
    SInt8,
    UInt16,
    SInt16,
    UInt32,
    SInt32
};
DESCRIBE_ENUM(VertexFormat, Float32, Float16, UNorm8, SNorm8, UNorm16, SNorm16, UInt8, SInt8, UInt16, SInt16, UInt32,
              SInt32)

struct VertexElement {
    DESCRIBED(VertexElement)

    VertexAttribute attribute = VertexAttribute::Position;
    VertexFormat format = VertexFormat::Float32;
    int dimension = 3, stream = 0;

    std::string ToString() const; // "TexCoord0:Float16x2@1"
    bool operator==(const VertexElement&) const = default;
};

using VertexLayout = std::vector<VertexElement>;

// Meshes have one of two: with blend values or without.
const VertexLayout& LayoutOf(const Mesh& mesh);
std::string LayoutText(const VertexLayout& layout);

} // namespace engine
