/*
 * Puts the game's handler behind the simulation's veto hook. Mark installs Ask, which translates a
 * contact's fixtures into object ids and velocities from before the step, and passes on the
 * handler's answer.
 */
#include "engine/physics/ContactVeto.h"

#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/SceneLink.h"

namespace engine {

namespace {

ContactVeto::Handler s_Handler = nullptr;

int BodyId(const physics::Fixture& fixture) {
    return fixture.body ? fixture.body->rigidBody->GetObject().Id() : 0;
}

Vec3 Velocity(const physics::Fixture& fixture) {
    return fixture.body ? fixture.body->velocityBeforeStep : Vec3(0);
}

bool Ask(const physics::Contact& contact) {
    const physics::Fixture &one = *contact.first, &other = *contact.second;
    return s_Handler({one.collider->GetObject().Id(), other.collider->GetObject().Id(), BodyId(one), BodyId(other),
                      Velocity(one), Velocity(other)});
}

} // namespace

void ContactVeto::Mark(const Collider& collider, Handler handler) {
    const physics::Fixture& fixture = collider.Simulated();
    physics::Simulation& simulation = physics::SceneLink::Of(fixture).simulation;
    // The handler is shared by all marked colliders and is set ahead of the hook, as Ask calls it
    // without a null check.
    s_Handler = handler;
    simulation.veto = Ask;
    simulation.AllowVeto(fixture);
}

} // namespace engine
