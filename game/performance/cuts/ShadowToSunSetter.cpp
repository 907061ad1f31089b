/*
 * Gives its object the sun's rotation plus an offset whenever ApplyRotationFromLight is called.
 * Without a sun the object stays as it is and a warning is logged.
 */
#include "game/performance/cuts/ShadowToSunSetter.h"

#include "engine/render/lighting/Light.h"
#include "engine/scene/World.h"

namespace game {

DESCRIBE(ShadowToSunSetter) {
    BASE(Component);
    FIELD(rotationOffset);
    FIELD(directionalLightName);
    OPERATION(ApplyRotationFromLight);
}

void ShadowToSunSetter::ApplyRotationFromLight() {
    if (const Ref<Light> sun = FindDirectionalLight())
        GetObject().SetRotation(FromEuler(sun->GetObject().Euler() + rotationOffset));
    else
        Log::Warning("Nie znaleziono Directional Light o nazwie: {}", directionalLightName);
}

Ref<Light> ShadowToSunSetter::FindDirectionalLight() const {
    std::vector<Ref<Light>> lights = World::FindAll<Light>();
    // The named object's light goes to the front and so wins if it is a sun. If it is missing or
    // of another kind, the first sun among the rest is taken.
    if (const Ref<Object> named = World::FindObject(directionalLightName))
        lights.insert(lights.begin(), named->Get<Light>());
    const auto sun =
        std::ranges::find_if(lights, [](Ref<Light> light) { return light && light->kind == LightKind::Sun; });
    return sun == lights.end() ? nullptr : *sun;
}

} // namespace game
