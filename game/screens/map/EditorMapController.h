// Where a place in a scene lies on the map. A scene's own map units are 10 m, with world +z to the right and +x down;
// its matrices take them to the world map or to its sheet.
#pragma once

#include "game/Game.h"

namespace engine {
class Rectangle;
}

namespace game {

class ContentCollection;
class SceneConfig;

class EditorMapController {
public:
    static constexpr float SingleImageSize = 100; // the side of a fog picture, before its matrix
    static constexpr Vec2 SheetPosition{-2, 9.3f}, SheetSize{242, 136};

    static Vec3 WorldToMapPosition(const SceneConfig& sceneConfig, const Vec3& worldPos);
    static Vec3 WorldToSheetPosition(const SceneConfig& sceneConfig, const Vec3& worldPos);

    // For authors: puts the indicator there.
    static void UpdateItemPositionWithinMap(const SceneConfig& sceneConfig, const Vec3& worldPos,
                                            Ref<Rectangle> indicator);
    static void UpdateItemPositionWithinMap(Ref<ContentCollection> content, std::string_view sceneName,
                                            const Vec3& worldPos, Ref<Rectangle> indicator);
};

} // namespace game
