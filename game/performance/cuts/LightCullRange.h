// Shortens the range of all lamps on the low quality levels, so that fewer draws pay for them.
#pragma once

#include "game/Game.h"

namespace engine {
class Light;
enum class SceneLoadMode;
} // namespace engine

namespace game {

class LightCullRange final : public Component {
    DESCRIBED(LightCullRange)

    static constexpr float LowQualityRatio = 0.7f, MinRatio = 0.1f;
    static constexpr int MaxQualityLevel = 1;

    static void Initialize();
    static void SetRatio(float ratio); // 1 is off
    static float Ratio() { return s_Ratio; }
    static int TrackedLights() { return int(s_Lights.size()); }

    // For lamps that come after their scene has loaded.
    static void Register(std::span<const Ref<Light>> lights);
    static void Register(Ref<Light> light);
    static void Scan();

    int ExecutionOrder() const override { return 120; }
    void OnDestroy() override;

private:
    struct Tracked {
        Ref<Light> light;
        float authoredRange = 0, appliedRange = 0;

        void Apply();
    };

    static void OnQualityLevelChanged(int level) { SetRatio(level <= MaxQualityLevel ? LowQualityRatio : 1); }
    static void OnSceneLoaded(const std::string&, SceneLoadMode) { Scan(); }
    void OnLateFrame() override;

    static inline PerRun<std::vector<Tracked>> s_Lights;
    static inline Ref<LightCullRange> s_Instance;
    static inline PerRun<float> s_Ratio = 1;
};

} // namespace game
