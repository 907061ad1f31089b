/*
 * Keeps the brightness step in the preference store and shows it through a post volume that
 * outlives scene changes. At startup Initialize stores the default if there is no step yet, then
 * applies it; later changes come through SetBrightness and take the same path.
 */
#include "game/foundation/settings/BrightnessController.h"

#include "engine/platform/Prefs.h"
#include "engine/render/lighting/PostVolume.h"
#include "game/foundation/saving/SaveSlot.h"

namespace game {

DESCRIBE(BrightnessController) {
    STATE(s_Volume);
    OPERATION(Brightness);
    OPERATION(SetBrightness);
}

STARTUP_HOOK(AfterFirstScene, BrightnessController::Initialize);

namespace {

Ref<PostVolume> CreateVolume() {
    const Ref<Object> object = Object::Create("BrightnessVolume");
    object->SetLayer(Layer::UI);
    object->KeepAcrossScenes();
    return object->Add<PostVolume>([](PostVolume& volume) { volume.priority = 100; });
}

} // namespace

int BrightnessController::Brightness() {
    return Prefs::GetInt(PrefsBrightnessKey, DefaultBrightness);
}

void BrightnessController::SetBrightness(int step) {
    Prefs::SetInt(PrefsBrightnessKey, Clamp(step, MinBrightness, MaxBrightness));
    Apply();
}

void BrightnessController::Apply() {
    // Step 14 is 4 above the default and gives an exposure of 0.6; the ends of the range give -1.5
    // and 1.5.
    const int offset = Clamp(Brightness(), MinBrightness, MaxBrightness) - DefaultBrightness;
    // At the default step no volume is made; one that already exists is only switched off below.
    if (offset != 0 && !s_Volume)
        s_Volume = CreateVolume();
    if (!s_Volume)
        return;
    s_Volume->SetEnabled(offset != 0);
    s_Volume->postExposure = float(offset) * ExposurePerStep;
}

void BrightnessController::Initialize() {
    if (!Prefs::Has(PrefsBrightnessKey)) {
        Prefs::SetInt(PrefsBrightnessKey, DefaultBrightness);
        SaveSlot::SavePrefs();
    }
    Apply();
}

} // namespace game
