// Saves the game into the active slot.
#pragma once

#include "game/cargo/PackageData.h"
#include "game/foundation/saving/IPOI.h"

namespace game {

class GameProgressController {
public:
    static std::string ProgressionLogicKey();
    static std::string CurrentSaveJson(); // the checkpoint, "scene#point"

    static void SaveGame(const std::string& sceneName, const std::string& poi);
    static void SaveCargo(const std::string& cargoJson);
    static std::optional<CargoData> LoadCargo();

    static void RegisterPOI(Ref<IPOI> poi) {}
    static void RequestDirtClearOnTargetSceneGate() {}
};

} // namespace game
