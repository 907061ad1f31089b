/*
 * Writes snapshots of the save to files and reads them back, driven by console commands and by the
 * game's own saving. A completed mission only leaves its id behind; the next OnGameSaved takes
 * that id and, if auto export is on, uses it as the label of an export. Load finds a file, parses
 * it and hands the snapshot to the cloud sync, which decides whether it is accepted. File system
 * errors end up in the log and don't reach the caller.
 */
#include "game/devtools/GameState.h"

#include "engine/console/Console.h"
#include "engine/platform/FileNames.h"
#include "engine/platform/Folders.h"
#include "game/session/cloud/CloudSaveSync.h"

namespace game {

namespace {

constexpr const char* k_Extension = ".json";

void AddFileLines(std::vector<std::string>& lines, const Path& folder, std::string_view origin) {
    std::vector<Path> files = FilesIn(folder, k_Extension);
    // Sorted by the upper-case path, so that case doesn't split the list.
    std::ranges::sort(files, {}, [](const Path& file) { return ToUpper(file.native()); });
    for (const Path& file : files)
        lines.push_back(Format("{}  ({})", file.stem(), origin));
}

// The first hit wins: the path as given, then the bundled folder, then the export folder, each
// with the bare name before the one with the extension. So "late" finds a bundled late.json before
// an exported one.
std::optional<Path> Resolve(const std::string& file) {
    // Taking an error code keeps is_regular_file from throwing where a path can't be looked up.
    std::error_code missing;
    for (const Path& folder : {Path(), GameState::BundledDirectory(), GameState::ExportDirectory()})
        for (const Path& path : {folder / file, folder / (file + k_Extension)})
            if (!file.empty() && std::filesystem::is_regular_file(path, missing))
                return std::filesystem::absolute(path);
    return std::nullopt;
}

} // namespace

// Without a desktop folder the exports go beneath the saved data.
Path GameState::ExportDirectory() {
    return (Folders::Desktop().empty() ? Folders::SavedData() : Folders::Desktop()) / "Dunmoray" / "Saves";
}

Path GameState::BundledDirectory() {
    return Folders::Shipped() / "Saves";
}

// The file name starts with the local time, as in 20300131_140509_save, so names sort by age. The
// path is returned even if writing failed; only the log tells the difference.
Path GameState::Export(std::string_view label) {
    SaveSlot::SavePrefs();
    const Path path =
        ExportDirectory() / (LocalTimeText("%Y%m%d_%H%M%S_") + CleanedFileName(label.empty() ? "save" : label));
    try {
        // The extension is appended to the text, since replacing the path's extension would cut
        // off whatever follows the last dot in a label.
        WriteFile(path.string() + k_Extension, SaveSnapshot::CaptureBytes());
        Log::Info("[GAMESTATE] Saved game state to {}{}", path, k_Extension);
    } catch (const std::system_error& error) {
        Log::Error("[GAMESTATE] Save failed: {}", error.what());
    }
    return path;
}

void GameState::List() {
    std::vector<std::string> lines;
    AddFileLines(lines, BundledDirectory(), "bundled");
    AddFileLines(lines, ExportDirectory(), "desktop");
    if (lines.empty())
        Log::Info("[GAMESTATE] No game state files found in {} or {}", BundledDirectory(), ExportDirectory());
    else
        Log::Info("[GAMESTATE] Game state files:\n{}", Join(lines, "\n"));
}

// The try block spans the whole function, so errors from resolving the path are caught as well as
// those from reading.
void GameState::Load(const std::string& file) try {
    const std::optional<Path> path = Resolve(file);
    if (!path)
        return Log::Error("[GAMESTATE] File not found: {}", file);
    // A file that has vanished since it was found is parsed as empty text.
    const std::optional<SaveSnapshot> snapshot = SaveSnapshot::TryParse(ReadFileIfPresent(*path).value_or(""));
    if (!snapshot)
        Log::Error("[GAMESTATE] Not a save snapshot: {}", *path);
    else if (CloudSaveSync::ImportLocal(*snapshot))
        Log::Info("[GAMESTATE] Loaded {}", *path);
    else
        Log::Error("[GAMESTATE] Load rejected: {}", *path);
} catch (const std::system_error& error) {
    Log::Error("[GAMESTATE] Load failed: {}", error.what());
}

void GameState::OnGameSaved() {
    // The id is taken out even while auto export is off; otherwise switching it on later would
    // export under a mission completed long before. Saves without a completed mission find it
    // empty and export nothing.
    const std::string missionId = std::exchange<std::string>(s_PendingMissionId, {});
    if (AutoExportEnabled && !missionId.empty())
        Export(missionId);
}

CONSOLE_COMMAND("GameState.AutoExport.On", "",
                R"(Save the game state (.json) to Desktop\Dunmoray\Saves after every completed mission. )"
                "Not persisted, re-enable after restart.") {
    GameState::AutoExportEnabled = true;
    Log::Info("[GAMESTATE] Auto export enabled. Directory: {}", GameState::ExportDirectory());
}

CONSOLE_COMMAND("GameState.AutoExport.Off", "", "Stop saving the game state after completed missions.") {
    GameState::AutoExportEnabled = false;
    Log::Info("[GAMESTATE] Auto export disabled.");
}

CONSOLE_COMMAND("GameState.Save", "", R"(Save the current game state to Desktop\Dunmoray\Saves immediately.)") {
    GameState::Export("manual");
}

// The same command with a label; the one without uses "manual".
CONSOLE_COMMAND("GameState.Save", "LABEL",
                R"(Save the current game state to Desktop\Dunmoray\Saves immediately )"
                "with the given label in the file name.") {
    GameState::Export(line.Text(0));
}

CONSOLE_COMMAND("GameState.List", "",
                "List the game state files available to GameState.Load "
                R"((bundled ShippedData\Saves and Desktop\Dunmoray\Saves).)") {
    GameState::List();
}

CONSOLE_COMMAND("GameState.Load", "FILE",
                R"(Replace the local save with a game state .json (file name in ShippedData\Saves or )"
                R"(Desktop\Dunmoray\Saves, or a full path). )"
                "Main menu only; the loaded state is uploaded to the cloud as authoritative.") {
    GameState::Load(line.Text(0));
}

} // namespace game
