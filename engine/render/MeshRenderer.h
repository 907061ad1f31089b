// Shows a mesh at its object's pose.
#pragma once

#include "engine/render/Drawable.h"

namespace engine {

class Mesh;

class MeshRenderer : public Drawable {
    DESCRIBED(MeshRenderer)

    Bounds WorldBounds() const override;
    void AddTo(ViewBuilder& view) override;

    Ref<Mesh> mesh;
    std::optional<Bounds> localBounds; // what it is culled by, in place of the mesh's
};

} // namespace engine
