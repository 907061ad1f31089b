// What stands in the broad phase for a body, or for a fixture that has none.
#pragma once

#include "engine/physics/shapes/Pose.h"

struct btDbvtNode;

namespace engine::physics {

class Body;
struct Fixture;

struct Proxy {
    Bounds room; // larger than the thing, so that it can move for a while before the trees have to know
    Body* body = nullptr;
    Fixture* fixture = nullptr;
    btDbvtNode* leaf = nullptr; // none while it is not linked
};

} // namespace engine::physics
