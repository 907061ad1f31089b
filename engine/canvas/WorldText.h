// Shows the Text of its object in the world, centred on the object and read when looking along its forward axis.
// All fonts of the text share one mesh and one material, so shadows and layer are the same for every letter.
#pragma once

#include "engine/canvas/Painter.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"

namespace engine {

class Text;

class WorldText : public MeshRenderer {
    DESCRIBED(WorldText)

    Bounds WorldBounds() const override;
    void AddTo(ViewBuilder& view) override;

    Vec2 size{4, 1};           // metres
    float unitsPerMetre = 100; // of the text's sizes; also the pixels that its glyphs are rasterised with
    float boundsGrowth = 0;    // metres on every axis, for letters that reach out of the box

private:
    void Rebuild(Text& text);

    std::unique_ptr<Painter> m_Painter;
    Mesh m_Mesh;
    Material m_Material;
    int m_ShownVersion = -1;
    Color m_ShownColor;
};

} // namespace engine
