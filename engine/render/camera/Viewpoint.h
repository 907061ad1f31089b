// Where a view is taken from, through which lens, and what it takes in.
#pragma once

#include "engine/core/Ref.h"
#include "engine/render/camera/Frustum.h"
#include "engine/scene/Layers.h"

namespace engine {

class Camera;

// The world is left-handed and view space looks along -z: this matrix is the one place that mirrors.
inline Mat4 ViewMatrix(const Vec3& position, const Quat& rotation) {
    return ComposeMatrix({}, {}, {1, 1, -1}) * ComposeMatrix(Inverse(rotation) * -position, Inverse(rotation));
}

struct Viewpoint {
    Vec3 position{};
    Quat rotation{1, 0, 0, 0};
    Mat4 viewToClip{1};
    float nearClip = 0, farClip = 0;
    std::span<const Frustum> windows; // unless it is empty, only what lies in them is looked at
    LayerMask drawnLayers, volumeLayers;
    bool withShadows = true, withReflections = true, withThin = true;
    Ref<const Camera> camera; // none for a probe

    Mat4 WorldToClip() const { return viewToClip * ViewMatrix(position, rotation); }
};

} // namespace engine
