/*
 * Keeps two sets in memory: shown ids, which are written to the preferences, and unlocked keys,
 * which are not. The startup hook fills the first before any scene asks for it.
 */
#include "game/ui/tutorials/ShownTutorials.h"

#include "engine/core/OrderedMap.h"
#include "engine/core/StartupHook.h"
#include "game/foundation/saving/SavedTexts.h"

namespace game {

namespace {

// An id must not contain this: "a;b" would be read back as two ids.
constexpr std::string_view k_Separator = ";";

PerRun<OrderedSet<std::string>> s_ShownTutorials;
PerRun<OrderedSet<std::string>> s_UnlockedKeys;

} // namespace

STARTUP_HOOK(BeforeFirstScene, ShownTutorials::ReloadFromPrefs);

void ShownTutorials::UnlockTutorial(const std::string& key) {
    if (key.empty())
        Log::Error("Trying to unlock tutorial without any key!");
    else if (s_UnlockedKeys.Insert(key))
        TutorialUnlocked.Raise(key);
}

bool ShownTutorials::IsUnlocked(const std::string& key) {
    return s_UnlockedKeys.Contains(key);
}

bool ShownTutorials::WasTutorialShown(const std::string& textId) {
    return s_ShownTutorials.Contains(textId);
}

bool ShownTutorials::TryMarkShownOnce(const std::string& textId) {
    if (!s_ShownTutorials.Insert(textId))
        return false;
    SavedTexts::SetShownTutorialsJson(Join(s_ShownTutorials, k_Separator));
    SaveSlot::SavePrefs();
    return true;
}

// Only memory is cleared here; the stored list stays until the next new id overwrites it.
void ShownTutorials::ResetShownTutorials() {
    s_UnlockedKeys.Clear();
    s_ShownTutorials.Clear();
}

void ShownTutorials::ReloadFromPrefs() {
    ResetShownTutorials();
    const std::string stored = SavedTexts::ShownTutorialsJson();
    for (const std::string_view id : Split(stored, k_Separator))
        if (!id.empty())
            s_ShownTutorials.Insert(std::string(id));
}

} // namespace game
