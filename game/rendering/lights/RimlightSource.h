// A light that only catches edges, along its object's forward axis. Of each camera's sources, the four nearest to the
// truck reach the shaders, one in each component of the "_Rimlight" globals.
#pragma once

#include "engine/render/effects/CommandBuffer.h"
#include "engine/scene/Listed.h"
#include "game/Game.h"

#include <map>

namespace game {

class RimlightSource final : public Listed<RimlightSource> {
    DESCRIBED(RimlightSource)

    static constexpr int k_Slots = 4;

    struct RimlightCameraDetails {
        std::vector<Ref<RimlightSource>> LightSources; // that have registered in this frame
        Ref<engine::Camera> Camera;
        Ref<Object> RimlightCenter;
        Vec4 PosX{}, PosY{}, PosZ{}, Intensity{}, InvRange{}, DirX{}, DirY{}, DirZ{};
        VectorArray RimlightColors{}; // as displayed
        std::unique_ptr<CommandBuffer> PreRenderingBuffer;
    };

    // Whether one of those that the shaders know reaches the point.
    static bool AnyReaches(const Vec3& point);

    void UpdateShaderParams();
    Ref<Camera> GetTargetCamera() const;
    void SendToStaticArrays(int lightIndex, RimlightCameraDetails& details) const;

    Ref<Camera> TargetCamera;   // none: the main one
    Ref<Object> RimlightCenter; // none: the truck
    Color LightColor{0, 0, 0, 0};
    float LightRange = 0;
    float LightIntensity = 0;
    float MaxDepthVariability = 1; // how far from its parent it may count as, along x; its first child is held there

private:
    void OnCreate() override { ForgetCameras(); }
    void OnFirstFrame() override { UpdateShaderParams(); }
    void OnFrame() override { UpdateShaderParams(); }
    void OnLateFrame() override;
    void OnDisable() override;

    static void ForgetCameras();
    static void Publish(RimlightCameraDetails& details, const Vec3& center);

    float m_SqrDistanceToRimCenter = 0;

    static PerRun<std::map<Ref<Camera>, RimlightCameraDetails>> s_ActiveLightSources;
    static inline PerRun<std::int64_t> s_LateUpdateCalledForFrame = -1;
};

} // namespace game
