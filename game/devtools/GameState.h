// Exports saves for developers. Not built yet: there is no exporter, so it takes no notes.
#pragma once

#include <string>

namespace game {

class GameState {
public:
    static void OnGameSaved() {}
    static void MarkMissionCompleted(const std::string& missionId) {}
};

} // namespace game
