// Switches a number of places to one common look, such as rain, and back to their own.
#pragma once

#include "game/Game.h"

namespace game {

class WallpaperChanger;

class WeatherController final : public Component {
    DESCRIBED(WeatherController)

    struct WallpaperWithInitialState {
        DESCRIBED(WallpaperWithInitialState)
        Ref<WallpaperChanger> Wallpaper;
        std::string InitialState; // the look to return to; empty: it keeps the override
    };

    // On if it is off, and off if it is on. A place that lacks the look stays as it is.
    void SwitchOverride();
    void StoreCurrentStateAsDefault();

    std::string WallpaperOverride;
    bool OverrideActive = false;
    std::vector<WallpaperWithInitialState> Wallpapers;
};

} // namespace game
