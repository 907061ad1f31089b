/*
 * Empties a picture for its next use, and answers questions about its passes and draws.
 */
#include "engine/render/device/Picture.h"

#include "engine/render/Mesh.h"

namespace engine {

void Picture::Clear() {
    passes.clear();
    views.clear();
    draws.clear();
    drawValues.clear();
    inputs.clear();
    // Not emptied: a draw's default range {0, 1} points at the first instance.
    instances.resize(1);
    overlay.Clear();
}

const Pass* Picture::Find(PassKind kind) const {
    const auto found = std::ranges::find(passes, kind, &Pass::kind);
    return found == passes.end() ? nullptr : &*found;
}

std::span<const Draw> Picture::DrawsOf(PassKind kind) const {
    const Pass* pass = Find(kind);
    return pass ? DrawsOf(*pass) : std::span<const Draw>();
}

int Picture::TriangleCount() const {
    std::size_t count = 0;
    // Instances count too: 36 indices drawn 10 times make 120 triangles.
    for (const Draw& draw : draws)
        if (draw.mesh)
            count += draw.mesh->Data().indices.size() / 3 * draw.instances.count;
    return int(count);
}

} // namespace engine
