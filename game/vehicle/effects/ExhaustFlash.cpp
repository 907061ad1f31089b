/*
 * Shows the flames and lights for a random moment and hides them again. The rev limiter event
 * leads through a chance to Flash, which runs the coroutine on the controller. The subscription
 * lasts only while the effect is enabled.
 */
#include "game/vehicle/effects/ExhaustFlash.h"

#include "engine/core/Random.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Texture.h"
#include "engine/render/lighting/Light.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

DESCRIBE(ExhaustFlash) {
    BASE(Effect);
    FIELD(flashLights);
    FIELD(flashChance);
    FIELD(flashDuration);
    FIELD(flashTextures);
    FIELD(meshRenderers);
    FIELD(onFlash);
    OPERATION(Flash);
}

void ExhaustFlash::Flash(bool triggerEvent) {
    // Before the first frame there is no controller to run the routine, so nothing happens.
    if (vehicleController)
        vehicleController->StartRoutine(FlashCoroutine(triggerEvent));
}

void ExhaustFlash::FlashWithChance(bool triggerEvent, float chance) {
    // A chance of 0.2 flashes about one time in five.
    if (Random::Value() < chance)
        Flash(triggerEvent);
}

bool ExhaustFlash::VC_Enable(bool calledByParent) {
    if (!Effect::VC_Enable(calledByParent))
        return false;
    Event<>& onRevLimiter = vehicleController->powertrain->engine.onRevLimiter;
    // VC_Enable also succeeds when the effect is already on; without this the handler would then
    // be subscribed twice.
    onRevLimiter.Unsubscribe(this, &ExhaustFlash::OnRevLimiter);
    onRevLimiter.Subscribe(this, &ExhaustFlash::OnRevLimiter);
    return true;
}

bool ExhaustFlash::VC_Disable(bool calledByParent) {
    if (!Effect::VC_Disable(calledByParent))
        return false;
    vehicleController->powertrain->engine.onRevLimiter.Unsubscribe(this, &ExhaustFlash::OnRevLimiter);
    Show(false); // the vehicle may be about to stop the routine that would have done so
    return true;
}

void ExhaustFlash::VC_SetDefaults() {
    Effect::VC_SetDefaults();
    flashLights.clear();
    flashTextures.clear();
    meshRenderers.clear();
}

Routine ExhaustFlash::FlashCoroutine(bool triggerEvent) {
    for (const Ref<MeshRenderer>& flame : meshRenderers) {
        if (!flame)
            continue;
        // The check for an empty list protects the random index.
        if (!flashTextures.empty())
            flame->Properties().Set("_MainTex", flashTextures[Random::Range(0, int(flashTextures.size()))]);
        flame->GetObject().SetLocalScale(Vec3(Random::Range(0.2f, 0.6f)));
    }
    Show(true);
    if (triggerEvent)
        onFlash.Raise();
    // Between half and one and a half times the duration: 0.05 s gives 0.025 to 0.075 s.
    co_await Seconds{Random::Range(0.5f * flashDuration, 1.5f * flashDuration)};
    Show(false);
}

void ExhaustFlash::Show(bool isShown) const {
    for (const Ref<MeshRenderer>& flame : meshRenderers)
        if (flame)
            flame->SetEnabled(isShown);
    for (const Ref<Light>& lamp : flashLights)
        if (lamp)
            lamp->SetEnabled(isShown);
}

} // namespace game
