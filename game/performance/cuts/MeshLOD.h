// Shows a coarser mesh while its object is far from the follow camera.
#pragma once

#include "game/Game.h"

namespace engine {
class Mesh;
class MeshRenderer;
} // namespace engine

namespace game {

class MeshLOD final : public Component {
    DESCRIBED(MeshLOD)

    void OnCreate() override;
    void Validate(Validation& validation) override;

    Ref<Mesh> m_HighQualityMesh, m_LowQualityMesh;            // with neither, the first is the renderer's
    float m_SwitchDistanceLQ = 125, m_SwitchDistanceHQ = 300; // on level 0, and above it

private:
    void FindRenderer();
    void OnAboutToRender(Camera& camera);

    Ref<MeshRenderer> m_Renderer;
};

} // namespace game
