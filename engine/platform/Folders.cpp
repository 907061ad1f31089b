#include "engine/platform/Folders.h"

#include "engine/platform/Platform.h"

namespace engine {

namespace {

Path s_SavedData;

Path UserDataFolder() {
    const Path chosen = Platform::Environment("XDG_DATA_HOME");
    return (chosen.is_absolute() ? chosen : Path(Platform::Environment("HOME")) / ".local/share") / PRODUCT_FOLDER;
}

} // namespace

const Path& Folders::SavedData() {
    return s_SavedData;
}

Path Folders::Shipped() {
    return Program() / "data";
}

Path Folders::Program() {
    return std::filesystem::read_symlink("/proc/self/exe").parent_path();
}

void Folders::SetSavedData(const Path& folder) {
    s_SavedData = folder.empty() ? UserDataFolder() : folder;
}

} // namespace engine
