// Of the views from the truck's cab, each a camera with a target, keeps the one active that faces the gameplay camera.
// On the low quality levels its camera rests, and the target gets the sky alone.
#pragma once

#include "engine/render/effects/CommandBuffer.h"
#include "game/Game.h"

namespace engine {
class MeshRenderer;
} // namespace engine

namespace game {

class ComponentChooser final : public Component {
    DESCRIBED(ComponentChooser)

    void SetSkyOnly(bool skyOnly);
    void UpdateForCamera();
    // That of the first active view, also while it rests; none without one.
    Ref<Camera> ActiveCamera() const;

    std::vector<Ref<Object>> Objects;

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFirstFrame() override { UpdateForCamera(); }
    void OnFrame() override { UpdateForCamera(); }
    void OnLateFrame() override;

    void OnQualityLevelChanged(int level);
    void RenderSky(const Camera& camera);

    std::vector<Ref<Camera>> m_Cameras; // one for each object
    Ref<MeshRenderer> m_SkyRenderer;
    CommandBuffer m_SkyCommandBuffer{"Windshield Sky"};
    bool m_SkyOnly = false;
};

} // namespace game
