// The journal's category of system actions: a list of buttons, whose place the settings take while they are open.
#pragma once

#include "game/input/ActionHandlers.h"
#include "game/input/InputHold.h"
#include "game/screens/journal/UIJournalViewBase.h"

namespace game {

// Declares a view with two states, the button list and the opened settings, told apart by
// m_IsSettingsOpened. That one flag also decides whether the right page is enabled and whether the
// journal may change category.
class UIJournal_System_ViewButton;
class UISettingsButtonsContainer;

class UIJournal_SystemView final : public UIJournalViewBase {
    DESCRIBED(UIJournal_SystemView)

    UIJournalViewType ViewType() const override { return UIJournalViewType::System; }
    bool IsAdditionalView() const override { return false; }
    bool IsExtendedViewEnabled() const override { return m_AssignedExtendedView && m_IsSettingsOpened; }
    bool BlocksCategoryChange() const override { return m_IsSettingsOpened; }
    void Open() override;
    void Close() override;

    void FocusSelectedButton(int buttonId);
    void ExecuteButton(int buttonId);
    // Repeats the focus on the current button, which brings the look and availability of all
    // buttons up to date.
    void RefreshSelectedElements() { FocusSelectedButton(m_SelectedButtonId); }
    void OpenSettings();

private:
    void Validate(Validation& validation) override;

    void Focus(int buttonId, bool firstOpen);
    void Step(int direction);
    void OnChoiceSelected();

    void RegisterSettingsInput();
    void CloseSettings();
    void AnnounceSettings();

    std::vector<Ref<UIJournal_System_ViewButton>> m_Buttons; // each at the place that is its id
    Ref<Object> m_ButtonList;
    Ref<Object> m_SettingsLeftPanel;
    Ref<UISettingsButtonsContainer> m_SettingsContainer;

    // An index into m_Buttons; -1 holds only until Open sets the first focus.
    int m_SelectedButtonId = -1;
    bool m_IsSettingsOpened = false;
    bool m_IsSettingsInitialized = false;
    // Selection navigation as it was before the settings opened; meaningful only while they are
    // open.
    bool m_NavigationEventsSnapshot = true;
    ActionHandlers m_Input, m_SettingsInput;
    InputHold m_SettingsControls;
};

} // namespace game
