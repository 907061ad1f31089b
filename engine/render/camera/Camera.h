// Shows the world on the screen or in a texture, looking along its object's forward axis.
#pragma once

#include "engine/core/Event.h"
#include "engine/maths/Color.h"
#include "engine/render/camera/Frustum.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Listed.h"

namespace engine {

class CommandBuffer;
class RenderTexture;
struct Viewpoint;

enum class CameraEvent { BeforeOpaque, AfterOpaque, AfterEverything };
DESCRIBE_ENUM(CameraEvent, BeforeOpaque, AfterOpaque, AfterEverything)

class Camera : public Listed<Camera> {
    DESCRIBED(Camera)

    // The enabled camera that draws first on the screen; none if there is none.
    static Ref<Camera> Main();

    float Aspect() const;
    // View space looks along -z; clip depth is -1 to 1.
    Mat4 WorldToView() const;
    Mat4 ViewToClip() const;
    // x and y from 0 to 1 across the viewport, z the depth in metres. Not clamped, also behind the camera.
    Vec3 WorldToViewport(const Vec3& point) const;
    Viewpoint GetViewpoint() const;

    // Draws the world as it is now into its target, without notices; also while it is disabled.
    void RenderOnce() const;

    // Those of one event run in the order that they were added.
    void AddCommandBuffer(CameraEvent event, Ref<CommandBuffer> buffer) { m_Buffers[int(event)].push_back(buffer); }
    void RemoveCommandBuffer(CameraEvent event, Ref<CommandBuffer> buffer) {
        std::erase(m_Buffers[int(event)], buffer);
    }
    std::span<const Ref<CommandBuffer>> CommandBuffers(CameraEvent event) const { return m_Buffers[int(event)]; }

    // In every frame, also headless. Its counterpart is OnBeforeCameraRenders, which comes before culling.
    Event<> afterRender;
    static inline Event<Camera&> AnyRendered;    // right after that; handlers end with the run
    static inline Event<Camera&> AnyAboutToCull; // likewise, before all of a camera's other notices

    float fieldOfView = 60; // vertical, degrees
    bool orthographic = false;
    float orthographicSize = 5; // half the height, metres
    float nearClip = 0.3f, farClip = 1000;
    std::optional<Mat4> projection; // in place of the one that those give
    std::vector<Frustum> windows;   // unless it is empty, what lies in none of them need not be drawn
    bool drawsShadows = true;
    bool drawsThin = true;           // see Drawable::isThin
    float depth = 0;                 // cameras draw from the lowest up
    bool clearsColor = true;         // otherwise it draws over the cameras before it
    std::optional<Color> background; // what it clears to, in place of the sky
    Ref<RenderTexture> target;       // none: the screen
    Vec4 viewport{0, 0, 1, 1};       // left, bottom, width, height, as shares of the target
    bool keepsDepth = false;         // shaders may read "_CameraDepthTexture"
    LayerMask cullingMask = LayerMask::All();
    LayerMask volumeMask = LayerMask::All(); // of the post-processing volumes that it takes

private:
    std::array<std::vector<Ref<CommandBuffer>>, 3> m_Buffers; // by CameraEvent
};

} // namespace engine
