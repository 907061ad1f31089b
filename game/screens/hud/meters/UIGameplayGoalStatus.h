// The rows that tell how the running mission stands against its two goals, or a timed run against its record.
// The display refreshes them, since they are inactive while there is nothing to tell.
#pragma once

#include "game/Game.h"
#include "game/foundation/settings/Language.h"

namespace engine {
class Image;
class Slider;
class Text;
} // namespace engine

namespace game {

class MissionKeeper;
enum class MissionKeeperState;

class UIGameplayGoalStatus final : public Component {
    DESCRIBED(UIGameplayGoalStatus)

    struct Row {
        DESCRIBED(Row)
        Ref<Object> Root; // hidden while the goal has nothing to say
        Ref<engine::Image> Image;
        Ref<engine::Text> Text;
        Ref<engine::Slider> Slider;

        // All that the icon and the text depend on: the texts are made only when it changes.
        std::tuple<AnyRef, MissionKeeperState, bool, bool, int, int, Language> shown{};
    };

    void RefreshVisibility();
    void RefreshFastTravel();

private:
    static void RefreshRow(Row& row, const MissionKeeper& mission, bool isBasicGoal);

    Row m_BasicGoal, m_MedalGoal;
    Ref<Text> m_FastTravelRecordText;

    int m_ShownFastTravelTime = -1;
    std::string m_ShownFastTravelSource, m_ShownFastTravelTarget;
};

} // namespace game
