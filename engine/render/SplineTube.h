// Shows the first spline of the container on its object as a tube: cables and hoses. Without knots it shows nothing.
#pragma once

#include "engine/render/MeshRenderer.h"

namespace engine {

class SplineTube final : public MeshRenderer {
    DESCRIBED(SplineTube)

    SplineTube();
    ~SplineTube() override;

    // After the knots have changed. Only the first time allocates.
    void Rebuild();

    float radius = 0.05f; // m
    int sides = 5;
    int segments = 16;

private:
    std::unique_ptr<Mesh> m_Tube;
};

} // namespace engine
