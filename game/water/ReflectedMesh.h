// Has meshes drawn a second time, for the cameras of the water's reflections, while they are visible. On the
// player's truck it also finds the parts that are fitted later.
#pragma once

#include "game/Game.h"

namespace engine {
class MeshRenderer;
}

namespace game {

class ReflectedMesh final : public Component {
    DESCRIBED(ReflectedMesh)

    // For this frame.
    void RenderMeshForAllCameras();

    LayerMask ReflectedLayers =
        LayerMask::Of(Layer::Default, Layer::Vehicle, Layer::Scenery, Layer::Packages, Layer::ReflectionOnly);

private:
    void OnFirstFrame() override;
    void OnBecameVisible() override;
    void OnBecameInvisible() override;

    void CollectMeshes();

    Ref<Object> m_TargetTransform;
    bool m_IncludeTransformChildren = false;
    std::vector<Ref<MeshRenderer>> m_MeshRenderers; // collected, unless they are given
    bool m_IsStale = false;
};

} // namespace game
