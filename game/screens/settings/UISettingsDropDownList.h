// The base of the settings that are chosen from a list. A choice takes effect at once.
#pragma once

#include "game/screens/settings/UISettingsElementBase.h"

namespace engine {
class Dropdown;
class ScrollView;
} // namespace engine

namespace game {

class UISettingsDropDownList : public UISettingsElementBase {
    DESCRIBED(UISettingsDropDownList)

    void Initialize(UISettingsButtonsContainer& owner, int index) override;
    void Refresh() override;
    // Opens the list; or takes its highlighted option, and closes it.
    void Submit() override;
    void Close() override;
    bool IsAvailableToClick() const override { return true; }

    // Whether the list is open, by whatever means.
    bool IsActive() const;
    int ElementsCount() const;
    int SelectedOption() const { return m_SelectedOption; }
    // Highlights it in the open list.
    void SelectOption(int targetOption);
    // For the owner, when a list has been made.
    void TakeScrollView(Ref<ScrollView> scrollRect);

    Event<int> OnDropDownChoiceUpdated;

protected:
    // Asked at every refresh, so the options follow the language.
    virtual std::vector<std::string> Options() = 0;
    // The option of the value in force. None leaves the one that is shown.
    virtual std::optional<int> OptionInForce() const = 0;
    virtual void PreviewTargetOption(int targetOption) = 0;

    static std::vector<std::string> Translated(std::span<const std::string_view> keys);
    const std::vector<std::string>& ShownOptions() const;

private:
    void UpdateDropDownValue(int targetOption);
    void DropDownValueChanged(int option);
    void ScrollToSelection();

    Ref<Dropdown> m_DropDown;
    Ref<Graphic> m_ArrowImage;
    float m_SingleElementHeight = 96;

    int m_SelectedOption = 0;
    Ref<ScrollView> m_CurrentScrollRect;
};

} // namespace game
