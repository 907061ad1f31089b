/*
 * Copies the box's centre in the world, its size and the object's rotation into fields when asked.
 * Centre and rotation are rounded, 1.23456 to 1.235, while the size is taken as it is.
 */
#include "game/devtools/roads/AstarRequirement.h"

#include "engine/physics/BoxCollider.h"

namespace game {

DESCRIBE(AstarRequirement) {
    BASE(Component);
    FIELD(Center);
    FIELD(Size);
    FIELD(Rotation);
    OPERATION(UseCurrentColliderStats);
}

void AstarRequirement::UseCurrentColliderStats() {
    const auto rounded = [](const Vec3& vector) { return glm::roundEven(vector * 1000.0f) / 1000.0f; };
    // A box made here is a trigger, so that it doesn't block bodies.
    if (!Get<BoxCollider>())
        GetObject().Add<BoxCollider>([](BoxCollider& box) { box.SetTrigger(true); });
    Center = rounded(GetObject().PointToWorld(Get<BoxCollider>()->Center()));
    Size = Get<BoxCollider>()->Size();
    Rotation = rounded(GetObject().Euler());
}

} // namespace game
