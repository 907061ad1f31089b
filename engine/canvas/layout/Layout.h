// The base of what sizes and places rectangles by itself. After the late callbacks of every frame each one compares
// what it depends on with what it last saw, and acts only on a difference: a child may be moved or tweened by others
// until then. Layouts may lie inside each other.
#pragma once

#include "engine/scene/Listed.h"

namespace engine {

class Layout : public Listed<Layout> {
    DESCRIBED(Layout)

    // Lays out everything on and below the object at once and anew, active or not.
    static void Rebuild(Object& tree);
    // How often any layout has acted, in this process.
    static int ActionCount();

    // For the application.
    static void RefreshAll();

protected:
    // Whether it found a difference, and so may have changed what another layout depends on.
    virtual bool Refresh(bool isForced) = 0;

private:
    bool RefreshCounted(bool isForced);
};

} // namespace engine
