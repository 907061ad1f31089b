// What the player sees of a goal: its icon, name and description, and how the run stands against it.
#pragma once

#include "game/progression/state/MissionLog.h"

namespace engine {
class Sprite;
}

namespace game {

class MissionKeeper;

struct MedalInfo {
    DESCRIBED(MedalInfo)
    bool DescriptionEnabled() const { return Type == MedalType::Distance || Type == MedalType::Time; }

    MedalType Type = MedalType::Basic;
    std::string Name_Key;
    std::string Description_Key;
    Ref<engine::Sprite> Sprite;
    Ref<engine::Sprite> Sprite_NoColor;
};

class MedalsDatabase : public Component {
    DESCRIBED(MedalsDatabase)
    struct GoalProgress {
        float progress = 0; // 0 to 1
        bool shouldShowProgressBar = false;
    };

    static Ref<MedalsDatabase> Instance();

    // These three need a database in the scene.
    static Ref<Sprite> GetMedalIcon(MedalType type, bool completed, MissionKeeperState state);
    static std::string GetTranslatedMedalName(MedalType type);
    static std::string GetTranslatedMedalDescription(MedalType type);

    static std::string GetStatusText(const MissionKeeper& missionKeeper, bool isBasicGoal); // for the journal
    static std::string GetGameplayStatusText(const MissionKeeper& missionKeeper, bool isBasicGoal);
    static GoalProgress GetGoalProgress(const MissionKeeper& missionKeeper, bool isBasicGoal);
    static std::string GetFailedStatusText(); // nobody fails in story mode
    static std::string GetConvertedTime(float seconds);

    void OnCreate() override { s_Instance = this; }

    std::vector<MedalInfo> Content;

private:
    static std::string TranslateRow(MedalType type, std::string MedalInfo::* key);

    static inline Ref<MedalsDatabase> s_Instance;
};

} // namespace game
