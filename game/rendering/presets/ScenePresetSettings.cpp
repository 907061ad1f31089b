/*
 * Writes a preset's values into the open scene, and reads a few of them back. In both directions
 * the overload without an argument looks up the scene's CommonObjectsController and the other does
 * the work. Applying begins with the land's air and the tint of dirt, goes on to the sun, the side
 * camera and the world texture, and ends with the trucks and the objects kept per brightness. The
 * tint is a global shader property: a startup hook makes it white, and a preset replaces it.
 */
#include "game/rendering/presets/ScenePresetSettings.h"

#include "engine/render/ShaderGlobals.h"
#include "engine/render/Texture.h"
#include "engine/render/camera/Camera.h"
#include "engine/render/lighting/Atmosphere.h"
#include "engine/render/lighting/Light.h"
#include "engine/scene/World.h"
#include "game/rendering/presets/CommonObjectsController.h"
#include "game/rendering/presets/SetGlobalForWorldTex.h"
#include "game/rendering/sky/DynamicCubemapController.h"
#include "game/session/CommonObjectReferences.h"
#include "game/truck/PlayerSetup.h"

namespace game {

namespace {

constexpr std::string_view k_DirtTint = "_DirtTint";

} // namespace

STARTUP_HOOK(Registration, ScenePresetSettings::ResetDirtTint);

DESCRIBE(ScenePresetSettings) {
    BASE(Asset);
    FIELD(BrightnessLevel);
    FIELD(DirtTint);
    FIELD(ForceDarkShadowMap);
    FIELD(UseCustomWorldTexture);
    FIELD(LightDirection);
    FIELD(CameraBackground);
    FIELD(FogEnabled);
    FIELD(FogColor);
    FIELD(FogStart);
    FIELD(FogEnd);
    FIELD(SkyDriverPrefab);
    FIELD(SkyboxTexture);
}

// White is also the default of DirtTint, so a preset that leaves it alone gives the same result as
// the reset.
void ScenePresetSettings::ResetDirtTint() {
    ShaderGlobals::Properties().Set(k_DirtTint, Color(1, 1, 1, 1));
}

// Needs no controller and touches no object of the scene, so it can be used without the rest of
// ApplyToCurrentScene.
void ScenePresetSettings::ApplyRuntimeTint() const {
    ShaderGlobals::Properties().Set(k_DirtTint, DirtTint);
}

void ScenePresetSettings::ApplyToCurrentScene() const {
    ApplyToCurrentScene(World::FindFirst<CommonObjectsController>());
}

// Without a controller nothing changes, not even fog or tint. Without air only the fog is skipped,
// and without references the light and the brightness.
void ScenePresetSettings::ApplyToCurrentScene(Ref<CommonObjectsController> commonObjects) const {
    if (!commonObjects)
        return;
    if (const Ref<Atmosphere> air = Atmosphere::OfLand()) {
        air->fogEnabled = FogEnabled;
        air->SetFog({FogColor, FogStart, FogEnd});
    }
    ApplyRuntimeTint();
    if (const Ref<CommonObjectReferences> references = commonObjects->ObjectReferences()) {
        ApplyLight(*references);
        ApplyBrightness(*references);
    }
}

void ScenePresetSettings::ApplyLight(const CommonObjectReferences& references) const {
    // Forced darkness takes the sun's shadows away. Otherwise std::max lifts a sun at None to
    // Hard, which counts on the enumerators standing in rising order.
    if (const Ref<Light> sun = references.DirectionalLight) {
        sun->GetObject().SetRotation(FromEuler(LightDirection));
        // Soft ones stay: the quality level decides whether they are drawn so.
        sun->shadows = ForceDarkShadowMap ? LightShadows::None : std::max(sun->shadows, LightShadows::Hard);
    }
    // An empty CameraBackground is assigned too, so it takes away a colour that an earlier preset
    // left.
    if (references.SideviewCamera)
        references.SideviewCamera->background = CameraBackground;
    if (references.GlobalShadowSetter && !UseCustomWorldTexture)
        if (const auto setter = references.GlobalShadowSetter->Get<SetGlobalForWorldTex>())
            setter->SetForScene(ForceDarkShadowMap);
}

void ScenePresetSettings::ApplyBrightness(const CommonObjectReferences& references) const {
    for (const Ref<PlayerSetup>& setup : World::FindAll<PlayerSetup>(Search::IncludeInactive)) {
        // A truck that forces a bright body gets Bright whatever the preset says.
        setup->CarBrightness = setup->ForceBrightBodyColor() ? SceneBrightnessLevel::Bright : BrightnessLevel;
        setup->ApplyBrightnessNow();
        if (const auto sky = setup->SkyboxRoot ? setup->SkyboxRoot->Get<DynamicCubemapController>() : nullptr)
            sky->ApplySkyboxSettings(SkyboxTexture, true);
    }
    // The place in the list stands for the level: at level 1 the object at 1 is switched on, and
    // those at 0 and 2 off. An empty entry is skipped but still holds its place.
    for (size_t i = 0; i < references.PerBrightnessObjects.size(); ++i)
        if (const Ref<Object> object = references.PerBrightnessObjects[i])
            object->SetActive(i == size_t(BrightnessLevel));
}

void ScenePresetSettings::GetFromCurrentScene() {
    GetFromCurrentScene(World::FindFirst<CommonObjectsController>());
}

void ScenePresetSettings::GetFromCurrentScene(Ref<CommonObjectsController> commonObjects) {
    // What has no source in the scene keeps its value; the fog is read even without a controller.
    if (const Ref<Atmosphere> air = Atmosphere::OfLand()) {
        FogEnabled = air->fogEnabled;
        FogColor = air->fogColor;
        FogStart = air->fogStart;
        FogEnd = air->fogEnd;
    }
    const Ref<CommonObjectReferences> references = commonObjects ? commonObjects->ObjectReferences() : nullptr;
    // The remainder brings each angle into 0 to 360, so -30 is stored as 330.
    if (references && references->DirectionalLight)
        LightDirection = glm::mod(references->DirectionalLight->GetObject().Euler(), 360.0f);
}

} // namespace game
