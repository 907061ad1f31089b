// The right page of an offer: the mission's sheet, and the buttons that take it or put it off.
#pragma once

#include "game/screens/journal/UIJournalExtendedViewBase.h"

namespace game {

class MissionConfig;
class TranslatedText;
class UIJournal_CargoDisplay;
class UIJournal_MissionSheet;

class UIJournal_Extended_Commission final : public UIJournalExtendedViewBase {
    DESCRIBED(UIJournal_Extended_Commission)

    static bool GivesCargoOnAccept(const MissionConfig& mission);
    void Init(Ref<MissionConfig> missionConfig, bool showButtons, bool isActiveMission);

private:
    Ref<UIJournal_MissionSheet> m_Sheet;
    Ref<UIJournal_CargoDisplay> m_CargoDisplay;
    Ref<Object> m_ButtonsContent;
    Ref<TranslatedText> m_ConfirmButtonText;
};

} // namespace game
