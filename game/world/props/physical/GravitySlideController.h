// A slab that, once disturbed, slips a little, holds for a moment, and falls.
#pragma once

#include "game/Game.h"

namespace engine {
class ParticleSystem;
class RigidBody;
} // namespace engine

namespace game {

enum class SlideState { Resting, Slipping, Holding, Falling };
DESCRIBE_ENUM(SlideState, Resting, Slipping, Holding, Falling)

class GravitySlideController final : public Component {
    DESCRIBED(GravitySlideController)

    void OnCustomCollision();
    void PlayParticles();

    float initialTime = 0.5f, freezeTime = 2;            // how long it slips, and holds
    float limitedMaxVelocity = 0.1f;                     // until it falls
    Ref<ParticleSystem> firstParticles, secondParticles; // from the slip on, and from the fall on

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnPhysicsStep() override;

    void Enter(SlideState state);

    SlideState objectState = SlideState::Resting;
    Ref<RigidBody> rb;
    float timer = 0;
    float startPositionY = 0;
    std::vector<Ref<ParticleSystem>> ownedParticles;
    bool particlesStarted = false;
};

} // namespace game
