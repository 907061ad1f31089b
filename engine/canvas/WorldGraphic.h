// Shows what a painter draws as a flat mesh in the world, centred on the object and seen along its forward axis.
#pragma once

#include "engine/canvas/Painter.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"

namespace engine {

class WorldGraphic : public MeshRenderer {
    DESCRIBED(WorldGraphic)

    Bounds WorldBounds() const override;

    Vec2 size{4, 1};           // metres
    float unitsPerMetre = 100; // of what is painted; also the pixels that it is rasterised with
    std::string shader;        // by name, in place of the lit one
    int queue = -1;            // as a material's
    float boundsGrowth = 0;    // metres on every axis, for what reaches out of the box

protected:
    WorldGraphic() = default;

    // Replaces the mesh by what `paint` draws into the area.
    void Repaint(const std::function<void(Painter&, const Rect& area)>& paint);

private:
    std::unique_ptr<Painter> m_Painter;
    Mesh m_Mesh;
    Material m_Material;
};

} // namespace engine
