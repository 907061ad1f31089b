/*
 * Turns a world position into a place on the map in two steps: a shared helper brings it into the
 * scene's own units, then one of the scene's two matrices takes it to the world map or to the
 * sheet.
 */
#include "game/screens/map/EditorMapController.h"

#include "engine/canvas/Rectangle.h"
#include "game/progression/content/SceneConfig.h"
#include "game/screens/map/MapMarkerCollector.h"

namespace game {

namespace {

Vec4 InSceneUnits(const SceneConfig& scene, const Vec3& world) {
    constexpr float k_MetresPerUnit = 10;
    // The height goes to z, and the 1 lets the matrix's translation count. With MapCenter (100,
    // 200), the world position (150, 5, 260) becomes (6, -5, 0.5).
    return {Vec3(world.z - scene.MapCenter.y, scene.MapCenter.x - world.x, world.y) / k_MetresPerUnit, 1};
}

} // namespace

Vec3 EditorMapController::WorldToMapPosition(const SceneConfig& sceneConfig, const Vec3& worldPos) {
    return sceneConfig.LocalToMapMat * InSceneUnits(sceneConfig, worldPos);
}

Vec3 EditorMapController::WorldToSheetPosition(const SceneConfig& sceneConfig, const Vec3& worldPos) {
    return sceneConfig.SheetLocalToMapMat * InSceneUnits(sceneConfig, worldPos);
}

void EditorMapController::UpdateItemPositionWithinMap(const SceneConfig& sceneConfig, const Vec3& worldPos,
                                                      Ref<Rectangle> indicator) {
    if (indicator)
        indicator->anchoredPosition = WorldToMapPosition(sceneConfig, worldPos);
}

// If the content has no scene of that name with a config, the indicator stays where it was.
void EditorMapController::UpdateItemPositionWithinMap(Ref<ContentCollection> content, std::string_view sceneName,
                                                      const Vec3& worldPos, Ref<Rectangle> indicator) {
    if (const Ref<SceneConfig> scene = MapMarkerCollector::ResolveSceneConfig(content, sceneName))
        UpdateItemPositionWithinMap(*scene, worldPos, indicator);
}

} // namespace game
