/*
 * Names, orders and reads the names of a session's fragment files, and puts the saved state of a
 * fragment back into the game. FileName builds a number, scene and mission into one name, which
 * GetNumber and ResolveSceneName take apart again.
 */
#include "game/session/replay/AutoplayFragments.h"

#include "engine/platform/FileNames.h"
#include "engine/platform/Prefs.h"
#include "game/foundation/saving/SaveSlot.h"
#include "game/progression/ContentManager.h"
#include "game/progression/SavedText.h"
#include "game/session/QuorinSceneManager.h"
#include "game/session/StoryMode.h"
#include "game/session/cloud/CloudSaveSync.h"
#include "game/truck/parts/CarPartsDatabase.h"

namespace game::Autoplay {

namespace {

bool IsKnownScene(std::string_view sceneName) {
    return ContentManager::ActiveInstance() && QuorinSceneManager::GetSceneID(sceneName) >= 0;
}

SaveSlotType SlotOf(const FragmentHeader& header) {
    const auto isExplore = [](const KeyValueEntry& it) { return it.key.starts_with(SaveSlot::ExplorePrefix); };
    // A single key with the explore prefix is enough to choose that slot.
    return std::ranges::any_of(header.prefs, isExplore) ? SaveSlotType::Explore : SaveSlotType::FirstPass;
}

} // namespace

std::string AutoplayFragments::FileName(int number, std::string_view sceneName, std::string_view missionId) {
    return CleanedFileName(Format("{0:D3}_{1}{2}{3}", number, sceneName, missionId.empty() ? "" : "_", missionId)) +
           k_Extension;
}

int AutoplayFragments::GetNumber(const Path& path) {
    const std::string name = path.filename();
    // A name that doesn't start with a number sorts last.
    return ParseInt32(name.substr(0, name.find('_'))).value_or(std::numeric_limits<int>::max());
}

std::string AutoplayFragments::ResolveSceneName(const Path& fragmentPath) {
    const std::string stem = fragmentPath.stem(), rest = stem.substr(stem.find('_') + 1);
    // Scene and mission names may both contain '_', so the longest candidate is tried first:
    // "012_Old_Mill_M2" tries "Old_Mill_M2", then "Old_Mill". If no scene is known, the whole rest
    // is returned.
    for (size_t end = rest.size(); end > 0 && end != std::string::npos; end = rest.rfind('_', end - 1))
        if (IsKnownScene(rest.substr(0, end)))
            return rest.substr(0, end);
    return rest;
}

std::vector<Path> AutoplayFragments::InPlayOrder(const Path& sessionDir) {
    std::vector<Path> fragments = FilesIn(sessionDir, k_Extension);
    // Fragments with equal numbers keep the order in which FilesIn gave them.
    std::ranges::stable_sort(fragments, {}, GetNumber);
    return fragments;
}

void AutoplayFragments::RestoreState(const FragmentHeader& header) {
    if (!header.prefs.empty()) // or the run would replace one slot, and play and save in the other
        CloudSaveSync::SwitchSlot(SlotOf(header));
    // The values must be in place before the reloads below, which take the game's state from them.
    for (const auto& [key, value] : header.prefs)
        Prefs::SetString(key, value);
    SaveSlot::SavePrefs();
    StoryMode::ReloadFromPrefs();
    CarPartsDatabase::ResetRuntimeFlags(); // or the parts of the save before would stay bought
    ContentManager::ReloadProgressionFromPrefs();
}

} // namespace game::Autoplay
