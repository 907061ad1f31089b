// Gives the radio's arrow something to point at: a place a little further along the route of the step at hand.
// There is one for the whole run of the game.
#pragma once

#include "engine/scene/Scenes.h"
#include "game/screens/map/RouteLine.h"

namespace engine {
class Overlay;
}

namespace game {

class ProgressionLogic;
struct MissionStep;

class MissionRouteGuidance final : public Component {
    DESCRIBED(MissionRouteGuidance)

    static constexpr float LookAheadMeters = 20;
    static constexpr float RangeWarningFraction = 0.6f; // of the distance at which a route is lost
    static constexpr float RouteEndReachedMeters = 2.5f;
    static constexpr float RouteTieMarginMeters = 1;

    static void Bootstrap();
    static void ToggleRouteDebug();

private:
    struct RouteInstance {
        RouteLine line;
        bool EndReached = false;
    };

    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;
    void OnDestroy() override { ClearOutputs(); }

    void OnSceneLoaded(const std::string& name, SceneLoadMode mode) { Forget(); }
    void OnStateChanged() { m_ForceRebuild = true; }
    void Forget();
    static void ClearOutputs();

    void RebuildRoutes(const ProgressionLogic& logic, const Vec3& truck);
    void TryBuildRoute(const MissionStep& step, const Vec3& truck);
    void UpdateGuidanceTarget(const Vec3& truck);
    void DrawGizmos(Overlay& overlay);

    static inline PerRun<bool> s_DebugDrawGizmos = false;
    static inline Ref<MissionRouteGuidance> s_Instance;

    std::vector<RouteInstance> m_Routes;
    bool m_ForceRebuild = true;
    bool m_RouteMissingOnScene = false; // a step has a route, but none of it lies here
};

} // namespace game
