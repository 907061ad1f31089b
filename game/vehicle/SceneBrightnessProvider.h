// Tells how bright the scene is, so that marks and paints can choose a variant that reads in its light.
#pragma once

#include "game/Game.h"

namespace game {

enum class SceneBrightnessLevel { Bright, Dim, Dark };
DESCRIBE_ENUM(SceneBrightnessLevel, Bright, Dim, Dark)

class SceneBrightnessProvider : public Component {
    DESCRIBED(SceneBrightnessProvider)

    // That of the provider that was enabled last, while it exists; otherwise Bright.
    static SceneBrightnessLevel CurrentBrightness();

    void OnEnable() override { s_EnabledInstance = this; }

    SceneBrightnessLevel BrightnessLevel = SceneBrightnessLevel::Bright;

private:
    static Ref<SceneBrightnessProvider> s_EnabledInstance;
};

} // namespace game
