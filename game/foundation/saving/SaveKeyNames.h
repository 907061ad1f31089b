// The logical keys of the save. SaveSlot turns them into keys of the preference store.
#pragma once

#include <array>
#include <string_view>

namespace game {

struct SaveKeyNames {
    static constexpr std::string_view PlayerConfig = "PlayerDataLoader";
    static constexpr std::string_view Checkpoint = "CHECKPOINT_KEY";
    static constexpr std::string_view Cargo = "SAVED_CARGO_KEY";
    static constexpr std::string_view Destructibles = "DESTRUCTIBLES_KEY";
    static constexpr std::string_view ProgressionLogic = "PROGRESSION_LOGIC";
    static constexpr std::string_view ShownTutorials = "ShownTutorials";
    static constexpr std::string_view SavedSpot = "SavedSpot";
    static constexpr std::string_view SavedCargo = "SavedCargo";
    static constexpr std::string_view Achievements = "ACHIEVEMENTS_KEY";
    static constexpr std::string_view PlaytimeSeconds = "PLAYTIME_SECONDS";
    static constexpr std::string_view StoryMode = "STORY_MODE";
    static constexpr std::string_view GameCompleted = "GAME_COMPLETED";
    static constexpr std::string_view SaveTimestamp = "SAVE_TIMESTAMP_UTC";
    static constexpr std::string_view LocalAuthoritative = "SAVE_LOCAL_AUTHORITATIVE";

    // What a snapshot of the save carries; the last two above never travel.
    static constexpr std::array AllKeys{PlayerConfig,     Checkpoint,      Cargo,     Destructibles,
                                        ProgressionLogic, ShownTutorials,  SavedSpot, SavedCargo,
                                        Achievements,     PlaytimeSeconds, StoryMode, GameCompleted};
    // One entry for both slots.
    static constexpr std::array SharedKeys{Achievements, PlaytimeSeconds};
};

} // namespace game
