/*
 * Lets the player choose a slot for a skill, previewing it as the selection moves. The first three
 * buttons stand for the slots by their numeric value and the fourth uninstalls the skill or, if no
 * slot holds it, goes back. Show by name picks the part and fills in the icon, the private Show
 * sets the labels, and Apply passes the choice to the garage and closes.
 */
#include "game/screens/garage/popups/UISelectSkillSlotPopup.h"

#include "engine/canvas/Image.h"
#include "game/audio/AudioManager.h"
#include "game/screens/garage/GarageManager.h"
#include "game/screens/garage/popups/UIBasePopupButton.h"
#include "game/truck/PlayerSetup.h"
#include "game/truck/parts/CarPartsDatabase.h"

namespace game {

DESCRIBE(UISelectSkillSlotPopup) {
    BASE(UIBasePopup);
    FIELD(m_SkillIcon);
}

namespace {

constexpr int k_Uninstall = UISkillSlotButton::k_Uninstall;

Ref<SkillSetting> SkillIn(SkillSlot slot) {
    return GarageManager::Instance()->PlayerSetup->Configuration.GetSkill(slot);
}

} // namespace

void UISelectSkillSlotPopup::Show(const std::string& skillName) {
    m_SelectedCarPart = CarPartsDatabase::GetCarPart(skillName);
    const Ref<SkillSetting> skill = CarPart::SettingOf<SkillSetting>(m_SelectedCarPart);
    if (!skill || skill->IsPredefinedSkill())
        return;
    m_SkillIcon->sprite = skill->IconForUI();
    Show();
}

void UISelectSkillSlotPopup::Show() {
    // An occupied slot shows the name of the skill in it, which would be replaced; an empty one
    // offers to install.
    for (const SkillSlot slot : k_SkillSlots)
        m_Buttons.at(size_t(slot))->Init(SkillIn(slot) ? SkillIn(slot)->VisualName() : "GARAGE_INSTALL");
    m_Buttons.at(k_Uninstall)->Init(CurrentSkillAlreadySetup() ? "GARAGE_UNINSTALL" : "GARAGE_BACK");
    UIBasePopup::Show();
    AudioManager::Play(&GameAudioSettings::UIGarage_ShowSkillsPopup);
}

bool UISelectSkillSlotPopup::CurrentSkillAlreadySetup() const {
    // Slots are matched by part name, so a skill counts as set up whichever slot it is in.
    return std::ranges::any_of(k_SkillSlots,
                               [this](SkillSlot slot) { return PartName(SkillIn(slot)) == m_SelectedCarPart->Name(); });
}

void UISelectSkillSlotPopup::OnButtonSelected(bool firstOpen) {
    // The selection made by opening is not the player's move and stays silent.
    if (!firstOpen)
        AudioManager::Play(&GameAudioSettings::UIFocusChanged);
    // The last button has no slot to preview and does not raise ButtonSelected.
    if (m_ButtonId == k_Uninstall)
        return GarageManager::Instance()->PreviewSkill(m_SelectedCarPart->Name());
    GarageManager::Instance()->PreviewSkill(m_SelectedCarPart->Name(), SkillSlot(m_ButtonId));
    ButtonSelected.Raise();
}

void UISelectSkillSlotPopup::Apply() {
    GarageManager& garage = *GarageManager::Instance();
    if (m_ButtonId != k_Uninstall) {
        garage.ApplyConfiguration(SkillSlot(m_ButtonId), m_SelectedCarPart->Name());
        Hide(false);
        return ButtonSelected.Raise();
    }
    // The same test chose the label in Show, so the button does what it says: uninstall, or just
    // go back.
    if (CurrentSkillAlreadySetup())
        garage.UninstallSkill(m_SelectedCarPart);
    else
        AudioManager::Play(&GameAudioSettings::UICancelButton);
    Hide(false);
    // Raised in both cases, so a listener cannot take it as proof that a slot was emptied.
    SkillUninstalled.Raise(m_SelectedCarPart);
}

void UISelectSkillSlotPopup::OnBack() {
    AudioManager::Play(&GameAudioSettings::UICancelButton);
    Hide(false);
}

} // namespace game
