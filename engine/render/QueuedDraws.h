// Meshes that are drawn in one frame without a drawable of their own: lit, culled and sorted like all others.
#pragma once

#include "engine/core/Ref.h"
#include "engine/maths/Maths.h"
#include "engine/scene/Layers.h"

#include <span>

namespace engine {

class Camera;
class Material;
class Mesh;

// It casts no shadow.
struct QueuedDraw {
    Ref<Mesh> mesh;
    Mat4 toWorld{1};
    Ref<Material> material;
    Layer layer = Layer::Default;
    Ref<const Camera> camera; // the only one that draws it; none for all
};

class QueuedDraws {
public:
    // What a camera's notice queues should name that camera, or every later one draws it once more.
    static void Add(const QueuedDraw& draw);

    // For the renderer. Those of a frame stay until the next one queues or draws, so a snapshot shows them too.
    static std::span<const QueuedDraw> All();
    static void DropOld();
    static void Reset();
};

} // namespace engine
