/*
 * Works out where the game's folders are and keeps three of them in statics. SetSavedData has to
 * run first: until then SavedData, Cache and Desktop give empty paths. The folders around the
 * program are worked out afresh at each call.
 */
#include "engine/platform/Folders.h"

#include "engine/platform/Platform.h"

#include <pwd.h>
#include <unistd.h>

namespace engine {

namespace {

Path s_SavedData, s_Cache, s_Desktop;

Path Home() {
    const Path home = Platform::Environment("HOME");
    const passwd* user = home.empty() ? ::getpwuid(::getuid()) : nullptr;
    return user ? user->pw_dir : home;
}

Path UserFolder(const char* variable, const char* belowHome) {
    const Path chosen = Platform::Environment(variable);
    // A relative path in the variable is passed over, as it would depend on the working directory.
    return chosen.is_absolute() ? chosen : Home() / belowHome;
}

} // namespace

const Path& Folders::SavedData() {
    return s_SavedData;
}

const Path& Folders::Cache() {
    return s_Cache;
}

const Path& Folders::Desktop() {
    return s_Desktop;
}

Path Folders::Shipped() {
    return Program() / "data";
}

Path Folders::Program() {
    return std::filesystem::read_symlink("/proc/self/exe").parent_path();
}

Path Folders::Project() {
    const Path content = Program() / "../../content"; // the program lies in build/FLAVOUR
    // From /src/build/dev this finds /src/content, whose parent /src is the project.
    return std::filesystem::exists(content) ? std::filesystem::canonical(content).parent_path() : Path();
}

void Folders::SetSavedData(const Path& folder) {
    const bool isMoved = !folder.empty();
    s_SavedData = isMoved ? folder : UserFolder("XDG_DATA_HOME", ".local/share") / PRODUCT_FOLDER;
    s_Cache = isMoved ? folder / "Cache" : UserFolder("XDG_CACHE_HOME", ".cache") / PRODUCT_FOLDER;
    s_Desktop = isMoved ? folder / "Desktop" : UserFolder("XDG_DESKTOP_DIR", "Desktop");
    // A desktop inside a moved folder is kept even if it doesn't exist yet.
    if (std::error_code ignored; !isMoved && !std::filesystem::is_directory(s_Desktop, ignored))
        s_Desktop.clear();
}

} // namespace engine
