/*
 * Turns a camera's settings and its object's pose into matrices and into the Viewpoint that
 * describes a view. World points pass through view space and clip space to reach the viewport. The
 * aspect feeds both kinds of projection unless a matrix is set in their place.
 */
#include "engine/render/camera/Camera.h"

#include "engine/platform/Screen.h"
#include "engine/render/RenderTexture.h"
#include "engine/render/Rendering.h"
#include "engine/render/camera/Viewpoint.h"

#include <glm/gtc/matrix_transform.hpp>

namespace engine {

DESCRIBE(Camera) {
    BASE(Component);
    FIELD(fieldOfView);
    FIELD(orthographic);
    FIELD(orthographicSize);
    FIELD(nearClip);
    FIELD(farClip);
    FIELD(drawsShadows);
    FIELD(depth);
    FIELD(clearsColor);
    FIELD(background);
    FIELD(target);
    FIELD(viewport);
    FIELD(cullingMask);
    FIELD(volumeMask);
}

Ref<Camera> Camera::Main() {
    Camera* first = nullptr;
    // Cameras with a target don't count. Of equal depths the one listed first wins, as the
    // comparison is strict.
    for (Camera* camera : AllEnabled())
        if (!camera->target && (!first || camera->depth < first->depth))
            first = camera;
    return first;
}

float Camera::Aspect() const {
    // The viewport's shares scale the shape: a 1920 by 1080 target with a viewport half as wide
    // gives 1.78 * 0.5 = 0.89.
    return (target ? float(target->Width()) / float(target->Height()) : Screen::Aspect()) * viewport.z / viewport.w;
}

Mat4 Camera::WorldToView() const {
    return ViewMatrix(GetObject().Position(), GetObject().Rotation());
}

Mat4 Camera::ViewToClip() const {
    if (projection)
        return *projection;
    if (!orthographic)
        return glm::perspectiveRH_NO(fieldOfView * k_DegreesToRadians, Aspect(), nearClip, farClip);
    const float halfWidth = orthographicSize * Aspect();
    return glm::orthoRH_NO(-halfWidth, halfWidth, -orthographicSize, orthographicSize, nearClip, farClip);
}

Vec3 Camera::WorldToViewport(const Vec3& point) const {
    const Vec4 inView = WorldToView() * Vec4(point, 1);
    const Vec4 inClip = ViewToClip() * inView;
    // Division by w gives -1 to 1, which becomes 0 to 1. View space looks along -z, so the negated
    // z is positive in front of the camera.
    return {Vec2(inClip) / inClip.w * 0.5f + 0.5f, -inView.z};
}

Viewpoint Camera::GetViewpoint() const {
    // The windows are only a span over this camera's vector, so a Viewpoint must not be used after
    // that vector changes or the camera is gone.
    return {.position = GetObject().Position(),
            .rotation = GetObject().Rotation(),
            .viewToClip = ViewToClip(),
            .nearClip = nearClip,
            .farClip = farClip,
            .windows = windows,
            .drawnLayers = cullingMask,
            .volumeLayers = volumeMask,
            .withShadows = drawsShadows,
            .withThin = drawsThin,
            .camera = this};
}

void Camera::RenderOnce() const {
    if (target)
        Rendering::DrawToTarget(*this);
}

} // namespace engine
