// Turns its object as the sun is turned. For authoring: it places what stands in for shadows.
#pragma once

#include "game/Game.h"

namespace engine {
class Light;
} // namespace engine

namespace game {

class ShadowToSunSetter final : public Component {
    DESCRIBED(ShadowToSunSetter)

    void ApplyRotationFromLight();
    Ref<Light> FindDirectionalLight() const;

    Vec3 rotationOffset{}; // degrees
    std::string directionalLightName = "Directional Light";
};

} // namespace game
