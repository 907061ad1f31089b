/*
 * Presents missions and brings the player's answer back to whoever made the offer. Selecting a row
 * leads through ShowMission to Init, which decides whether the mission shown is the one on offer
 * and sets up the buttons and the extended view. A button's action arrives in
 * ExecuteFunctionalButton, which may first put up a popup about lacking skills. Decide then hides
 * the extended view, and Report calls the stored delegate once that is done.
 */
#include "game/screens/journal/missions/UIJournal_CommissionView.h"

#include "engine/canvas/Image.h"
#include "game/audio/AudioManager.h"
#include "game/input/InputController.h"
#include "game/localisation/LocalText.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/progression/contractors/ContractorsDatabase.h"
#include "game/screens/journal/UIJournalPanelView.h"
#include "game/screens/journal/missions/UIJournal_Extended_Commission.h"
#include "game/screens/journal/missions/UIJournal_Extended_SelectionButton.h"
#include "game/screens/journal/missions/UIJournal_MissionRow.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"
#include "game/truck/parts/CarPartsDatabase.h"
#include "game/ui/popups/PopupManager.h"

namespace game {

DESCRIBE(UIJournal_CommissionView) {
    BASE(UIJournal_DecisionView);
    FIELD(m_ConfirmButton);
    FIELD(m_DenyButton);
    FIELD(m_GiverPortrait);
    FIELD(m_SecondJobBubble);
}

namespace {

// The parts that would give the truck the recommended skills that it lacks.
std::vector<const CarPart*> MissingSkillParts(const MissionConfig& mission, const SkillsSetup& fitted) {
    const auto grants = [](Ref<SkillSetting> part, SkillType type) { return part && part->GrantedSkill == type; };
    const std::vector<CarPart*> catalogue = CarPartsDatabase::GetAllSkills();
    std::vector<const CarPart*> missing;
    for (const SkillType type : mission.RecommendedSkills) {
        // The horn and the lights are asked separately, as each can grant a skill of its own.
        if (type == SkillType::None || fitted.SkillExists(type) || grants(fitted.Horn, type) ||
            grants(fitted.Lights, type))
            continue;
        const auto part = std::ranges::find_if(
            catalogue, [&](const CarPart* it) { return grants(CarPart::SettingOf<SkillSetting>(it), type); });
        // The first part in the catalogue that grants the skill stands for it. A skill that no
        // part grants is passed over, and one recommended twice adds its part once.
        if (part != catalogue.end() && std::ranges::count(missing, *part) == 0)
            missing.push_back(*part);
    }
    return missing;
}

// Expects at least one part. A single one is filled into its own message; several are listed under
// a common heading, one name to a line.
std::string MissingSkillsMessage(std::span<const CarPart* const> parts) {
    if (parts.size() == 1)
        return LocalText::Filled("MENU_POPUP_SKILL_REQUIRED", {parts.front()->VisualName()});
    std::string message = "MENU_POPUP_SKILLS_REQUIRED";
    for (const CarPart* part : parts)
        message += "\n" + part->VisualName();
    return message;
}

} // namespace

void UIJournal_CommissionView::Close() {
    UIJournal_DecisionView::Close();
    // A close while the view is still visible keeps the mission chosen by SetPOIMission, so the
    // list stays narrowed to it.
    if (!IsVisible())
        m_POIMissionConfig = nullptr;
}

// Each row is put on top of those before it, so up leads to the next.
void UIJournal_CommissionView::RegisterInput() {
    auto& menu = InputController::MenuInput();
    m_Input.Add(menu.SelectNorth, this, &UIJournal_CommissionView::SelectNext);
    m_Input.Add(menu.SelectSouth, this, &UIJournal_CommissionView::SelectPrevious);
    m_Input.Add(menu.Accept, this, &UIJournal_CommissionView::ConfirmAction);
    m_Input.Add(menu.BackToGame, this, &UIJournal_CommissionView::CancelAction);
}

// The first section holds the missions that are waiting, the second all others.
void UIJournal_CommissionView::GenerateContent() {
    for (const Ref<MissionKeeper> keeper : ContentManager::ProgressionLogic()->GetAllRevealedMissions())
        if (!m_POIMissionConfig || keeper->Config() == m_POIMissionConfig)
            AddRow(m_Sections.at(keeper->State() == MissionKeeperState::RevealedInJournal ? 0 : 1), *keeper,
                   RowPlace::Top);
    m_ConfirmButton->Init(this);
    m_DenyButton->Init(this);
}

void UIJournal_CommissionView::ShowMission(const UIJournal_MissionRow& row) {
    // Hands the current delegate back in, because Init replaces it and the answer would otherwise
    // reach no one. Any mission that isn't complete becomes the one on offer.
    Init(row.Config(), m_OnCommissionEnded, row.MissionState() != MissionKeeperState::Complete);
}

void UIJournal_CommissionView::Init(Ref<MissionConfig> missionConfig, Delegate<void(bool)> onComplete,
                                    bool isNewMission) {
    m_OnCommissionEnded = std::move(onComplete);
    if (isNewMission)
        m_NewMissionConfig = missionConfig;
    // The offer outlasts a look at another mission. If A is on offer and the completed B is shown,
    // m_NewMissionConfig remains A and this becomes false, so neither button decides anything
    // until A is shown again.
    m_IsNewMissionSelected = m_NewMissionConfig == missionConfig;
    m_DenyButton->GetObject().SetActive(m_IsNewMissionSelected && missionConfig->CanBePostponed);
    m_GiverPortrait->sprite = ContractorsDatabase::GetContractorPortrait(missionConfig->ContractorFrom);
    m_GiverPortrait->SetEnabled(bool(m_GiverPortrait->sprite));

    const Ref<MissionKeeper> active = ContentManager::ProgressionLogic()->ActiveMission();
    const bool isActive = active && active->Config() == missionConfig;
    m_AssignedExtendedView.As<UIJournal_Extended_Commission>()->Init(missionConfig, m_IsNewMissionSelected, isActive);
    // Stays hidden if the running mission is the very one shown.
    m_SecondJobBubble->SetActive(active && !isActive);
}

void UIJournal_CommissionView::ConfirmAction() {
    m_ConfirmButton->ExecuteAction(true);
}

void UIJournal_CommissionView::CancelAction() {
    m_DenyButton->ExecuteAction(false);
}

void UIJournal_CommissionView::ExecuteFunctionalButton(UIJournal_Extended_SelectionButton& button) {
    if (!m_IsNewMissionSelected)
        return;
    // Whether it can be postponed is checked again here, since CancelAction is bound to a key and
    // doesn't depend on the button being shown.
    if (m_DenyButton == &button && m_NewMissionConfig->CanBePostponed)
        Decide(false);
    else if (m_ConfirmButton == &button && !TryShowMissingSkillPopup(m_NewMissionConfig))
        Decide(true);
}

// Returns true if the popup has taken over the decision, so the caller must not decide as well. A
// mission that can't be postponed gets no popup, nor does a player without an active setup.
bool UIJournal_CommissionView::TryShowMissingSkillPopup(Ref<MissionConfig> missionConfig) {
    const Ref<PlayerSetup> loadout = PlayerCar::ActiveSetup();
    if (!missionConfig->CanBePostponed || !loadout)
        return false;
    const auto missing = MissingSkillParts(*missionConfig, loadout->Configuration.SkillsSetup);
    if (missing.empty())
        return false;
    const auto onChosen = [this, missionConfig](int choice) {
        // The answer comes later, when another mission may have been selected, so it counts only
        // if this one is still shown and on offer. Choice 0 is the first entry below, to continue;
        // going back leaves the offer open.
        if (choice == 0 && m_IsNewMissionSelected && m_NewMissionConfig == missionConfig)
            Decide(true);
    };
    PopupManager::ShowChoice(MissingSkillsMessage(missing),
                             {{"MENU_POPUP_CONTINUE", PopupButtonSlot::Y}, {PopupLabels::Back, PopupButtonSlot::B}},
                             {this, onChosen}, missing.size() == 1 ? missing.front()->Icon() : nullptr);
    return true;
}

void UIJournal_CommissionView::Decide(bool isTaken) {
    m_ConfirmButton->SetSelected(isTaken);
    m_DenyButton->SetSelected(!isTaken);
    // The report waits for the extended view to be hidden, as the receiver may make another offer
    // at once. The answer is captured by value because this call may have returned by then.
    UIJournalPanelView::Find()->HideExtendedView({this, [this, isTaken] { Report(isTaken); }});
}

void UIJournal_CommissionView::Report(bool isTaken) const {
    // Does nothing if no delegate was given.
    if (const Delegate<void(bool)> onEnded = m_OnCommissionEnded) // a copy: it may make the next offer
        onEnded(isTaken);
}

} // namespace game
