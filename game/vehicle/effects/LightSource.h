// One thing that shines on a vehicle: a lamp, or a mesh that glows through its material's emission.
#pragma once

#include "engine/maths/Color.h"
#include "engine/scene/WiredEvent.h"
#include "game/Game.h"

namespace engine {
class Light;
class MeshRenderer;
} // namespace engine

namespace game {

enum class LightType { Light, Mesh };
DESCRIBE_ENUM(LightType, Light, Mesh)

class LightSource {
    DESCRIBED(LightSource)

    void TurnOn();
    void TurnOff();

    LightType type = LightType::Light;
    Ref<Light> light;
    Ref<MeshRenderer> meshRenderer;
    int rendererMaterialIndex = 0; // that material needs the keyword "_EMISSION" and a black emission colour
    Color emissionColor;

    WiredEvent<> onLightTurnedOn, onLightTurnedOff;
    bool IsOn = false;

private:
    void Show() const;
};

} // namespace game
