/*
 * Switches one lamp or glowing mesh on and off: a call that changes nothing returns early, while a
 * real change raises its event, flips the flag and then applies it to the light or the material's
 * emission.
 */
#include "game/vehicle/effects/LightSource.h"

#include "engine/render/MeshRenderer.h"
#include "engine/render/lighting/Light.h"

namespace game {

DESCRIBE(LightSource) {
    FIELD(type);
    FIELD(light);
    FIELD(meshRenderer);
    FIELD(rendererMaterialIndex);
    FIELD(emissionColor);
    FIELD(onLightTurnedOn);
    FIELD(onLightTurnedOff);
    STATE(IsOn);
}

void LightSource::TurnOn() {
    if (IsOn)
        return;
    // Listeners run while IsOn still holds the old value.
    onLightTurnedOn.Raise();
    IsOn = true;
    Show();
}

void LightSource::TurnOff() {
    if (!IsOn)
        return;
    onLightTurnedOff.Raise();
    IsOn = false;
    Show();
}

// The colour goes into the renderer's own block: its material is shared with other lamps.
void LightSource::Show() const {
    if (type == LightType::Light && light)
        light->SetEnabled(IsOn);
    // The cast makes a negative index huge, so this one comparison rejects it too.
    if (type == LightType::Mesh && meshRenderer && size_t(rendererMaterialIndex) < meshRenderer->materials.size())
        meshRenderer->Properties(rendererMaterialIndex).Set("_EmissionColor", IsOn ? emissionColor : k_Black);
}

} // namespace game
