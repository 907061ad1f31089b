// Widens the bounds by which renderers are culled, for meshes that their shaders move.
#pragma once

#include "game/Game.h"

namespace engine {
class MeshRenderer;
} // namespace engine

namespace game {

class SuperwideCulling final : public Component {
    DESCRIBED(SuperwideCulling)

    int ExecutionOrder() const override { return -10; }
    void OnFirstFrame() override;

    bool IncludeAllChildren = false;
    float ExtentsModifier = 2; // a factor
    float MinimumExtents = 3;  // metres from the centre, before that factor

private:
    void Widen(MeshRenderer& renderer) const;
};

} // namespace game
