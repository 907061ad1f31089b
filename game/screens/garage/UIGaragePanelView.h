// The garage's screen. Selecting a part shows it on the stage's truck; accepting it buys it or fits it.
// UIGaragePanelViewVisit.cpp has the way in and out, and what a visit does to the truck on the road.
#pragma once

#include "game/foundation/kinds/SkillType.h"
#include "game/input/ActionHandlers.h"
#include "game/truck/parts/CarPartType.h"
#include "game/ui/Turn.h"

namespace game {

class CarPart;
class UIGarageCategories;
class UIGarageParametersPanel;
class UIGarageParts;
class UIGarageSkillDescriptionPanel;
class UISelectSkillSlotPopup;

class UIGaragePanelView final : public UIPanelViewBase {
    DESCRIBED(UIGaragePanelView)

    UIViewType ViewType() const override { return UIViewType::GarageView; }
    void Init() override;
    void Clear() override;
    void SetVisible(bool isVisible) override;

    // Both are ignored while a transition runs, and when there is nothing to do.
    void OpenGarage();
    void ExitGarage();
    bool IsTransitionInProgress() const { return m_Turn.IsChanging(); }

    const std::string& CurrentPartName() const;
    void AcceptCarPart(const std::string& carPartName); // empty: the current one
    void OnChoiceAcceptedButton() { AcceptCarPart(""); }
    static void ShowNoMoneyPopup(const CarPart* carPart);

private:
    void IsVisibleChanged() override;
    void OnPanelShown();
    void ReloadGameplayTruck(std::string_view reason);
    void ReturnToTheRoad();

    void Listen(bool listens);
    void OnCategoryChanged(CarPartType category);
    void OnCarPartChanged(CarPartType category, const std::string& partName, bool firstOpen);
    void OnSkillChanged(const std::string& partName, std::optional<SkillSlot> skillSlot);
    void OnSelectedPartChanged(const std::string& partName);
    void OnParametersUpdateNeeded();
    void OnSlotSelected();
    void OnSkillUninstalled(const CarPart*) { OnSlotSelected(); }
    void RefreshLabelButtons();
    void RefreshSkillDescription();

    void Confirm(const CarPart& part, const char* labelId, void (UIGaragePanelView::*action)(const CarPart&));
    void Buy(const CarPart& part);
    void InstallPart(const CarPart& part);
    void InstallSkill(const CarPart& part);

    Ref<Object> GarageViewRoot; // the stage
    Ref<UIGarageCategories> m_GarageCategories;
    Ref<UIGarageParts> m_GarageParts;
    Ref<UISelectSkillSlotPopup> m_SelectSkillSlotPopup;
    Ref<UIGarageParametersPanel> m_GarageParametersPanel;
    Ref<UIGarageSkillDescriptionPanel> m_SkillDescriptionPanel; // optional
    Ref<Object> m_BuyLabelButton, m_EquipLabelButton, m_UnavailableLabelButton, m_InstalledLabelButton;

    ActionHandlers m_Input;
    std::string m_CargoSpaceOnEnter;
    bool m_LowBeamOnEnter = false;
    Turn m_Turn{Turn::Kind::Screen};
    bool m_GameplayConfigurationStale = false; // the truck on the road hasn't read the loadout since the visit began
};

} // namespace game
