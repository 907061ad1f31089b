/*
 * Joins a drop-down widget to a setting that subclasses describe by three answers: the options,
 * the one in force, and how to apply a choice. Refresh pulls options and value into the widget; a
 * pick travels back through DropDownValueChanged to PreviewTargetOption. Moving the highlight with
 * SelectOption changes only the widget and m_SelectedOption, so nothing is applied until Submit
 * picks it. The scroll view belongs to one opened list and is handed in anew through
 * TakeScrollView.
 */
#include "game/screens/settings/UISettingsDropDownList.h"

#include "engine/canvas/Rectangle.h"
#include "engine/canvas/Text.h"
#include "engine/canvas/widgets/Dropdown.h"
#include "engine/canvas/widgets/ScrollView.h"
#include "engine/canvas/widgets/Toggle.h"
#include "game/audio/AudioManager.h"
#include "game/foundation/GeneralMediator.h"
#include "game/localisation/TranslationManager.h"

namespace game {

DESCRIBE(UISettingsDropDownList) {
    BASE(UISettingsElementBase);
    FIELD(m_DropDown);
    FIELD(m_ArrowImage);
    FIELD(m_SingleElementHeight);
    OPERATION(IsActive);
    OPERATION(SelectedOption);
}

namespace {
constexpr int k_MostRowsShown = 10;
constexpr int k_RowsAboveSelection = 5;
} // namespace

void UISettingsDropDownList::Initialize(UISettingsButtonsContainer& owner, int index) {
    UISettingsElementBase::Initialize(owner, index);
    m_DropDown->onPicked.Subscribe(this, &UISettingsDropDownList::DropDownValueChanged);
    // An option that was only highlighted must not stay in the caption.
    m_DropDown->onAbandoned.Subscribe(this, &UISettingsDropDownList::Refresh);
    GeneralMediator::LanguageChanged.Subscribe(this, [this](const std::string&) { Refresh(); });
}

void UISettingsDropDownList::Refresh() {
    UISettingsElementBase::Refresh();
    Dye(m_DropDown->captionText, TextColor());
    Dye(m_ArrowImage, TextColor());
    // An open list keeps its options and its highlight, which a refresh would otherwise throw back
    // to the value in force. The colours above still follow the selection.
    if (IsActive())
        return;
    // Options goes before OptionInForce, which may read what Options has just gathered, as the
    // language setting does.
    m_DropDown->options = Options();
    UpdateDropDownValue(OptionInForce().value_or(m_SelectedOption));
}

void UISettingsDropDownList::Submit() {
    if (!IsSelected())
        return;
    if (IsActive())
        m_DropDown->Pick(m_SelectedOption);
    else
        m_DropDown->Show();
}

void UISettingsDropDownList::Close() {
    m_DropDown->Hide();
}

bool UISettingsDropDownList::IsActive() const {
    return m_DropDown->IsExpanded();
}

int UISettingsDropDownList::ElementsCount() const {
    return int(m_DropDown->options.size());
}

void UISettingsDropDownList::SelectOption(int targetOption) {
    const int before = m_SelectedOption;
    UpdateDropDownValue(targetOption);
    if (m_SelectedOption != before)
        AudioManager::Play(&GameAudioSettings::UIFocusChanged);
    // A closed drop-down needs only its new value; the scrolling and the toggles below belong to
    // an open list.
    if (!m_CurrentScrollRect || !IsActive())
        return;
    ScrollToSelection();
    const auto toggles = m_CurrentScrollRect->content->GetObject().FindAllInChildren<Toggle>();
    // The cast turns a negative option into a huge number, so this one test covers both ends.
    if (size_t(m_SelectedOption) < toggles.size())
        toggles[m_SelectedOption]->Select();
}

void UISettingsDropDownList::TakeScrollView(Ref<ScrollView> scrollRect) {
    m_CurrentScrollRect = scrollRect;
    // At 96 a row, 3 options ask for 288 and 12 ask for 960, since rows beyond the tenth are
    // scrolled to. The viewport is never made higher than the list itself. ScrollToSelection reads
    // this height, so it comes last.
    const float height = m_SingleElementHeight * std::min(ElementsCount(), k_MostRowsShown);
    scrollRect->viewport->SetHeight(std::min(height, scrollRect->Get<Rectangle>()->Size().y));
    ScrollToSelection();
}

std::vector<std::string> UISettingsDropDownList::Translated(std::span<const std::string_view> keys) {
    std::vector<std::string> texts;
    for (const std::string_view key : keys)
        texts.push_back(TranslationManager::TranslateTextIncludingEditor(key));
    return texts;
}

const std::vector<std::string>& UISettingsDropDownList::ShownOptions() const {
    return m_DropDown->options;
}

void UISettingsDropDownList::UpdateDropDownValue(int targetOption) {
    m_DropDown->SetValueWithoutNotice(targetOption);
    // Read back from the widget, so the field holds what the widget made of the request.
    m_SelectedOption = m_DropDown->Value();
}

void UISettingsDropDownList::DropDownValueChanged(int option) {
    // Set before the preview, because applying a choice can bring on a Refresh that falls back on
    // this field.
    m_SelectedOption = option;
    PreviewTargetOption(option);
    AudioManager::Play(&GameAudioSettings::UIConfirmButton);
    OnDropDownChoiceUpdated.Raise(option);
}

void UISettingsDropDownList::ScrollToSelection() {
    Rectangle& content = *m_CurrentScrollRect->content;
    const float hidden = std::abs(m_CurrentScrollRect->viewport->Size().y - content.Size().y);
    // Keeps five rows above the selected one where it can. With 192 hidden, option 3 gives -192
    // and stays at 0, option 6 gives 96, and option 11 gives 576 and stops at 192.
    content.anchoredPosition = {0, Clamp(m_SingleElementHeight * (m_SelectedOption - k_RowsAboveSelection), 0, hidden)};
}

} // namespace game
