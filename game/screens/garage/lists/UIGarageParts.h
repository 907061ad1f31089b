// The carousel of the parts that the shop has in one category. Its elements are pooled.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/foundation/kinds/SkillType.h"
#include "game/screens/garage/lists/UIInfinityScroll.h"
#include "game/truck/parts/CarPartType.h"

namespace game {

class UICarPartButton;

class UIGarageParts final : public UIInfinityScroll {
    DESCRIBED(UIGarageParts)

    UIGarageParts() : UIInfinityScroll({.ButtonHeight = 265, .OverloadTopBorder = 162, .OverloadBotBorder = 162}) {}

    // Selects the part that is fitted, or else the one that was selected before.
    void GeneratePanel(CarPartType category, bool selectedDefaultPart);
    void RebuildCurrentPanel() { GeneratePanel(m_CurrentCategory, false); }
    void RefreshCurrentPanel();
    void RefreshPartsSkillSlotStatus();

    const std::string& CurrentPartName() const { return m_CurrentPartName; }
    void SelectElement(int id, bool skipSnap, bool firstOpen) override; // snaps unless it is being dragged
    void SelectButton(const std::string& partName);                     // the first, if there is no such part
    void SelectNextPart() { Step(1); }
    void SelectPreviousPart() { Step(-1); }
    static std::string GetFirstSelectedSkillName();

    Event<const std::string&> SelectedPartChanged;
    // One of these three follows it: for a locked part, for a skill, for any other.
    Event<> ParametersUpdateNeeded;
    Event<const std::string&, std::optional<SkillSlot>> SkillChanged;
    Event<CarPartType, const std::string&, bool> CarPartChanged; // and whether the list has just been built
    Event<const std::string&> CarPartMouseSelected;              // the current one was clicked
    WiredEvent<const std::string&> CarPartNameChanged;
    WiredEvent<int> CurrentIdChanged, TotalPartsCountChanged;

private:
    float MidScrollPos() const override;
    UICarPartButton& ButtonAt(int index) const;
    int IndexOf(const std::string& partName) const;
    void Step(int direction);
    void OnButtonClicked(const std::string& partName);
    void ReturnAllToPool();
    Ref<UICarPartButton> TakeFromPool();

    Ref<Object> m_CarPartButtonPrefab;

    CarPartType m_CurrentCategory = CarPartType::None;
    std::string m_CurrentPartName;
    std::vector<Ref<UICarPartButton>> m_ButtonsPooling;
    Ref<Object> m_ButtonsPoolingParent;
};

} // namespace game
