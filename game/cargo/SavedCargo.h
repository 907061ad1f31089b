// Reads a saved cargo record, whatever has happened to it. A package whose identity and health can be read is kept; if
// its pose is lost, it is put on the truck to be packed anew.
#pragma once

#include "game/cargo/PackageData.h"

namespace game {

class SavedCargo {
public:
    // Nothing for an empty text. Damage is logged.
    static std::optional<CargoData> Read(std::string_view text);
};

} // namespace game
