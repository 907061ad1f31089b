// Shows a scatter: what of it is in view, with one instanced draw for each mesh.
#pragma once

#include "engine/render/Drawable.h"

namespace engine {

class Scatter;

class ScatterRenderer : public Drawable {
    DESCRIBED(ScatterRenderer)

    Bounds WorldBounds() const override;
    void AddTo(ViewBuilder& view) override;

    Ref<Scatter> scatter;
};

} // namespace engine
