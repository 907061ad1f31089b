// Tells shaders which volume light covers each pixel of a camera. Before the camera's solid things, the lights in view
// are drawn into "_VolumeLightsTex" in the grey of slot / "_VolumeLightCount"; "_VolumeLightsEffects" has the colours.
#pragma once

#include "engine/render/RenderTexture.h"
#include "engine/render/effects/CommandBuffer.h"
#include "game/Game.h"

namespace game {

class VolumeLight;

class VolumeLightsCamera final : public Component {
    DESCRIBED(VolumeLightsCamera)

    static constexpr int MaxLightsInShader = 128; // slot 0 stands for none

    static Ref<VolumeLightsCamera> ActiveInstance() { return s_ActiveInstance; }

    // Both ignore a repeated call.
    void RegisterVolumeLight(Ref<VolumeLight> light);
    void UnregisterVolumeLight(Ref<VolumeLight> light);
    void RemoveCommandBuffer();

    std::vector<Ref<Material>> VolumeLightSettingMats; // each light is drawn with each
    Ref<Camera> m_Camera;                              // none: the main one
    bool m_IsAdditionalVolumeCamera = false;           // never the active one

private:
    int ExecutionOrder() const override { return -500; }
    void OnCreate() override;
    void OnEnable() override { BecomeActive(); }
    void OnLateFrame() override;
    void OnDisable() override { RemoveCommandBuffer(); }

    void BecomeActive();
    void FitIndexTexture();
    void AttachBuffers();
    void FindVisibleLights();
    void UploadColors();
    void Record();

    RenderTexture m_RenderTexture{{.color = TargetFormat::R8_UNorm}};
    CommandBuffer m_BeforeRenderBuffer{"Volume lights"}, m_AfterRenderBuffer{"Volume lights black tex"};
    bool m_IsAttached = false;
    std::vector<Ref<VolumeLight>> m_VolumeLights;
    std::vector<VolumeLight*> m_VisibleLights; // of this frame: those that have a slot, in its order
    std::array<Color, MaxLightsInShader> m_LightColors;
    Texture m_LightsEffectsTexture{MaxLightsInShader, 1, TextureFormat::RgbaFloat};

    static inline Ref<VolumeLightsCamera> s_ActiveInstance;
};

} // namespace game
