// Turns the player's brightness step into an exposure of the whole picture.
#pragma once

#include "game/Game.h"

namespace engine {
class PostVolume;
}

namespace game {

class BrightnessController {
    DESCRIBED(BrightnessController)

    static constexpr std::string_view PrefsBrightnessKey = "Brightness";
    static constexpr int MinBrightness = 0;
    static constexpr int DefaultBrightness = 10; // leaves the scene's own exposure alone
    static constexpr int MaxBrightness = 20;
    static constexpr float ExposurePerStep = 0.15f;

    static int Brightness();
    static void SetBrightness(int step); // stores it, without a flush, and applies it
    static void Apply();

    static void Initialize();

private:
    static inline Ref<PostVolume> s_Volume; // kept across scenes; it goes with all objects when the game quits
};

} // namespace game
