// Lets the game decide, before each step is solved, whether a pair passes through each other. A vetoed pair still tells
// of its collision, with an impulse of 0; and so does a kinematic body that meets a marked static collider.
#pragma once

#include "engine/maths/Maths.h"

namespace engine {

class Collider;

class ContactVeto {
public:
    // Colliders and bodies are named by the ids of their objects. A static collider has the body 0, at rest.
    struct Pair {
        int colliderId = 0, otherColliderId = 0;
        int bodyId = 0, otherBodyId = 0;
        Vec3 bodyVelocity{0}, otherBodyVelocity{0};
    };
    // True to veto. It runs inside the step, and must leave the scene alone.
    using Handler = bool (*)(const Pair&);

    // From now on the handler is asked about this collider's pairs. There is one handler; the last one given.
    static void Mark(const Collider& collider, Handler handler);
};

} // namespace engine
