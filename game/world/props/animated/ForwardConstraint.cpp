/*
 * Each frame turns its object along the line between two others; its own position plays no part.
 */
#include "game/world/props/animated/ForwardConstraint.h"

namespace game {

DESCRIBE(ForwardConstraint) {
    BASE(Component);
    FIELD(FromTransform);
    FIELD(ToTransform);
}

void ForwardConstraint::OnFrame() {
    if (!FromTransform || !ToTransform)
        return;
    // Two objects in the same place give no direction, so the last rotation stays.
    if (const Vec3 direction = Normalized(ToTransform->Position() - FromTransform->Position()); direction != Vec3(0))
        GetObject().SetRotation(LookRotation(direction));
}

} // namespace game
