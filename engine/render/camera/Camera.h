// Shows the world on the screen, looking along its object's forward axis.
#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Listed.h"

namespace engine {

class Camera : public Listed<Camera> {
    DESCRIBED(Camera)

    // The enabled camera that draws first; none if there is none.
    static Ref<Camera> Main();

    float Aspect() const;
    // View space looks along -z; clip depth is -1 to 1.
    Mat4 WorldToView() const;
    Mat4 ViewToClip() const;
    // x and y from 0 to 1 across the viewport, z the depth in metres. Not clamped, also behind the camera.
    Vec3 WorldToViewport(const Vec3& point) const;

    // In every frame, also headless. Its counterpart is OnBeforeCameraRenders, which comes before culling.
    Event<> afterRender;

    float fieldOfView = 60; // vertical, degrees
    bool orthographic = false;
    float orthographicSize = 5; // half the height, metres
    float nearClip = 0.3f, farClip = 1000;
    float depth = 0;           // cameras draw from the lowest up
    bool clearsColor = true;   // otherwise it draws over the cameras before it
    Vec4 viewport{0, 0, 1, 1}; // left, bottom, width, height, as shares of the screen
    bool keepsDepth = false;   // effects may read its depth
    LayerMask cullingMask = LayerMask::All();
    LayerMask volumeMask = LayerMask::All(); // of the post-processing volumes that it takes
};

} // namespace engine
