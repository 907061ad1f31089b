// Shows the truck through whatever stands between it and the camera on this object. A second camera draws the slab of
// the world around the truck into a small texture, and a soft disc pastes that over what is nearer. In a window it
// rests while that would show nothing.
#pragma once

#include "engine/render/Drawable.h"
#include "engine/render/Mesh.h"
#include "engine/render/RenderTexture.h"
#include "engine/render/Sighting.h"
#include "engine/render/effects/CommandBuffer.h"
#include "game/Game.h"

namespace engine {
class Shader;
} // namespace engine

namespace game {

class CameraZoom;

class CarRevealPortal final : public Drawable {
    DESCRIBED(CarRevealPortal)

    static constexpr int UltraQualityLevel = 5;
    static constexpr int PasteRenderQueue = 2470, RepasteRenderQueue = 2501;

    bool IsValid() const { return m_Valid; }
    Ref<Camera> RevealCamera() const { return m_RevealCamera; }
    // Hands the authored values to the shader; call it after changing one.
    void RefreshSettings();

    Bounds WorldBounds() const override;
    void AddTo(ViewBuilder& view) override;

    std::string RevealShader; // with the passes Paste, Mark and Repaste
    float Radius = 5;         // what stands this near to the truck's centre stays
    float RevealOpacity = 1;
    Color Tint{0, 0, 0, 0};
    float MaskRadius = 4;
    float EdgeSoftness = 0.25f;
    Ref<Texture> Pattern; // its alpha frays the edge
    float PatternSoftness = 0.1f;
    float MaskBottomBelowCar = 0.5f, MaskBottomFade = 1;
    float ResolutionScale = 1;
    int MaxTextureSize = 1024;
    float PlaneMargin = 0, FarDistance = 50;
    Color ClearColor{62 / 255.0f, 128 / 255.0f, 72 / 255.0f, 1};
    LayerMask LayersForUltra = LayerMask::Of(Layer::Default);

private:
    static constexpr float ShrinkDelay = 2, LingerTime = 0.5f; // seconds
    static constexpr int TextureSizeStep = 64;
    static constexpr float MinCarUpY = 0.5f;
    static constexpr int PasteMeshSegments = 12;
    static constexpr float PasteMeshMargin = 1.1f;

    // After everything that may move the camera.
    int ExecutionOrder() const override { return 10000; }
    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;

    bool Sync();
    void UpdateTextureSize(const Vec2& needed);
    void EnsurePasteMesh(float radius, float maskRadius);
    void PlacePaste(const Object& car);
    void CreateRevealCamera();
    void OverrideWorldTexture();

    Ref<Camera> m_Camera, m_RevealCamera;
    Ref<CameraZoom> m_Zoom;
    const Shader* m_Shader = nullptr;
    RenderTexture m_Texture;
    glm::ivec2 m_TextureSize{0};
    float m_ShrinkTime = 0;
    Mesh m_PasteMesh;
    float m_PasteMeshRadius = -1, m_PasteMeshMaskRadius = -1;
    Mat4 m_PasteMatrix{1};
    CommandBuffer m_ShadowOverride{"Reveal without clouds"}, m_ShadowRestore{"Reveal: clouds back"};
    bool m_Valid = false;
    Sighting m_Hiding; // whether the paste would show
    float m_HiddenUntil = 0;
};

} // namespace game
