/*
 * Fixes the joint's connected anchor once, at creation, from where the joint's object is then; the
 * offset isn't turned with the object.
 */
#include "game/world/props/physical/JointInitializer.h"

#include "engine/physics/Joint.h"

namespace game {

DESCRIBE(JointInitializer) {
    BASE(Component);
    FIELD(JointToInitialize);
    FIELD(ConnectedAnchorOffset);
}

void JointInitializer::OnCreate() {
    if (const Ref<Joint> joint = JointToInitialize ? JointToInitialize : Get<Joint>())
        joint->SetConnectedAnchor(joint->GetObject().Position() + ConnectedAnchorOffset);
}

} // namespace game
