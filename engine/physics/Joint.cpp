/*
 * Keeps a simulated link in step with the joint's settings. BeforeStep makes the link once the
 * bodies are in the world, and AfterStep destroys the joint if the link broke. Changing the
 * connection or disabling the joint releases the link, and the next BeforeStep ties it anew.
 */
#include "engine/physics/Joint.h"

#include "engine/physics/RigidBody.h"
#include "engine/physics/SceneLink.h"

namespace engine {

using physics::SceneLink;

DESCRIBE(Joint) {
    BASE(Component);
    FIELD_AS("connectedBody", m_ConnectedBody);
    FIELD_AS("anchor", m_Anchor);
    FIELD_AS("connectedAnchor", m_ConnectedAnchor);
    FIELD(settings);
}

Joint::Joint() = default;
Joint::~Joint() = default;

void Joint::Connect(Ref<RigidBody> body, const Vec3& anchor) {
    m_ConnectedBody = body;
    m_Anchor = anchor;
    Release();
}

void Joint::SetConnectedAnchor(const Vec3& point) {
    m_ConnectedAnchor = point;
    Release();
}

void Joint::OnEnable() {
    SceneLink::Get().Add(*this);
}

void Joint::OnDisable() {
    Release();
    SceneLink::Get().Remove(*this);
}

void Joint::BeforeStep() {
    if (!m_Link) {
        const RigidBody *own = Get<RigidBody>().Get(), *other = m_ConnectedBody.Get();
        // An empty identity means the world. A body that is named but gone must not be mistaken
        // for it, so the joint then waits.
        const bool holdsWorld = m_ConnectedBody.Identity() == EntityId{};
        if (!own || !own->m_IsInWorld || own == other || !(holdsWorld || (other && other->m_IsInWorld)))
            return;
        // The link takes the anchor with the scale applied: x = 1 becomes 2 on an object of scale
        // 2.
        m_Link = SceneLink::Get().simulation.Join(*own->m_Body, other ? other->m_Body.get() : nullptr,
                                                  m_Anchor * GetObject().Scale());
        if (m_ConnectedAnchor)
            m_Link->SetAnchorOnSecond(*m_ConnectedAnchor);
    }
    // Copied before each step, so changed settings need no new link.
    m_Link->settings = settings;
}

void Joint::AfterStep() {
    if (m_Link && m_Link->IsBroken())
        Destroy();
}

void Joint::Release() {
    if (m_Link)
        SceneLink::Get().simulation.Remove(*m_Link);
    m_Link.reset();
}

} // namespace engine
