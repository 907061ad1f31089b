// What others configure in a valley when it starts, and the kill procedure, through which every fatal event ends a run.
#pragma once

#include "game/foundation/kinds/KillReason.h"
#include "game/ui/Turn.h"

namespace engine {
class Camera;
class Light;
} // namespace engine

namespace game {

class CommonObjectReferences final : public Component {
    DESCRIBED(CommonObjectReferences)

    static Ref<CommonObjectReferences> ActiveInstance() { return s_ActiveInstance; }
    // From the start of a kill to the end of its scene.
    static bool IsKillPending() { return s_ActiveInstance && s_ActiveInstance->m_Kill.IsTaken(); }

    // Once a scene, and not while it is being left.
    void StartKillProcedure(KillReason reason);
    // Whether the camera's targets go with the truck.
    void SetCarFollowing(bool shouldEnable);

    void OnCreate() override { s_ActiveInstance = this; }

    std::vector<Ref<Component>> ReflectionCameras;
    std::array<Ref<Object>, 2> BackgroundDeformationControl;
    Ref<Object> CarFollow; // keeps the truck's position
    Ref<Light> DirectionalLight;
    Ref<Camera> SideviewCamera;
    Ref<Object> SkyDriverRoot;
    Ref<Component> GlobalShadowSetter;
    std::vector<Ref<Object>> PerBrightnessObjects;
    Ref<Object> InputOverlayPanel;
    float KillProcedureMaxCarSpeedKmh = 60;

private:
    void CapTruckSpeed() const;

    static inline Ref<CommonObjectReferences> s_ActiveInstance;
    Turn m_Kill{Turn::Kind::Kill};
    KillReason m_KillReason = KillReason::Unknown;
};

} // namespace game
