// Draws a mesh once more with another material, at the pose and on the layer of its object.
#pragma once

#include "engine/render/Drawable.h"
#include "game/Game.h"

namespace engine {
class Mesh;
} // namespace engine

namespace game {

class MeshOverlayRenderer final : public Drawable {
    DESCRIBED(MeshOverlayRenderer)

    Bounds WorldBounds() const override;
    void AddTo(ViewBuilder& view) override;

    Ref<Material> m_ExtraMaterial;
    Ref<Mesh> m_Mesh; // left empty, that of the renderer beside it

private:
    void OnCreate() override;
};

} // namespace game
