/*
 * Hands each call to the one SceneLink and keeps no state of its own. Settings are written
 * straight into its simulation or mode, and the stages of a frame map to showing true poses,
 * stepping and showing poses in between.
 */
#include "engine/physics/Physics.h"

#include "engine/physics/Collider.h"
#include "engine/physics/SceneLink.h"

namespace engine {

using physics::SceneLink;

PhysicsMode Physics::Mode() {
    return SceneLink::Get().mode;
}

void Physics::SetMode(PhysicsMode mode) {
    SceneLink::Get().mode = mode;
}

Vec3 Physics::Gravity() {
    return SceneLink::Get().simulation.gravity;
}

void Physics::SetGravity(const Vec3& gravity) {
    SceneLink::Get().simulation.gravity = gravity;
}

void Physics::SetInnerSteps(int count) {
    // A count of 0 or less becomes 1, so a step has at least one part.
    SceneLink::Get().simulation.innerSteps = std::max(count, 1);
}

LayerMatrix& Physics::Layers() {
    return SceneLink::Get().simulation.layers;
}

void Physics::IgnoreCollision(const Collider& one, const Collider& other, bool ignore) {
    // Simulated brings each fixture up to date before the pair is registered.
    SceneLink::Get().simulation.Ignore(one.Simulated(), other.Simulated(), ignore);
}

void Physics::Start() {
    SceneLink::Start();
}

void Physics::Stop() {
    SceneLink::Stop();
}

void Physics::BeginStep() {
    SceneLink::Get().ShowTruePoses();
}

void Physics::Simulate(float seconds) {
    SceneLink::Get().Step(seconds);
}

void Physics::Interpolate(float fraction) {
    SceneLink::Get().ShowPosesAt(fraction);
}

} // namespace engine
