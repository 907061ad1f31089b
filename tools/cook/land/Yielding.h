// What gives way to a vehicle, each as an object of its own: posts, saplings and the pieces of fences.
#pragma once

#include "engine/maths/Bounds.h"
#include "tools/cook/land/Planter.h"

namespace engine {

struct Yielding {
    std::string model, mesh; // the recipe's name, and that of the part's mesh
    Shape shape;             // drawn and solid, around its foot
    Vec3 position{0};
    Quat rotation{1, 0, 0, 0};
    float scale = 1;

    // One for each solid part, with what is drawn around it: a model may be two posts on either side of the road.
    static std::vector<Yielding> PartsOf(const Planted& planted);
    Bounds Hull() const;
};

} // namespace engine
