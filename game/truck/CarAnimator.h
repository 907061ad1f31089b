// Feeds the animator of the truck's body with the truck's state, and lets its lamps' shadows follow the quality level.
#pragma once

#include "engine/render/lighting/Light.h"
#include "game/Game.h"

namespace engine {
class Animator;
}

namespace game {

class CarAnimator final : public Component {
    DESCRIBED(CarAnimator)

    void UpdateParams() const; // only on the player's own truck
    void ApplyLightShadows(int qualityLevel);
    void PlayCarBodyFastSound() const; // for the animation's events

    void OnCreate() override;
    void OnEnable() override;
    void OnFirstFrame() override { UpdateParams(); }
    void OnDisable() override;

    bool DisableLights = false; // the animation never hears of the front lights
    std::vector<Ref<Light>> ShadowCastingLights;

private:
    void OnFrame() override { UpdateParams(); }

    Ref<Animator> m_Animator;
    std::vector<LightShadows> m_DefaultLightShadows; // as authored
};

} // namespace game
