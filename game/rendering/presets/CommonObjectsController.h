// What is set for each scene: its look, how far shadows reach, the camera's near clip, and where the truck is placed.
#pragma once

#include "game/Game.h"

namespace game {

class CommonObjectReferences;
class PotentialStoredId;
class ScenePresetSettings;

class CommonObjectsController final : public Component {
    DESCRIBED(CommonObjectsController)

    static constexpr float VLQShadowDistanceScale = 0.5f, VLQMinShadowDistance = 120;
    static inline PerRun<bool> ValidationInProgress = false; // while SaveToScene runs

    Ref<CommonObjectReferences> ObjectReferences();
    void ApplyShadowDistance() const;
    void ApplyCameraNearClip();

    // For authors, from the console.
    void SaveToScene();
    void ConfigurePerScene();
    void SetPositionFromConfig();
    void SetNewCarPositionFromEditor(Ref<Object> carTransform);

    Ref<ScenePresetSettings> ScenePreset;
    Vec3 InitialCarPosition{0}, InitialCarRotation{0};
    std::vector<float> ReflectionCameraDepths{0, 0, 0, 0};         // their water levels
    std::array<float, 2> BackgroundDeformationControlDepths{0, 0}; // along x
    float LQShadowDistance = 600, HQShadowDistance = 600;          // up to quality level 1, and above it
    bool OverrideCameraNearClip = false;
    float CameraNearClip = 30.9f;
    std::vector<Ref<PotentialStoredId>> StoredIds;

private:
    void OnCreate() override;
    void OnDestroy() override;
    void OnQualityLevelChanged(int) { ApplyShadowDistance(); }

    Ref<CommonObjectReferences> m_ObjectReferences;
    float m_DefaultShadowDistance = 600;
};

} // namespace game
