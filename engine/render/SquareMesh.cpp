/*
 * Builds a square from four corners, each placed at its texture coordinates less one half, and two
 * triangles.
 */
#include "engine/render/SquareMesh.h"

namespace engine {

DESCRIBE(SquareMesh) {
    BASE(Mesh);
}

SquareMesh::SquareMesh() {
    for (const Vec2& uv : {Vec2(0, 0), Vec2(0, 1), Vec2(1, 1), Vec2(1, 0)})
        AddVertex(Vec3(uv - 0.5f, 0), -k_Forward, {uv, k_White});
    AddTriangle(0, 1, 2);
    AddTriangle(0, 2, 3);
}

} // namespace engine
