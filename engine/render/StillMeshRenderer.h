// Shows a mesh that neither moves nor changes, and so works out its bounds only once. For the many that are watched.
#pragma once

#include "engine/render/MeshRenderer.h"

namespace engine {

class StillMeshRenderer final : public MeshRenderer {
    DESCRIBED(StillMeshRenderer)

    Bounds WorldBounds() const override;

private:
    mutable Bounds m_Bounds;
};

} // namespace engine
