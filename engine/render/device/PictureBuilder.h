// Puts a picture together, pass by pass: from cameras and probes, command buffers and effects.
#pragma once

#include "engine/render/ScreenTriangle.h"
#include "engine/render/device/TargetPool.h"
#include "engine/render/device/ViewBuilder.h"
#include "engine/render/effects/PostProcessing.h"

namespace engine {

class Camera;
class CommandBuffer;
class ReflectionProbe;
enum class CameraEvent;

class PictureBuilder {
public:
    // Empties the picture. The scale is that of the cameras' screen to the output. Shadows can be kept from picture to
    // picture only if all are drawn.
    void Begin(Picture& picture, float renderScale = 1, bool keepsShadows = false);
    void Add(const Camera& camera);
    void Add(const ReflectionProbe& probe);
    void Add(const CommandBuffer& buffer);
    // Brings the cameras' screen to the output: through post-processing, and with the overlay on top.
    void Finish();

    // For effects. The source is the shader's "_Source"; no destination is the output.
    void Blit(const RenderTexture& source, const RenderTexture* destination, const ShaderPass& pass,
              const PropertyBlock* properties = nullptr);
    void Copy(const RenderTexture& source, const RenderTexture* destination);
    // Colour alone. The same size and number give the same target.
    RenderTexture& Temporary(int width, int height, int number = 0);

    void AgeTargets() { m_Targets.Age(); }

private:
    RenderTexture& ScreenTarget();
    void AddView(const Viewpoint& viewpoint, Pass pass, const Camera* camera);
    RenderTexture& ShadowMapFor(const ViewLighting::ShadowMap& map, PassKind kind);
    Ref<Texture> DepthTextureFor(const RenderTexture& target, bool isKept);
    void AddDepthPass(PassKind kind, const RenderTexture& target, const PixelRect& viewport, const Mat4& worldToClip,
                      std::span<const Draw> draws);
    void AddSunShadows(const ViewLighting::ShadowMap& map, const RenderTexture& target, bool withStill);
    void AddDepthTexture(const Pass& scene, std::size_t firstPass);
    void Play(const Camera* camera, CameraEvent event, const Pass& scene);
    void Play(const CommandBuffer& buffer, const Pass& scene);
    Pass Over(const RenderTexture* target, PassKind kind, ViewValues view = {});
    void Open(Pass pass);
    void Append(const Draw& draw);

    Picture* m_Picture = nullptr;
    float m_RenderScale = 1;
    bool m_IsScreenCleared = false, m_KeepsShadows = false;
    const Camera* m_MainCamera = nullptr; // the first that drew on the screen
    PostProcessing::Depth m_MainDepth;    // its depth, if post-processing reads that
    TargetPool m_Targets;
    ViewBuilder::Lists m_Lists;
    StillShadows m_StillShadows; // of the main camera
    PropertyBlock m_OfView;      // the textures that the renderer itself hands to shaders
    ScreenTriangle m_Triangle;
};

} // namespace engine
