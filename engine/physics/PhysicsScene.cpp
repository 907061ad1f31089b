/*
 * Gives the bodies and colliders below an object a simulation apart from the main one, held by a
 * shared link.
 */
#include "engine/physics/PhysicsScene.h"

#include "engine/physics/SceneLink.h"

namespace engine {

PhysicsScene::PhysicsScene() : m_Link(std::make_shared<physics::SceneLink>()) {
    m_Link->tellsComponents = false;
    ++s_Count;
}

PhysicsScene::~PhysicsScene() {
    --s_Count;
}

void PhysicsScene::Simulate(float seconds) const {
    if (seconds > 0)
        m_Link->Step(seconds);
}

std::shared_ptr<physics::SceneLink> PhysicsScene::Around(const Object& object) {
    // Without any such scene alive, the search through the parents is spared.
    const Ref<PhysicsScene> scene = s_Count > 0 ? object.FindInParents<PhysicsScene>(Search::IncludeInactive) : nullptr;
    return scene ? scene->m_Link : nullptr;
}

} // namespace engine
