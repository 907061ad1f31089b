// A place along the story: a mission's index and a step in it. The step count stands for the mission's completion.
#pragma once

#include "game/Game.h"

namespace game {

class MissionConfig;

struct ProgressionPoint {
    static const ProgressionPoint Origin; // before everything

    static ProgressionPoint MissionStart(int missionIndex) { return {missionIndex, 0}; }
    static ProgressionPoint MissionComplete(const MissionConfig& mission, int missionIndex);
    static std::optional<ProgressionPoint> TryParse(std::string_view text);

    bool IsOrigin() const { return MissionIndex < 0; }
    std::string Serialize() const { return Format("{},{}", MissionIndex, StepIndex); }
    std::string ToString() const;
    auto operator<=>(const ProgressionPoint&) const = default;

    int MissionIndex = -1;
    int StepIndex = -1;
};

inline constexpr ProgressionPoint ProgressionPoint::Origin{};

} // namespace game
