// Exports the whole save to a file for developers, at once or after every completed mission, and loads such a file.
#pragma once

#include "engine/core/Files.h"
#include "game/Game.h"

namespace game {

class GameState {
public:
    static inline PerRun<bool> AutoExportEnabled = false;

    static engine::Path ExportDirectory();
    static engine::Path BundledDirectory();

    static engine::Path Export(std::string_view label); // gives the path without ".json"
    static void List();
    static void Load(const std::string& file);

    static void MarkMissionCompleted(const std::string& missionId) { s_PendingMissionId = missionId; }
    static void OnGameSaved();

private:
    static inline PerRun<std::string> s_PendingMissionId; // completed since the last save
};

} // namespace game
