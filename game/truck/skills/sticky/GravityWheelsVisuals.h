// The sticky tyres' look on one wheel: a model while they are fitted, and particles while they cling.
#pragma once

#include "game/truck/loadout/IWheelExtraRenderers.h"

namespace engine {
class ParticleSystem;
}

namespace game {

class PlayerCar;
class WheelController;

class GravityWheelsVisuals final : public Component, public IWheelExtraRenderers {
    DESCRIBED(GravityWheelsVisuals)

    std::vector<Ref<Drawable>> GetExtraRenderers() const override;

    void OnCreate() override;

private:
    struct BaseRates {
        float overTime, overDistance;
    };

    void OnFrame() override;
    void ApplyRoot(bool isEquipped);
    void ApplyFactor(float factor);
    void ApplyPlayback(bool isActive);
    void StopAndClear() const;

    Ref<Object> m_ActivatedRoot;
    std::vector<Ref<ParticleSystem>> m_ParticleSystems;
    Ref<WheelController> m_TargetWheel;
    bool m_RequireGrounded = false;

    std::vector<BaseRates> m_BaseRates; // as authored, one for each system
    Ref<PlayerCar> m_Car;
    float m_AppliedFactor = -1;
    bool m_AppliedRoot = false, m_AppliedActive = false;
};

} // namespace game
