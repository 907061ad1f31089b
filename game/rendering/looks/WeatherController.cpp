/*
 * Sends a group of WallpaperChangers to one shared look and back. SwitchOverride flips the flag
 * and picks a look for each place; StoreCurrentStateAsDefault fills in the looks to return to.
 * Store them while the override is off, or the override itself becomes the look to return to.
 */
#include "game/rendering/looks/WeatherController.h"

#include "game/rendering/looks/WallpaperChanger.h"

namespace game {

DESCRIBE(WeatherController::WallpaperWithInitialState) {
    FIELD(Wallpaper);
    FIELD(InitialState);
}

DESCRIBE(WeatherController) {
    BASE(Component);
    FIELD(WallpaperOverride);
    FIELD(OverrideActive);
    FIELD(Wallpapers);
    OPERATION(SwitchOverride);
    OPERATION(StoreCurrentStateAsDefault);
}

void WeatherController::SwitchOverride() {
    OverrideActive = !OverrideActive;
    for (const auto& [changer, initialState] : Wallpapers) {
        const std::string& look = OverrideActive ? WallpaperOverride : initialState;
        // The test comes before MainWallpaper is written, so a skipped place keeps both its name
        // and its appearance.
        if (!changer || look.empty() || !changer->HasWallpaper(look))
            continue;
        changer->MainWallpaper = look;
        changer->SwitchWallpaper();
    }
}

void WeatherController::StoreCurrentStateAsDefault() {
    for (auto& [changer, initialState] : Wallpapers)
        if (changer)
            initialState = changer->MainWallpaper;
}

} // namespace game
