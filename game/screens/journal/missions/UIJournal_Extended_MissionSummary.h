// The right page of a summary: the mission's sheet, with a stamp on each goal that was met.
#pragma once

#include "game/screens/journal/UIJournalExtendedViewBase.h"

namespace engine {
class Animator;
}

namespace game {

class MissionConfig;
class MissionKeeper;
class UIJournal_CargoDisplay;
class UIJournal_MissionSheet;

class UIJournal_Extended_MissionSummary final : public UIJournalExtendedViewBase {
    DESCRIBED(UIJournal_Extended_MissionSummary)

    static constexpr std::string_view StateKeySuccess = "Succes";
    static constexpr std::string_view StateKeySuccessLoop = "AN_UI_Medal_SuccesLoop";
    static constexpr std::string_view StateKeyNone = "NoState";
    static constexpr std::string_view StampMaskName = "StampStatus-Mask";
    static constexpr std::string_view StampShadowName = "StampShadow";

    void Init(Ref<MissionConfig> missionConfig, bool showButtons);
    void Hide() override;
    void RecordIsExtendedViewVisible(bool isVisible) override;

private:
    Ref<MissionKeeper> Job() const; // none while it is hidden
    void ApplyGoalStatusAnimations(bool animated);
    static void ApplyGoalStatus(Ref<Animator> stamp, bool isSuccess, bool animated);

    Ref<UIJournal_MissionSheet> m_Sheet;
    Ref<UIJournal_CargoDisplay> m_CargoDisplay;
    Ref<Animator> m_Status_BasicGoalAnimator, m_Status_AdditionalGoalAnimator;
    Ref<Object> m_ButtonsContent;
    Ref<Object> m_LeaveButton; // in their place under another job's sheet, or a finger would see no way on

    Ref<MissionConfig> m_CurrentMission;
    bool m_IsExtendedViewVisible = false;
};

} // namespace game
