/*
 * Runs the settings page as one list of elements, the left column's first and the right panel's
 * after them, with one current index for pointer and keys. Init gathers the elements; Show then
 * copies the setup and the story mode, so that leaving with a revert can put both back. An open
 * drop-down list takes over: moving goes through its options, back closes only the list, and
 * pointing elsewhere is ignored. Back without a list, Cancel and the action buttons end in
 * OnActionButtonSubmitted, which saves the preferences and asks for the panel to close.
 */
#include "game/screens/settings/UISettingsButtonsContainer.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Rectangle.h"
#include "engine/canvas/Text.h"
#include "engine/platform/Platform.h"
#include "game/audio/AudioManager.h"
#include "game/foundation/saving/SaveSlot.h"
#include "game/foundation/startup/VersionInfo.h"
#include "game/input/InputController.h"
#include "game/screens/settings/UISettingsActionButton.h"
#include "game/screens/settings/UISettingsDropDownHelper.h"
#include "game/screens/settings/UISettingsDropDownList.h"
#include "game/screens/settings/UISettingsSlider.h"
#include "game/session/StoryMode.h"
#include "game/session/cloud/CloudSaveSync.h"

namespace game {

DESCRIBE(UISettingsButtonsContainer) {
    BASE(Component);
    FIELD(m_BuildLabel);
    FIELD(m_VersionInfo);
    FIELD(m_BuildLabelMargin);
    STATE(m_CurrentElementId);
    OPERATION(CurrentElement);
}

namespace {
// Ends the search in MoveSelection when no element can be selected.
constexpr int k_MostSearchSteps = 100;
}

void UISettingsButtonsContainer::Init(Ref<Rectangle> rightPanelButtonsContainer) {
    m_RightPanelButtonsContainer = rightPanelButtonsContainer;
    if (m_BuildLabel)
        m_BuildLabel->text = m_VersionInfo
                                 ? Format("v {} ({})", m_VersionInfo->MarketingVersion, m_VersionInfo->BuildNumber)
                                 : Format("v {}", Platform::Version());

    m_Elements = GetObject().FindAllInChildren<UISettingsElementBase>(Search::IncludeInactive);
    // Also the index of the right panel's first element, which ChangeSettingsTab relies on.
    m_LeftElementsCount = int(m_Elements.size());
    std::ranges::copy(
        rightPanelButtonsContainer->GetObject().FindAllInChildren<UISettingsElementBase>(Search::IncludeInactive),
        std::back_inserter(m_Elements));
    for (int index = 0; const Ref<UISettingsElementBase>& element : m_Elements) {
        // The index an element is given is its place in m_Elements, the one SelectElement expects.
        element->Initialize(*this, index++);
        if (const Ref<UISettingsActionButton> button = element.As<UISettingsActionButton>())
            button->Submitted.Subscribe(this, &UISettingsButtonsContainer::OnActionButtonSubmitted);
    }
}

void UISettingsButtonsContainer::Show() {
    // Taken before the elements are refreshed and used, as the state a revert returns to.
    m_CurrentSetupData = Core::GameSetup::CopyCurrentSetup();
    m_StoryModeSnapshot = StoryMode::IsEnabled();
    m_RightPanelButtonsContainer->GetObject().SetActive(true);
    RefreshElements();
    SelectElement(0);
    InputController::RenewCurrent();
}

void UISettingsButtonsContainer::Hide() {
    // Closed while still selected, since OpenList looks only at the current element.
    CloseOpenList();
    SelectElement(-1);
    m_RightPanelButtonsContainer->GetObject().SetActive(false);
}

void UISettingsButtonsContainer::SubmitCurrentElement() {
    const Ref<UISettingsElementBase> element = CurrentElement();
    if (!element || !element->IsAvailableToClick())
        return;
    element->Submit();
    InputController::RenewCurrent(); // a list has opened or closed, or the whole page has
}

void UISettingsButtonsContainer::ChangeSettingsTab() {
    CloseOpenList();
    SelectElement(m_CurrentElementId >= m_LeftElementsCount ? 0 : m_LeftElementsCount);
    AudioManager::Play(&GameAudioSettings::UIFocusChanged);
}

void UISettingsButtonsContainer::BackButton() {
    if (!OpenList())
        return OnActionButtonSubmitted(true);
    CloseOpenList();
    InputController::RenewCurrent();
    AudioManager::Play(&GameAudioSettings::UICancelButton);
}

// Leaves even with a list open, where BackButton would only close the list.
void UISettingsButtonsContainer::Cancel() {
    CloseOpenList();
    OnActionButtonSubmitted(true);
}

Ref<UISettingsElementBase> UISettingsButtonsContainer::CurrentElement() const {
    // An id of -1 turns into the largest size_t, so this one comparison also covers nothing being
    // selected.
    return size_t(m_CurrentElementId) < m_Elements.size() ? m_Elements[m_CurrentElementId] : nullptr;
}

void UISettingsButtonsContainer::SelectElement(int id) {
    // The old element is let go before the id changes, as CurrentElement reads it.
    if (const Ref<UISettingsElementBase> element = CurrentElement())
        element->SetSelected(false);
    m_CurrentElementId = id;
    if (const Ref<UISettingsElementBase> element = CurrentElement())
        element->SetSelected(true);
}

void UISettingsButtonsContainer::PointAt(int index) {
    // An open list keeps the selection; otherwise it would stop being the current element while
    // still open.
    if (index == m_CurrentElementId || OpenList())
        return;
    SelectElement(index);
    AudioManager::Play(&GameAudioSettings::UIFocusChanged);
}

void UISettingsButtonsContainer::Register(UISettingsDropDownHelper& dropDown) {
    // A click opens a list also where the mouse rests while the keys have moved the selection on.
    const auto list = dropDown.GetObject().FindInParents<UISettingsDropDownList>();
    if (!list)
        return;
    // The list has to be the current element, or OpenList would not find it, and keys and back
    // would pass it by.
    if (!list->IsSelected())
        SelectElement(list->ElementIndex());
    list->TakeScrollView(dropDown.ScrollRect());
}

void UISettingsButtonsContainer::OnEnable() {
    CloudSaveSync::OnCloudSaveApplied.Subscribe(this, &UISettingsButtonsContainer::OnCloudSaveApplied);
    PlaceBuildLabel();
}

void UISettingsButtonsContainer::OnDisable() {
    CloudSaveSync::OnCloudSaveApplied.UnsubscribeAllOf(this);
}

void UISettingsButtonsContainer::MoveSelection(int direction) {
    if (const Ref<UISettingsDropDownList> list = OpenList())
        return list->SelectOption(list->SelectedOption() + direction);
    const int count = int(m_Elements.size());
    // Nothing selected counts as 0. Adding the count below keeps the remainder from going
    // negative: of 8 elements, up from 0 gives 7.
    int index = std::max(m_CurrentElementId, 0);
    for (int step = 0; count > 1 && step < k_MostSearchSteps; ++step) {
        index = (index + direction + count) % count;
        if (m_Elements[index]->IsAvailableToSelect())
            break;
    }
    SelectElement(index);
    AudioManager::Play(&GameAudioSettings::UIFocusChanged);
}

void UISettingsButtonsContainer::StepSlider(bool increase) {
    if (const Ref<UISettingsSlider> slider = CurrentElement().As<UISettingsSlider>())
        slider->ChangeValue(increase);
}

Ref<UISettingsDropDownList> UISettingsButtonsContainer::OpenList() const {
    const Ref<UISettingsDropDownList> list = CurrentElement().As<UISettingsDropDownList>();
    return list && list->IsActive() ? list : nullptr;
}

void UISettingsButtonsContainer::CloseOpenList() {
    if (const Ref<UISettingsDropDownList> list = OpenList())
        list->Close();
}

void UISettingsButtonsContainer::OnActionButtonSubmitted(bool revert) {
    // Restored before SavePrefs, so that the saving comes after the return to the old state.
    // Keeping the changes needs no write to the setup here.
    if (revert && m_CurrentSetupData)
        Core::GameSetup::UpdateCurrentSetup(*m_CurrentSetupData);
    if (revert)
        StoryMode::Set(m_StoryModeSnapshot);
    SaveSlot::SavePrefs();
    AudioManager::Play(revert ? &GameAudioSettings::UICancelButton : &GameAudioSettings::UIConfirmButton);
    ClosePanelRequested.Raise();
}

void UISettingsButtonsContainer::OnCloudSaveApplied() {
    if (!m_RightPanelButtonsContainer || !m_RightPanelButtonsContainer->GetObject().IsActiveSelf())
        return;
    // A later revert then keeps the story mode found after the cloud save instead of going back to
    // the one before it.
    m_StoryModeSnapshot = StoryMode::IsEnabled();
    RefreshElements();
}

void UISettingsButtonsContainer::RefreshElements() {
    for (const Ref<UISettingsElementBase>& element : m_Elements)
        element->Refresh();
}

// It stays in its corner, at its size, however the column moves.
void UISettingsButtonsContainer::PlaceBuildLabel() {
    const Ref<Rectangle> label = m_BuildLabel ? m_BuildLabel->Get<Rectangle>() : nullptr;
    if (!label)
        return;
    // The lengths of the parent's axes are its scale on the canvas, and the label takes the
    // inverse: 0.8 is met by 1.25. A scale of 0 cannot be inverted, so the label's own is then
    // left alone.
    const Mat3 parent = label->ParentPlace().toCanvas;
    if (const Vec2 scale(Length(parent[0]), Length(parent[1])); scale.x > 0 && scale.y > 0)
        label->GetObject().SetLocalScale(Vec3(1.0f / scale, 1));
    label->SetCanvasPosition({Canvas::Area().max.x - m_BuildLabelMargin.x, m_BuildLabelMargin.y});
}

} // namespace game
