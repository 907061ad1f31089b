/*
 * Fills a row from a mission's keeper, and empties it again for the next use. Init has to come
 * before the row is selected, because selecting it asks the owner to scroll to it. What the row
 * shows is read once, so later changes in the keeper need another Init.
 */
#include "game/screens/journal/missions/UIJournal_MissionRow.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "game/localisation/TranslatedText.h"
#include "game/progression/contractors/ContractorsDatabase.h"
#include "game/progression/state/MissionKeeper.h"
#include "game/screens/journal/UIJournal_RowLook.h"
#include "game/screens/journal/missions/UIJournal_Medal.h"
#include "game/screens/journal/missions/UIJournal_MissionListView.h"

namespace game {

DESCRIBE(UIJournal_MissionRow) {
    BASE(UIJournal_ListEntry);
    FIELD(m_BasicGoalIcon);
    FIELD(m_MedalGoalIcon);
    FIELD(m_MissionNameText);
    FIELD(m_MissionSourceContractorImage);
    FIELD(m_MissionTargetContractorImage);
    FIELD(m_MissionRewardText);
}

void UIJournal_MissionRow::Init(Ref<UIJournal_MissionListView> owner, const MissionKeeper& keeper) {
    m_Owner = owner;
    m_Config = keeper.Config();
    m_MissionState = keeper.State();
    GetObject().SetName(m_Config->MissionId);
    m_BasicGoalIcon->Show(keeper);
    m_MedalGoalIcon->Show(keeper);
    m_MissionNameText->UpdateKeys(m_Config->TranslationKey_MissionName);
    m_MissionSourceContractorImage->sprite = ContractorsDatabase::GetContractorIcon(m_Config->ContractorFrom);
    m_MissionTargetContractorImage->sprite = ContractorsDatabase::GetContractorIcon(keeper.GetDisplayedContractorTo());
    m_MissionRewardText->text = std::to_string(m_Config->MissionReward);
    // A reused row may still have the look of its last mission. SetSelected also gives the medals
    // their line colour.
    SetFocus(false);
    SetSelected(false);
    GetObject().SetActive(true);
}

// Config() is null from here until the next Init.
void UIJournal_MissionRow::Clear() {
    m_Config = nullptr;
    GetObject().SetName("Spare");
    GetObject().SetActive(false);
}

void UIJournal_MissionRow::SetSelected(bool isSelected) {
    // Has to come first: the medals take their colour from the look that this sets.
    UIJournal_ListEntry::SetSelected(isSelected);
    for (const Ref<UIJournal_Medal> medal : {m_BasicGoalIcon, m_MedalGoalIcon})
        medal->SetLineColor(Get<UIJournal_RowLook>()->TextColor());
    if (isSelected)
        m_Owner->ScrollIntoView(*this);
}

} // namespace game
