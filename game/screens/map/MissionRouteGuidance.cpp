/*
 * Turns the route splines of the steps ahead into polylines and, frame by frame, picks a point on
 * one of them for the radio's arrow. Scene loads and progression changes merely mark the routes as
 * stale; OnFrame rebuilds them once there are both a progression and a truck, then updates the
 * target. The results go out through static fields of the skill button controller, so they have to
 * be cleared whenever the routes are dropped or this component is destroyed. A rebuild joins the
 * step's fragments in this scene and runs them towards its goal or the gate to the next scene.
 */
#include "game/screens/map/MissionRouteGuidance.h"

#include "engine/console/Console.h"
#include "engine/platform/Screen.h"
#include "engine/render/Overlay.h"
#include "engine/render/camera/Camera.h"
#include "engine/scene/SplineContainer.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/screens/hud/UISkillButtonController.h"
#include "game/truck/PlayerCar.h"

namespace game {

DESCRIBE(MissionRouteGuidance) {
    BASE(Component);
    STATE(m_RouteMissingOnScene);
}

STARTUP_HOOK(AfterFirstScene, MissionRouteGuidance::Bootstrap);

CONSOLE_COMMAND("routedebug", "",
                "Toggles gizmo drawing of the active mission guidance splines and the current target point") {
    MissionRouteGuidance::ToggleRouteDebug();
}

namespace {

using Gps = UISkillButtonController;

bool IsCurrentScene(Ref<SceneConfig> scene) {
    return scene && ContentManager::GetSceneName(scene) == Scenes::CurrentName();
}

// A missing scene, prefab or container and a container without splines all come back as null, so
// callers have one case to check.
Ref<SplineContainer> SplinesOf(const MissionRouteFragment& fragment) {
    const Ref<Object> model =
        fragment.SceneConfig ? fragment.SceneConfig->GetRouteSplinePrefab(fragment.SplineId) : nullptr;
    const Ref<SplineContainer> container = model ? model->Get<SplineContainer>() : nullptr;
    return container && container->Count() > 0 ? container : nullptr;
}

// Of the gates to that scene, the one that lies nearest to the route on both of its sides.
const SceneGatePOI* ChooseGate(const SceneConfig& here, Ref<SceneConfig> nextScene, const RouteLine& lastLine,
                               const MissionRouteFragment* nextFragment) {
    // A gate's cost is its distance to the nearer end of the line here, plus the distance from its
    // counterpart to the nearer end of the next fragment. A gate at 30 m whose counterpart is 200
    // m off costs 230 and loses to one with 80 and 20. The second part is left out if the
    // counterpart or the next fragment's knots are missing.
    const Ref<SplineContainer> next = nextFragment ? SplinesOf(*nextFragment) : nullptr;
    const std::span<const Vec3> knots = next ? next->Local().Knots() : std::span<const Vec3>();
    const SceneGatePOI* best = nullptr;
    float lowestCost = k_Infinity;
    for (const SceneGatePOI& gate : here.SceneGates) {
        if (gate.TargetConfig != nextScene)
            continue;
        float cost = lastLine.DistanceToNearerEnd(gate.PositionOnScene);
        if (const SceneGatePOI* beyond = nextScene->FindSceneGate(gate.TargetSceneGatePOI); beyond && knots.size() > 1)
            cost += RouteLine{{knots.front(), knots.back()}}.DistanceToNearerEnd(beyond->PositionOnScene);
        // Of gates with equal cost, the first in the scene's list is kept.
        if (cost < lowestCost)
            std::tie(best, lowestCost) = std::pair(&gate, cost);
    }
    return best;
}

// The goal is the anchor only if the last fragment used is also the step's last and the step's
// place lies in this scene. Otherwise the anchor is a gate towards the next scene. Without either,
// the result is empty and the route is laid out from the truck instead.
std::optional<RouteLine::Anchor> TryGetEndAnchor(const MissionStep& step, size_t lastUsed, const RouteLine& lastLine) {
    const std::vector<MissionRouteFragment>& fragments = step.RouteFragments;
    const Ref<SceneConfig> here = fragments[lastUsed].SceneConfig;
    const MissionRouteFragment* next = lastUsed + 1 < fragments.size() ? &fragments[lastUsed + 1] : nullptr;
    if (!next && step.SceneConfig == here)
        if (const POI* goal = here->FindPOI(step.POI))
            return RouteLine::Anchor{goal->PositionOnScene, true};

    // After the last fragment, the way leads on to the scene of the step itself.
    const Ref<SceneConfig> nextScene = next ? next->SceneConfig : step.SceneConfig;
    if (nextScene && nextScene != here)
        if (const SceneGatePOI* gate = ChooseGate(*here, nextScene, lastLine, next))
            return RouteLine::Anchor{gate->PositionOnScene, false};
    return std::nullopt;
}

} // namespace

void MissionRouteGuidance::Bootstrap() {
    // A repeated call keeps the existing instance, which outlives scene changes.
    if (s_Instance)
        return;
    s_Instance = Object::Create("MissionRouteGuidance")->Add<MissionRouteGuidance>();
    s_Instance->GetObject().KeepAcrossScenes();
}

void MissionRouteGuidance::ToggleRouteDebug() {
    s_DebugDrawGizmos = !s_DebugDrawGizmos;
    Log::Info("Mission route guidance gizmos: {}", s_DebugDrawGizmos ? "ON" : "OFF");
}

// These three subscriptions must match those undone in OnDisable.
void MissionRouteGuidance::OnEnable() {
    Scenes::Loaded.Subscribe(this, &MissionRouteGuidance::OnSceneLoaded);
    ProgressionLogic::StateChanged.Subscribe(this, &MissionRouteGuidance::OnStateChanged);
    Overlay::Drawing.Subscribe(this, &MissionRouteGuidance::DrawGizmos);
}

void MissionRouteGuidance::OnDisable() {
    Scenes::Loaded.Unsubscribe(this, &MissionRouteGuidance::OnSceneLoaded);
    ProgressionLogic::StateChanged.Unsubscribe(this, &MissionRouteGuidance::OnStateChanged);
    Overlay::Drawing.Unsubscribe(this, &MissionRouteGuidance::DrawGizmos);
}

void MissionRouteGuidance::OnFrame() {
    const Ref<ProgressionLogic> logic = ContentManager::ProgressionLogic();
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    // Forget also asks for a rebuild, so the routes come back in the first frame that has both
    // again.
    if (!logic || !truck)
        return Forget();
    const Vec3 position = truck->GetObject().Position();
    // The request is cleared as it is read, so several changes between two frames cost one
    // rebuild. It has to come before the update, which would otherwise follow stale routes.
    if (std::exchange(m_ForceRebuild, false))
        RebuildRoutes(*logic, position);
    UpdateGuidanceTarget(position);
}

void MissionRouteGuidance::Forget() {
    m_Routes.clear();
    m_RouteMissingOnScene = false;
    m_ForceRebuild = true;
    ClearOutputs();
}

// The fields are static and would keep the arrow on an old target after the routes are gone.
void MissionRouteGuidance::ClearOutputs() {
    Gps::GpsDirectionTargetOverride.reset();
    Gps::GpsOutOfRange = Gps::GpsNearRangeLimit = false;
}

void MissionRouteGuidance::RebuildRoutes(const ProgressionLogic& logic, const Vec3& truck) {
    // The new routes start with EndReached unset, so an end reached before a rebuild no longer
    // counts.
    m_Routes.clear();
    m_RouteMissingOnScene = false;
    for (const MissionStep* step : logic.GetStepsAhead())
        TryBuildRoute(*step, truck);
}

void MissionRouteGuidance::TryBuildRoute(const MissionStep& step, const Vec3& truck) {
    // A step that defines no route is passed over without being reported as missing.
    if (!step.DefineRoute || step.RouteFragments.empty())
        return;
    std::vector<RouteLine> lines;
    size_t lastUsed = 0;
    for (size_t i = 0; i < step.RouteFragments.size(); ++i) {
        const MissionRouteFragment& fragment = step.RouteFragments[i];
        // Fragments of other scenes are skipped, but lastUsed keeps the index in the step's full
        // list, from which the end anchor finds the fragment that follows.
        if (const Ref<SplineContainer> splines = SplinesOf(fragment); splines && IsCurrentScene(fragment.SceneConfig)) {
            lines.push_back(RouteLine::SampleSpline(*splines));
            lastUsed = i;
        }
    }
    if (lines.empty()) {
        m_RouteMissingOnScene = true;
        return;
    }
    const std::optional<RouteLine::Anchor> anchor = TryGetEndAnchor(step, lastUsed, lines.back());
    m_Routes.push_back({RouteLine::BuildPolyline(std::move(lines), anchor, truck)});
}

void MissionRouteGuidance::UpdateGuidanceTarget(const Vec3& truck) {
    constexpr float k_Range = RouteLine::MaxDistanceFromRouteMeters;
    std::optional<Vec3> target;
    float bestDistance = k_Range;
    bool isAnyOpen = false;
    for (RouteInstance& route : m_Routes) {
        // EndReached stays set until the next rebuild. Near its end a route offers no target. If
        // the truck drives off again, the route can still guide it, but being too far away no
        // longer counts as out of range.
        if (Distance(route.line.Points.back(), truck) <= RouteEndReachedMeters) {
            route.EndReached = true;
            continue;
        }
        isAnyOpen |= !route.EndReached;
        const RouteLine::Foot foot = route.line.NearestOnPolyline(truck);
        const float distance = std::sqrt(foot.distanceSquared);
        // The first route in range is taken, and a later one must be more than 1 m nearer to
        // replace it. Against 10 m, a route at 9.5 m loses and one at 8.5 m wins, so nearly equal
        // routes leave the earlier step in charge.
        if (distance <= k_Range && (!target || distance + RouteTieMarginMeters < bestDistance)) {
            target = route.line.AdvanceAlong(foot, LookAheadMeters);
            bestDistance = distance;
        }
    }
    // Assigned even when empty, which takes the previous frame's target away.
    Gps::GpsDirectionTargetOverride = target;
    // Having no route at all is not out of range; there must be one still open, or one that has no
    // part in this scene.
    Gps::GpsOutOfRange = !target && (isAnyOpen || m_RouteMissingOnScene);
    // Were the range 100 m, the warning would begin at 60 m from the route.
    Gps::GpsNearRangeLimit = target && bestDistance >= RangeWarningFraction * k_Range;
}

void MissionRouteGuidance::DrawGizmos(Overlay& overlay) {
    constexpr float k_TargetRadius = 1.5f; // m
    constexpr int k_TargetSides = 16;
    // The drawing stays subscribed all the time; with the gizmos off, the null camera ends it
    // here.
    const Ref<Camera> camera = s_DebugDrawGizmos ? Camera::Main() : nullptr;
    if (!camera)
        return;
    const auto drawLine = [&](const Vec3& from, const Vec3& to, Color color) {
        const Vec3 a = camera->WorldToViewport(from), b = camera->WorldToViewport(to);
        // A line with either end at or behind the camera's plane is dropped whole, as its
        // projection would be meaningless.
        if (std::min(a.z, b.z) <= 0)
            return;
        const Vec2 screen(Screen::Width(), Screen::Height()), start = Vec2(a) * screen, end = Vec2(b) * screen;
        // One unit to either side of the line makes a quad two pixels wide.
        const Vec2 across = Normalized(Vec2(start.y - end.y, end.x - start.x));
        const OverlayVertex corners[] = {{start - across, {}, color},
                                         {start + across, {}, color},
                                         {end + across, {}, color},
                                         {end - across, {}, color}};
        constexpr uint32_t k_Quad[] = {0, 1, 2, 0, 2, 3};
        overlay.Add(corners, k_Quad, nullptr);
    };
    for (const RouteInstance& route : m_Routes)
        for (size_t i = 1; i < route.line.Points.size(); ++i)
            drawLine(route.line.Points[i - 1], route.line.Points[i], {0, 1, 1, 1});
    // Read back from the published field, so the ring shows what the arrow is really given.
    if (const std::optional<Vec3> target = Gps::GpsDirectionTargetOverride) {
        const Object& eye = camera->GetObject();
        // The ring faces the camera, in steps of 22.5 degrees; side 16 falls on side 0 again and
        // closes it.
        const auto onRim = [&](int side) {
            return *target + AngleAxis(360.0f * float(side) / k_TargetSides, eye.Forward()) * eye.Up() * k_TargetRadius;
        };
        for (int side = 0; side < k_TargetSides; ++side)
            drawLine(onRim(side), onRim(side + 1), Color::FromRgb(0xffeb04));
    }
}

} // namespace game
