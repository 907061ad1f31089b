// The base of the rows that stand for a mission: who gives and who receives it, its name, its pay and its medals.
#pragma once

#include "game/progression/state/MissionLog.h"
#include "game/screens/journal/missions/UIJournal_ListEntry.h"

namespace engine {
class Image;
class Text;
} // namespace engine

namespace game {

class MissionKeeper;
class TranslatedText;
class UIJournal_Medal;
class UIJournal_MissionListView;

class UIJournal_MissionRow : public UIJournal_ListEntry {
    DESCRIBED(UIJournal_MissionRow)

    void Init(Ref<UIJournal_MissionListView> owner, const MissionKeeper& keeper);
    void Clear();
    void SetSelected(bool isSelected) override;

    Ref<MissionConfig> Config() const { return m_Config; }
    MissionKeeperState MissionState() const { return m_MissionState; } // when the row was filled

protected:
    Ref<UIJournal_MissionListView> m_Owner;

private:
    Ref<UIJournal_Medal> m_BasicGoalIcon, m_MedalGoalIcon;
    Ref<TranslatedText> m_MissionNameText;
    Ref<Image> m_MissionSourceContractorImage, m_MissionTargetContractorImage;
    Ref<Text> m_MissionRewardText;

    Ref<MissionConfig> m_Config;
    MissionKeeperState m_MissionState = MissionKeeperState::Hidden;
};

} // namespace game
