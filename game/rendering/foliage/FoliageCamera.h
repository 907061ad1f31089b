// Keeps a small map of where, around the truck, grass is pressed down and which way. Each update draws the last map
// again, moved and a little fainter, and stamps some renderers onto it. FoliageShaders.cpp says what its colours mean.
#pragma once

#include "engine/render/Material.h"
#include "engine/render/SquareMesh.h"
#include "engine/render/effects/CommandBuffer.h"
#include "game/Game.h"

namespace game {

class FoliageCamera final : public Component {
    DESCRIBED(FoliageCamera)

    void PublishGlobals() const;
    static void ClearRenderTexture(Ref<RenderTexture> texture, const Color& color);

    void OnEnable() override;
    void OnFirstFrame() override;
    void OnDisable() override;
    void OnDestroy() override;
    void Validate(Validation& validation) override;

    Ref<Camera> MyCamera; // orthographic, looking down with +z at its top; it only gives the area
    std::string MaskingShader;
    Ref<Material> PrevMaskMat;
    Ref<RenderTexture> CurrentRenderTexture, PreviousRenderTexture;
    std::vector<Ref<MeshRenderer>> CustomRenderers; // they need not be enabled
    float RefreshRate = 30;                         // updates a second

private:
    void OnFrame() override;
    void Record(const Vec3& carPosition);
    void OnCameraPreCull(Camera& camera);
    Vec3 MaskPosition() const;

    Material m_MaskingMaterial;
    SquareMesh m_QuadMesh;
    CommandBuffer m_QuadCommandBuffer{"Foliage Mask"};
    std::optional<Mat4> m_PrevMatrix;
    Vec3 m_MaskPosition{}, m_CarLastPos{};
    bool m_RenderPending = false;
    float m_TimeToNextFrame = 0;
};

} // namespace game
