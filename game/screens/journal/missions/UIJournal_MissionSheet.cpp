/*
 * Writes a mission's delivery note from its config and its keeper. Show remembers the mission and
 * the language, and OnFrame calls it again once the language differs. Progress alone doesn't
 * refresh the note; that takes another Show.
 */
#include "game/screens/journal/missions/UIJournal_MissionSheet.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "game/localisation/TranslatedText.h"
#include "game/localisation/TranslationManager.h"
#include "game/progression/ContentManager.h"
#include "game/progression/MedalsDatabase.h"
#include "game/progression/ProgressionLogic.h"
#include "game/progression/contractors/ContractorsDatabase.h"
#include "game/screens/journal/missions/UIJournal_Medal.h"

namespace game {

DESCRIBE(UIJournal_MissionSheet::Party) {
    FIELD(Icon);
    FIELD(NameText);
    FIELD(AddressText);
}

DESCRIBE(UIJournal_MissionSheet::Goal) {
    FIELD(Icon);
    FIELD(TitleText);
    FIELD(StatusText);
    FIELD(DescriptionText);
}

DESCRIBE(UIJournal_MissionSheet) {
    BASE(Component);
    FIELD(m_MissionNameText);
    FIELD(m_RewardAmountText);
    FIELD(m_From);
    FIELD(m_To);
    FIELD(m_BasicGoal);
    FIELD(m_AdditionalGoal);
}

void UIJournal_MissionSheet::Show(Ref<MissionConfig> mission) {
    m_Mission = mission;
    // Stored on each pass, so a change of language leads to one refresh and not to one in every
    // frame.
    m_Language = TranslationManager::Instance()->CurrentLanguage();
    // The mission must be one that the progression has a keeper for.
    const MissionKeeper& keeper = *ContentManager::ProgressionLogic()->GetMission(mission->MissionId);
    m_MissionNameText->UpdateKeys(mission->TranslationKey_MissionName);
    m_RewardAmountText->text = std::to_string(mission->MissionReward);
    m_From.Show(mission->ContractorFrom, ContentManager::GetAddressFromKey(mission));
    // The receiver and the address both come from the keeper, unlike the sender, which the config
    // names.
    m_To.Show(keeper.GetDisplayedContractorTo(), ContentManager::GetAddressKey(keeper.GetDisplayedToStep()));
    m_BasicGoal.Show(keeper, true);
    m_AdditionalGoal.Show(keeper, false);
}

void UIJournal_MissionSheet::OnFrame() {
    // Before the first Show there is nothing to refresh.
    if (m_Mission && m_Language != TranslationManager::Instance()->CurrentLanguage())
        Show(m_Mission);
}

void UIJournal_MissionSheet::Party::Show(ContractorKey contractor, const std::string& addressKey) const {
    Icon->sprite = ContractorsDatabase::GetContractorIcon(contractor);
    NameText->UpdateKeys(ContractorsDatabase::GetContractorNameTextID(contractor));
    AddressText->UpdateKeys(addressKey);
}

void UIJournal_MissionSheet::Goal::Show(const MissionKeeper& keeper, bool isBasicGoal) const {
    // The medal chooses its goal by its own m_IsBasicGoal, so that field must agree with
    // isBasicGoal here, or icon and texts would speak of different goals.
    const MedalType type = (isBasicGoal ? keeper.Config()->BasicGoal : keeper.Config()->MedalGoal).Type;
    Icon->Show(keeper);
    TitleText->text = MedalsDatabase::GetTranslatedMedalName(type);
    StatusText->text = MedalsDatabase::GetStatusText(keeper, isBasicGoal);
    DescriptionText->text = MedalsDatabase::GetTranslatedMedalDescription(type);
}

} // namespace game
