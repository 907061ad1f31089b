// The look of a scene. It is applied by an author, and the scene's file holds the result; a running game takes from it
// only the tint of dirt and the fog to return to.
#pragma once

#include "engine/maths/Color.h"
#include "engine/scene/Asset.h"
#include "game/vehicle/SceneBrightnessProvider.h"

namespace engine {
class Texture;
}

namespace game {

class CommonObjectReferences;
class CommonObjectsController;

class ScenePresetSettings final : public Asset {
    DESCRIBED(ScenePresetSettings)

    static void ResetDirtTint();
    void ApplyRuntimeTint() const;

    void ApplyToCurrentScene() const;
    void ApplyToCurrentScene(Ref<CommonObjectsController> commonObjects) const;
    // Captures the fog and the direction of the sun.
    void GetFromCurrentScene();
    void GetFromCurrentScene(Ref<CommonObjectsController> commonObjects);

    SceneBrightnessLevel BrightnessLevel = SceneBrightnessLevel::Bright;
    Color DirtTint{1, 1, 1, 1};
    bool ForceDarkShadowMap = false;    // the sun casts no shadows, and the world texture is the dark one
    bool UseCustomWorldTexture = false; // it is left as it is
    Vec3 LightDirection{32.3f, 74, 121};
    std::optional<Color> CameraBackground; // without one it is the sky, in the colour of the fog
    bool FogEnabled = true;
    Color FogColor{1, 1, 1, 1};
    float FogStart = 50, FogEnd = 200;
    Ref<Object> SkyDriverPrefab;
    Ref<Texture> SkyboxTexture; // what the truck's windows mirror

private:
    void ApplyLight(const CommonObjectReferences& references) const;
    void ApplyBrightness(const CommonObjectReferences& references) const;
};

} // namespace game
