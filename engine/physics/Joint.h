// Ties the body of its object to another body, or to the world, as the two stand at the next step. They still collide.
// The joint destroys itself when it breaks, and rests while either body is away.
#pragma once

#include "engine/physics/JointSettings.h"
#include "engine/scene/Component.h"

namespace engine {

class RigidBody;

namespace physics {
class Link;
class SceneLink;
} // namespace physics

class Joint final : public Component {
    DESCRIBED(Joint)
public:
    Joint();
    ~Joint() override;

    // Ties the two anew. The anchor is a point in the object's space; without a body the world holds it.
    void Connect(Ref<RigidBody> body, const Vec3& anchor = Vec3(0));
    Ref<RigidBody> ConnectedBody() const { return m_ConnectedBody; }
    void SetConnectedBody(Ref<RigidBody> body) { Connect(body, m_Anchor); }
    // Ties the anchor to this point instead of to where it is: metres along the other body's axes, or in the world.
    void SetConnectedAnchor(const Vec3& point);

    void OnEnable() override;
    void OnDisable() override;

    JointSettings settings; // may change at any time

private:
    friend class physics::SceneLink;

    void BeforeStep();
    void AfterStep();
    void Release();

    Ref<RigidBody> m_ConnectedBody;
    Vec3 m_Anchor{0};
    std::optional<Vec3> m_ConnectedAnchor;

    std::unique_ptr<physics::Link> m_Link;
};

} // namespace engine
