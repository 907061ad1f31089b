/*
 * Builds the carousel of parts for a category and reports which one is selected. GeneratePanel
 * sends the old buttons to a pool, takes one for each part on offer and selects one of them.
 * Clicks and steps end in SelectElement too, which moves the highlight, remembers the part's name
 * and raises the events. That remembered name lets a rebuilt list return to the same part.
 */
#include "game/screens/garage/lists/UIGarageParts.h"

#include "engine/canvas/Rectangle.h"
#include "game/audio/AudioManager.h"
#include "game/screens/garage/GarageManager.h"
#include "game/screens/garage/lists/UICarPartButton.h"
#include "game/truck/PlayerSetup.h"
#include "game/truck/parts/CarPartsDatabase.h"

namespace game {

DESCRIBE(UIGarageParts) {
    BASE(UIInfinityScroll);
    FIELD(m_CarPartButtonPrefab);
    FIELD(CarPartNameChanged);
    FIELD(CurrentIdChanged);
    FIELD(TotalPartsCountChanged);
    OPERATION(CurrentPartName);
    OPERATION(SelectNextPart);
    OPERATION(SelectPreviousPart);
}

float UIGarageParts::MidScrollPos() const {
    return m_ScrollContent->anchoredPosition.x + m_ScrollContent->Size().x / 2 +
           m_Parameters.Spacing * float(ElementsCount() - 1);
}

void UIGarageParts::GeneratePanel(CarPartType category, bool selectedDefaultPart) {
    m_CurrentCategory = category;
    m_IsDragging = false; // the element under the pointer goes, and will report no end
    ReturnAllToPool();
    for (const CarPart* part : CarPartsDatabase::GetAllPartsInCategory(category)) {
        const Ref<SkillSetting> skill = CarPart::SettingOf<SkillSetting>(part);
        // Skipped parts get no button, so an index in m_Buttons is not a position in the
        // database's list.
        if (!part->IsAvailableInShop() || (skill && skill->IsPredefinedSkill()))
            continue;
        const Ref<UICarPartButton> button = TakeFromPool();
        Adopt(*button);
        button->Show(*part);
        m_Buttons.push_back(button);
    }
    ForgetWrapping();
    TotalPartsCountChanged.Raise(ElementsCount());
    // m_CurrentPartName still holds the selection from before the rebuild, as nothing above
    // changes it. If the list came out empty, SelectButton does nothing and the name is kept.
    SelectButton(!selectedDefaultPart              ? m_CurrentPartName
                 : category == CarPartType::Skills ? GetFirstSelectedSkillName()
                                                   : GarageManager::Instance()->PlayerSetup->GetPartName(category));
}

void UIGarageParts::ReturnAllToPool() {
    if (!m_ButtonsPoolingParent)
        m_ButtonsPoolingParent = Object::Create("ButtonsPoolingParent", &GetObject());
    // The exchange hands the old buttons to the loop and leaves m_Buttons empty, ready for
    // GeneratePanel to append to.
    for (const Ref<UIScrollButton>& button : std::exchange(m_Buttons, {})) {
        button->GetObject().SetActive(false);
        button->GetObject().SetParent(m_ButtonsPoolingParent, KeepPose::Local);
        m_ButtonsPooling.push_back(button.As<UICarPartButton>());
    }
}

Ref<UICarPartButton> UIGarageParts::TakeFromPool() {
    // A copy is made only when the pool has run dry, and is subscribed to just this once. It keeps
    // the subscription on later trips through the pool; subscribing at each take would add another
    // every time. The copy's parent is made by ReturnAllToPool, which therefore has to run first.
    if (m_ButtonsPooling.empty()) {
        m_ButtonsPooling.push_back(m_CarPartButtonPrefab->Copy(m_ButtonsPoolingParent)->Get<UICarPartButton>());
        m_ButtonsPooling.back()->ButtonClicked.Subscribe(this, &UIGarageParts::OnButtonClicked);
    }
    const Ref<UICarPartButton> button = m_ButtonsPooling.back();
    m_ButtonsPooling.pop_back();
    button->GetObject().SetParent(&m_ScrollContent->GetObject(), KeepPose::Local);
    button->GetObject().SetActive(true);
    return button;
}

std::string UIGarageParts::GetFirstSelectedSkillName() {
    // The first slot in order with a name that is not blank wins; with none fitted, the default
    // skill is used, or an empty name if there is no default.
    for (const SkillSlot slot : k_SkillSlots)
        if (std::string name = GarageManager::Instance()->PlayerSetup->GetPartName(slot); !Trim(name).empty())
            return name;
    const CarPart* first = CarPartsDatabase::GetDefaultCarPart(CarPartType::Skills);
    return first ? first->Name() : std::string();
}

void UIGarageParts::RefreshCurrentPanel() {
    for (const Ref<UIScrollButton>& button : m_Buttons)
        button->Refresh();
}

void UIGarageParts::RefreshPartsSkillSlotStatus() {
    for (int index = 0; index < ElementsCount(); ++index)
        ButtonAt(index).SetSkillSlotIconStatus();
}

void UIGarageParts::SelectButton(const std::string& partName) {
    if (!m_Buttons.empty())
        SelectElement(IndexOf(partName), true, true);
}

void UIGarageParts::SelectElement(int id, bool skipSnap, bool firstOpen) {
    ButtonAt(m_CurrentElementIndex).SetSelected(false);
    m_CurrentElementIndex = id;
    ButtonAt(id).SetSelected(true);
    const CarPart& part = ButtonAt(id).Part();
    const std::string& name = part.Name();
    m_CurrentPartName = name;
    CarPartNameChanged.Raise(name);
    CurrentIdChanged.Raise(id);
    // During a drag the pointer decides the position, and a snap would pull against it.
    if (!m_IsDragging)
        SnapToCurrentButton(firstOpen);
    // Selections made through SelectButton pass firstOpen, so opening or rebuilding a list plays
    // no focus sound.
    if (!firstOpen)
        AudioManager::Play(&GameAudioSettings::UIFocusChanged);

    SelectedPartChanged.Raise(name);
    ButtonAt(id).RefreshEquippedIcon();
    // Tested before the category, so a locked skill raises ParametersUpdateNeeded and not
    // SkillChanged.
    if (!part.IsUnlocked())
        ParametersUpdateNeeded.Raise();
    else if (m_CurrentCategory == CarPartType::Skills)
        SkillChanged.Raise(name, std::nullopt);
    else
        CarPartChanged.Raise(m_CurrentCategory, name, firstOpen);
}

void UIGarageParts::Step(int direction) {
    // Adding the count keeps the remainder from going negative: with 5 elements, a step of -1 from
    // 0 gives (0 + 5 - 1) % 5 = 4. Steps are ignored while a snap is under way.
    if (!m_Buttons.empty() && !m_IsSnapping)
        SelectElement((m_CurrentElementIndex + ElementsCount() + direction) % ElementsCount(), false, false);
}

void UIGarageParts::OnButtonClicked(const std::string& partName) {
    // The first click on a part selects it; a click on the part already selected is reported as
    // CarPartMouseSelected instead.
    if (const int index = IndexOf(partName); index != m_CurrentElementIndex)
        SelectElement(index, false, false);
    else
        CarPartMouseSelected.Raise(partName);
}

UICarPartButton& UIGarageParts::ButtonAt(int index) const {
    // The cast is unchecked and relies on m_Buttons holding only UICarPartButton, which is what
    // GeneratePanel puts there. An index out of range throws.
    return static_cast<UICarPartButton&>(*m_Buttons.at(index));
}

int UIGarageParts::IndexOf(const std::string& partName) const {
    for (int index = 0; index < ElementsCount(); ++index)
        if (ButtonAt(index).Part().Name() == partName)
            return index;
    // An unknown name gives the same result as the first part, so callers cannot tell from it
    // whether the name was found.
    return 0;
}

} // namespace game
