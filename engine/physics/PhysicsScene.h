// A physics world of its own for the bodies and colliders that wake below this object. It moves only when it is stepped
// by hand, tells no component of triggers or collisions, has no joints, and no query looks into it. What has woken in
// one world stays there.
#pragma once

#include "engine/scene/Component.h"

namespace engine {

namespace physics {
class SceneLink;
}

class PhysicsScene final : public Component {
public:
    PhysicsScene();
    ~PhysicsScene() override;

    void Simulate(float seconds) const;

    // For the physics layer: the world that this object lies in; null for the main one.
    static std::shared_ptr<physics::SceneLink> Around(const Object& object);

private:
    std::shared_ptr<physics::SceneLink> m_Link; // shared with its bodies and colliders, which may be freed later

    static inline int s_Count = 0;
};

} // namespace engine
