/*
 * Builds, reads and prints places along the story.
 */
#include "game/progression/state/ProgressionPoint.h"

#include "game/progression/SavedText.h"
#include "game/progression/content/MissionConfig.h"

namespace game {

// Steps count from 0, so the step count sorts after each step of the mission and before the next
// mission.
ProgressionPoint ProgressionPoint::MissionComplete(const MissionConfig& mission, int missionIndex) {
    return {missionIndex, mission.StepCount()};
}

std::optional<ProgressionPoint> ProgressionPoint::TryParse(std::string_view text) {
    const auto parts = Split(text, ",");
    // Text must be two numbers, as in "3,2"; anything else gives nothing.
    if (parts.size() != 2)
        return std::nullopt;
    const auto mission = ParseInt32(parts[0]), step = ParseInt32(parts[1]);
    return mission && step ? std::optional(ProgressionPoint{*mission, *step}) : std::nullopt;
}

std::string ProgressionPoint::ToString() const {
    return IsOrigin() ? "Origin" : Format("(mission {0}, step {1})", MissionIndex, StepIndex);
}

} // namespace game
