// Where recorded, shipped and unpacked sessions lie. A session is a folder of fragments.
#pragma once

#include "engine/platform/Folders.h"
#include "game/Game.h"

namespace game::Autoplay {

class AutoplayPaths {
public:
    static Path SessionsRoot() { return Folders::SavedData() / k_Folder; }
    static Path SessionDir(const std::string& sessionId) { return SessionsRoot() / sessionId; }
    static Path ShippedDataRoot() { return ShippedDataOverride.value_or(Folders::Shipped()) / k_Folder; }
    static Path ShippedDataSessionDir(const std::string& sessionId) { return ShippedDataRoot() / sessionId; }
    static Path ExtractedSessionDir(const std::string& sessionId) { return Folders::Cache() / k_Folder / sessionId; }

    static inline std::optional<Path> ShippedDataOverride; // for tests

private:
    static constexpr const char* k_Folder = "Autoplay";
};

} // namespace game::Autoplay
