/*
 * Keeps one static reference, overwritten by each provider that is enabled, so that
 * CurrentBrightness answers without a search.
 */
#include "game/vehicle/SceneBrightnessProvider.h"

namespace game {

Ref<SceneBrightnessProvider> SceneBrightnessProvider::s_EnabledInstance;

DESCRIBE(SceneBrightnessProvider) {
    BASE(Component);
    FIELD(BrightnessLevel);
    OPERATION(CurrentBrightness);
}

SceneBrightnessLevel SceneBrightnessProvider::CurrentBrightness() {
    return s_EnabledInstance ? s_EnabledInstance->BrightnessLevel : SceneBrightnessLevel::Bright;
}

} // namespace game
