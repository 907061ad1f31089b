// A trigger that eases the fog to its own when the truck drives in, or back to the scene's. Leaving does nothing.
// The scene's fog is that of the land's moods where it has any, and otherwise the preset's.
#pragma once

#include "engine/render/lighting/Atmosphere.h"
#include "game/Game.h"

namespace engine {
class MoodTrack;
class RigidBody;
class Tween;
} // namespace engine

namespace game {

class FogChanger final : public Component {
    DESCRIBED(FogChanger)

    // For authors: from the scene to the targets, and back at once.
    void StoreFogSettings();
    void SetStoredFogSettings();

    void OnTriggerEnter(Collider& other) override;

    bool EnableFog = true; // nothing reads it
    bool SetSceneDefault = false;
    Color TargetFogColor{0.5f, 0.5f, 0.5f, 1};
    engine::FogMode FogMode = engine::FogMode::Linear; // only for the two above: easing leaves the mode alone
    float TargetFogStartDistance = 0, TargetFogEndDistance = 300;
    float LerpTime = 2;
    Ref<RigidBody> TargetVehicleRigidbody; // the player's, if left empty

private:
    void OnCreate() override;
    void OnLerpUpdate(float progress) const;
    void TakeTargetsFromPreset();
    FogSpan Target() const { return {TargetFogColor, TargetFogStartDistance, TargetFogEndDistance}; }
    void SetTarget(const FogSpan& fog);
    void HoldFog(bool isHeld) const;

    static inline Ref<Tween> s_ActiveFogLerp; // one for all volumes
    Ref<MoodTrack> m_Moods;
    FogSpan m_InitialFog;
};

} // namespace game
