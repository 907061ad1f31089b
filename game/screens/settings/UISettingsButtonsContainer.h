// The settings of the title and of the journal: a left column below this object, and a right panel. Every change is
// stored and applied at once; leaving keeps them all, or puts back what was found. Its owner feeds it the input.
#pragma once

#include "game/foundation/settings/GameSetup.h"

namespace engine {
class Rectangle;
class Text;
} // namespace engine

namespace game {

class UISettingsDropDownHelper;
class UISettingsDropDownList;
class UISettingsElementBase;
class VersionInfo;

class UISettingsButtonsContainer : public Component {
    DESCRIBED(UISettingsButtonsContainer)

    // Once, before the first Show.
    void Init(Ref<Rectangle> rightPanelButtonsContainer);
    void Show();
    void Hide();

    void SubmitCurrentElement();
    void SelectNextElement() { MoveSelection(1); }
    void SelectPreviousElement() { MoveSelection(-1); }
    void SelectEast() { StepSlider(true); }
    void SelectWest() { StepSlider(false); }
    void ChangeSettingsTab(); // to the other column
    // Closes an open list, or else leaves and reverts.
    void BackButton();
    // Leaves and reverts, whatever is open.
    void Cancel();

    Ref<UISettingsElementBase> CurrentElement() const;
    void SelectElement(int id);

    // For its elements.
    void UpdateCurrentElement(int index) { m_CurrentElementId = index; }
    void PointAt(int index);
    void Register(UISettingsDropDownHelper& dropDown);

    // The owner answers by closing the panel, with Hide.
    Event<> ClosePanelRequested;

private:
    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override { PlaceBuildLabel(); }

    void MoveSelection(int direction);
    void StepSlider(bool increase);
    Ref<UISettingsDropDownList> OpenList() const;
    void CloseOpenList();
    void OnActionButtonSubmitted(bool revert);
    void OnCloudSaveApplied();
    void RefreshElements();
    void PlaceBuildLabel();

    Ref<Text> m_BuildLabel;
    Ref<VersionInfo> m_VersionInfo;
    Vec2 m_BuildLabelMargin{24, 14}; // from the canvas's lower right corner

    Ref<Rectangle> m_RightPanelButtonsContainer;
    std::vector<Ref<UISettingsElementBase>> m_Elements; // the left ones first
    int m_LeftElementsCount = 0;
    int m_CurrentElementId = -1;
    std::optional<Core::GameSetupData> m_CurrentSetupData;
    bool m_StoryModeSnapshot = false;
};

} // namespace game
