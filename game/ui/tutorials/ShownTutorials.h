// The half of `TutorialManager` that remembers: which bubbles this save has seen, and which keys this run has reached.
#pragma once

#include "game/Game.h"

namespace game {

class ShownTutorials {
public:
    static inline PerRun<Event<const std::string&>> TutorialUnlocked; // with a key that is new

    static void UnlockTutorial(const std::string& key);
    static bool IsUnlocked(const std::string& key);

    static bool WasTutorialShown(const std::string& textId);
    // These two store a new id at once. The second tells whether it was new.
    static void MarkTutorialShown(const std::string& textId) { TryMarkShownOnce(textId); }
    static bool TryMarkShownOnce(const std::string& textId);

    // Both forget the keys too.
    static void ResetShownTutorials();
    static void ReloadFromPrefs();
};

} // namespace game
