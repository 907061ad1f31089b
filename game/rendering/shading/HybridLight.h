// Gives a lamp a shadow matrix that holds nothing. It then shines, but whatever it is told about shadows it casts none,
// and leaves the one shadow map of a view's lamps to another.
#pragma once

#include "game/Game.h"

namespace engine {
class Light;
} // namespace engine

namespace game {

class HybridLight final : public Component {
    DESCRIBED(HybridLight)

    void UpdateLightCulling() const;

    Ref<Light> LightToControl;

private:
    void OnFirstFrame() override { UpdateLightCulling(); }
    void OnFrame() override { UpdateLightCulling(); }
    void OnDisable() override;
};

} // namespace game
