/*
 * Runs a slab through a one-way sequence of Resting, Slipping, Holding and Falling. OnFrame moves
 * objectState along, by height while it rests and by one shared countdown after that, and
 * OnPhysicsStep caps the speed to suit the state. State changes go through Enter, so that gravity
 * and constraints change with them. Enter needs the body, so OnCreate looks for that first and
 * turns the component off without one.
 */
#include "game/world/props/physical/GravitySlideController.h"

#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/particles/ParticleSystem.h"

namespace game {

DESCRIBE(GravitySlideController) {
    BASE(Component);
    FIELD(initialTime);
    FIELD(freezeTime);
    FIELD(limitedMaxVelocity);
    FIELD(firstParticles);
    FIELD(secondParticles);
    STATE(objectState);
    OPERATION(OnCustomCollision);
    OPERATION(PlayParticles);
}

namespace {

constexpr float k_Disturbance = 0.05f; // m of height
constexpr float k_MostFallingSpeed = 20;
constexpr float k_FirstRate = 350, k_SecondRate = 5; // particles a second

void SetRate(Ref<ParticleSystem> particles, float rate) {
    if (particles)
        particles->rateOverTime = rate;
}

bool FeelsGravity(SlideState state) {
    return state == SlideState::Slipping || state == SlideState::Falling;
}

} // namespace

void GravitySlideController::OnCreate() {
    rb = Get<RigidBody>();
    if (!rb)
        return SetEnabled(false);
    ownedParticles = GetObject().FindAllInChildren<ParticleSystem>(Search::IncludeInactive);
    for (const Ref<ParticleSystem>& particles : ownedParticles) {
        // Left on, these would play with the object before anything has slipped. OnEnable restarts
        // them instead, once particlesStarted is set.
        particles->playOnEnable = false;
        particles->Stop();
        particles->Clear();
    }
    startPositionY = GetObject().Position().y;
    SetRate(firstParticles, 0);
    // PlayParticles may start this one at the slip already; its rate of 0 keeps it back until the
    // fall.
    SetRate(secondParticles, 0);
    Enter(SlideState::Resting);
}

void GravitySlideController::OnEnable() {
    if (particlesStarted)
        PlayParticles();
}

// Once it slips, further calls do nothing, so a second hit can't start the countdown again.
void GravitySlideController::OnCustomCollision() {
    if (!rb || objectState != SlideState::Resting)
        return;
    Enter(SlideState::Slipping);
    timer = initialTime;
    SetRate(firstParticles, k_FirstRate);
    PlayParticles();
}

void GravitySlideController::PlayParticles() {
    particlesStarted = true;
    for (const Ref<ParticleSystem>& particles : ownedParticles)
        if (particles)
            particles->Play();
}

void GravitySlideController::OnFrame() {
    if (!rb || objectState == SlideState::Falling)
        return;
    if (objectState == SlideState::Resting) {
        // Gravity is off while it rests, so a shift of more than 5 cm, up or down, means that
        // something has moved it.
        if (std::abs(GetObject().Position().y - startPositionY) > k_Disturbance)
            OnCustomCollision();
        return;
    }
    // With the defaults it slips for 0.5 s, holds for 2 s and then falls.
    timer -= Clock::FrameTime();
    if (timer > 0)
        return;
    if (objectState == SlideState::Slipping) {
        Enter(SlideState::Holding);
        timer = freezeTime;
    } else {
        Enter(SlideState::Falling);
        SetRate(secondParticles, k_SecondRate);
    }
}

// One step of gravity alone is more than the slipping speed, so the limit must hold for what the step will add.
void GravitySlideController::OnPhysicsStep() {
    if (!rb)
        return;
    const float limit = objectState == SlideState::Falling ? k_MostFallingSpeed : limitedMaxVelocity;
    const Vec3 gravity = FeelsGravity(objectState) ? Physics::Gravity() : Vec3(0);
    // The speed as it will be after this step: falling at 19.9 m/s, with 9.81 m/s² and a step of
    // 0.02 s, it would reach about 20.1 and is clamped to 20.
    const Vec3 velocity = rb->Velocity() + gravity * Clock::StepLength();
    if (LengthSquared(velocity) <= Square(limit))
        return;
    rb->SetVelocity(ClampLength(velocity, limit));
    // The clamped velocity already has this step's gravity in it, so the engine's own share is
    // cancelled.
    rb->AddForce(-gravity, ForceKind::Acceleration);
}

void GravitySlideController::Enter(SlideState state) {
    objectState = state;
    rb->SetUsesGravity(FeelsGravity(state));
    rb->SetConstraints(state == SlideState::Falling   ? Freeze::None
                       : state == SlideState::Holding ? Freeze::All
                                                      : Freeze::Rotation);
}

} // namespace game
