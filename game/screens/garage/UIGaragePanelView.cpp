/*
 * Connects the garage's lists, buttons and input to the truck on the stage. A new selection
 * arrives as an event, and the handlers preview it on the truck and refresh the parameters, labels
 * and lists. Accepting goes through AcceptCarPart, which asks before it buys or fits a part but
 * passes a bought skill straight to InstallSkill; a purchase runs on into fitting. Init has to
 * come first, as it subscribes the handlers and brings up the GarageManager whose loadout the
 * other methods read, and Clear undoes the subscriptions.
 */
#include "game/screens/garage/UIGaragePanelView.h"

#include "engine/canvas/Sprite.h"
#include "game/audio/AudioManager.h"
#include "game/input/InputController.h"
#include "game/screens/garage/GarageManager.h"
#include "game/screens/garage/UIGarageParametersPanel.h"
#include "game/screens/garage/UIGarageSkillDescriptionPanel.h"
#include "game/screens/garage/lists/UIGarageCategories.h"
#include "game/screens/garage/lists/UIGarageParts.h"
#include "game/screens/garage/popups/UISelectSkillSlotPopup.h"
#include "game/truck/PlayerSetup.h"
#include "game/truck/parts/CarPartsDatabase.h"
#include "game/ui/popups/PopupManager.h"

namespace game {

DESCRIBE(UIGaragePanelView) {
    BASE(UIPanelViewBase);
    FIELD(GarageViewRoot);
    FIELD(m_GarageCategories);
    FIELD(m_GarageParts);
    FIELD(m_SelectSkillSlotPopup);
    FIELD(m_GarageParametersPanel);
    FIELD(m_SkillDescriptionPanel);
    FIELD(m_BuyLabelButton);
    FIELD(m_EquipLabelButton);
    FIELD(m_UnavailableLabelButton);
    FIELD(m_InstalledLabelButton);
    OPERATION(OpenGarage);
    OPERATION(ExitGarage);
    OPERATION(IsTransitionInProgress);
    OPERATION(CurrentPartName);
    OPERATION(OnChoiceAcceptedButton);
}

namespace {

GarageManager& Garage() {
    return *GarageManager::Instance();
}

// This is the setup held by the GarageManager. The truck on the road has its own, which is
// reloaded when the visit ends.
PlayerSetup& Loadout() {
    return *Garage().PlayerSetup;
}

} // namespace

void UIGaragePanelView::Init() {
    UIPanelViewBase::Init();
    auto& input = InputController::GarageInput();
    m_Input.Add(input.BackToGame, this, &UIGaragePanelView::ExitGarage);
    m_Input.Add(input.SelectNorth, &*m_GarageCategories, &UIGarageCategories::SelectPreviousCategory);
    m_Input.Add(input.SelectSouth, &*m_GarageCategories, &UIGarageCategories::SelectNextCategory);
    m_Input.Add(input.SelectEast, &*m_GarageParts, &UIGarageParts::SelectNextPart);
    m_Input.Add(input.SelectWest, &*m_GarageParts, &UIGarageParts::SelectPreviousPart);
    m_Input.Add(input.Accept, this, &UIGaragePanelView::OnChoiceAcceptedButton);
    Listen(true);
    m_SelectSkillSlotPopup->Init();
    // Only so that the manager is created, and is set up with the scene.
    Garage().GetObject().SetActive(true);
    Garage().GetObject().SetActive(false);
    m_GarageParametersPanel->Init(Loadout());
}

void UIGaragePanelView::Clear() {
    m_Input.Clear();
    Listen(false);
    m_SelectSkillSlotPopup->Clear();
    // The manager may be gone before this panel is cleared, and Loadout() dereferences it
    // unchecked.
    if (GarageManager::Instance())
        m_GarageParametersPanel->Clear(Loadout());
}

// One table serves both directions, so that what Init subscribes and what Clear removes stay the
// same set. A new event belongs here rather than in either caller.
void UIGaragePanelView::Listen(bool listens) {
    const auto bind = [&](auto& event, auto handler) {
        listens ? event.Subscribe(this, handler) : event.Unsubscribe(this, handler);
    };
    bind(m_GarageParts->CarPartMouseSelected, &UIGaragePanelView::AcceptCarPart);
    bind(m_GarageParts->CarPartChanged, &UIGaragePanelView::OnCarPartChanged);
    bind(m_GarageParts->ParametersUpdateNeeded, &UIGaragePanelView::OnParametersUpdateNeeded);
    bind(m_GarageParts->SkillChanged, &UIGaragePanelView::OnSkillChanged);
    bind(m_GarageParts->SelectedPartChanged, &UIGaragePanelView::OnSelectedPartChanged);
    bind(m_SelectSkillSlotPopup->ButtonSelected, &UIGaragePanelView::OnSlotSelected);
    bind(m_GarageCategories->CategoryChanged, &UIGaragePanelView::OnCategoryChanged);
    bind(m_SelectSkillSlotPopup->SkillUninstalled, &UIGaragePanelView::OnSkillUninstalled);
}

const std::string& UIGaragePanelView::CurrentPartName() const {
    return m_GarageParts->CurrentPartName();
}

void UIGaragePanelView::OnCategoryChanged(CarPartType category) {
    // Goes before the list is generated: AdjustView clears the truck of previews, and run later it
    // could strip one made for the new category.
    Garage().AdjustView(category, SkillType::None);
    m_GarageParts->GeneratePanel(category, true);
    m_GarageParametersPanel->RefreshParameters();
    RefreshLabelButtons();
    RefreshSkillDescription();
    AudioManager::Play(&GameAudioSettings::UIGarage_CategoryChanged);
}

void UIGaragePanelView::OnCarPartChanged(CarPartType category, const std::string& partName, bool firstOpen) {
    Garage().PreviewCarPart(category, partName);
    m_GarageParametersPanel->PreviewSlider(partName);
    m_GarageParts->RefreshCurrentPanel();
}

void UIGaragePanelView::OnSkillChanged(const std::string& partName, std::optional<SkillSlot> skillSlot) {
    // The view turns first, because AdjustView would take off a skill preview that was already on
    // the truck. A part without a SkillSetting leaves the view as it is.
    if (const Ref<SkillSetting> skill = CarPart::SettingOf<SkillSetting>(CarPartsDatabase::GetCarPart(partName)))
        Garage().AdjustView(CarPartType::Skills, skill->GrantedSkill);
    Garage().PreviewSkill(partName, skillSlot);
    m_GarageParts->RefreshPartsSkillSlotStatus();
}

void UIGaragePanelView::OnSelectedPartChanged(const std::string& partName) {
    RefreshLabelButtons();
    RefreshSkillDescription();
    m_GarageParts->RefreshCurrentPanel();
}

// A locked part is not shown on the truck.
void UIGaragePanelView::OnParametersUpdateNeeded() {
    m_GarageParametersPanel->RefreshParameters();
}

void UIGaragePanelView::OnSlotSelected() {
    m_GarageParts->RefreshPartsSkillSlotStatus();
    RefreshLabelButtons();
}

// At most one label shows: a part has one status at a time, and Ready is split by whether the part
// is fitted. A name without a part hides all four.
void UIGaragePanelView::RefreshLabelButtons() {
    const CarPart* part = CarPartsDatabase::GetCarPart(CurrentPartName());
    if (!part)
        Log::Warning("Couldn't find car part!");
    const auto is = [part](CarPartStatus status) { return part && part->GetCarPartStatus() == status; };
    const bool isInstalled = Loadout().ContainsPart(part);
    m_UnavailableLabelButton->SetActive(is(CarPartStatus::Locked));
    m_BuyLabelButton->SetActive(is(CarPartStatus::Available));
    m_EquipLabelButton->SetActive(is(CarPartStatus::Ready) && !isInstalled);
    m_InstalledLabelButton->SetActive(is(CarPartStatus::Ready) && isInstalled);
}

void UIGaragePanelView::RefreshSkillDescription() {
    if (!m_SkillDescriptionPanel)
        return;
    // The parameters panel and the skill description take turns. In other categories the
    // description is refreshed with null.
    const bool showsSkills = m_GarageCategories->CurrentCategory() == CarPartType::Skills;
    m_GarageParametersPanel->GetObject().SetActive(!showsSkills);
    m_SkillDescriptionPanel->Refresh(showsSkills ? CarPartsDatabase::GetCarPart(CurrentPartName()) : nullptr);
}

// An unknown or locked part, or a moment when the turn doesn't allow acting, ends this silently. A
// bought part that is already fitted does nothing either, whereas a bought skill goes on to
// InstallSkill even when it is fitted.
void UIGaragePanelView::AcceptCarPart(const std::string& carPartName) {
    const CarPart* part = CarPartsDatabase::GetCarPart(carPartName.empty() ? CurrentPartName() : carPartName);
    if (!part || !part->IsUnlocked() || !m_Turn.MayAct())
        return;
    // Or the truck would show something else than what the question is about.
    m_GarageCategories->StopCoasting();
    m_GarageParts->StopCoasting();
    if (!part->IsBought()) {
        if (!Loadout().CanPay(part->Price(), part->ScrapPrice()))
            return ShowNoMoneyPopup(part);
        AudioManager::Play(&GameAudioSettings::UIGarage_ShowBuyPopup);
        Confirm(*part, "GARAGE_BUY", &UIGaragePanelView::Buy);
    } else if (part->Category() == CarPartType::Skills) {
        InstallSkill(*part);
    } else if (!Loadout().ContainsPart(part)) {
        Confirm(*part, "GARAGE_BUY_AND_INSTALL", &UIGaragePanelView::InstallPart);
    }
}

// Choice 0 is the first button in the list and runs the action; any other answer does nothing. The
// part is captured by reference and used after this method has returned, so it must outlive the
// question: pass one from the database, not a local copy.
void UIGaragePanelView::Confirm(const CarPart& part, const char* labelId,
                                void (UIGaragePanelView::*action)(const CarPart&)) {
    constexpr float k_ImageScale = 1.2f;
    const Ref<Sprite> image = part.Category() == CarPartType::BodyColor ? nullptr : part.IconForUI();
    const auto onChosen = [this, &part, action](int choice) {
        if (choice == 0)
            (this->*action)(part);
    };
    PopupManager::ShowChoice(part.VisualName(), {{labelId, PopupButtonSlot::A}, {"GARAGE_BACK", PopupButtonSlot::B}},
                             {this, onChosen}, image, k_ImageScale);
}

void UIGaragePanelView::Buy(const CarPart& part) {
    // The part may have been bought since the question was put, and must not be paid for twice.
    if (part.IsBought())
        return;
    // CanPay was asked before the question, but the payment itself can still fail, and then
    // nothing is fitted.
    if (!Loadout().TryBuyCarPart(part))
        return ShowNoMoneyPopup(&part);
    AudioManager::Play(&GameAudioSettings::UIGarage_BuyPart);
    m_GarageParts->RebuildCurrentPanel();
    part.Category() == CarPartType::Skills ? InstallSkill(part) : InstallPart(part);
}

void UIGaragePanelView::InstallPart(const CarPart& part) {
    AudioManager::Play(part.Category() == CarPartType::BodyColor ? &GameAudioSettings::UIGarage_PaintCar
                                                                 : &GameAudioSettings::UIGarage_CarPartChanged);
    // A list that was still coasting may have put another part on the truck while the question was open.
    Garage().PreviewCarPart(part.Category(), part.Name());
    // Fits whichever part is being previewed, hence the preview just before. Parameters and labels
    // are refreshed afterwards, or they would still describe the old loadout.
    Garage().ApplyConfiguration();
    m_GarageParametersPanel->RefreshParameters();
    RefreshLabelButtons();
    m_GarageParts->RefreshCurrentPanel();
}

// A skill that isn't predefined, or has no SkillSetting, needs a slot, so the popup takes over
// from here. Predefined ones skip that question: Lights go to ApplyDefaultLights, and the rest are
// applied as a horn.
void UIGaragePanelView::InstallSkill(const CarPart& part) {
    const Ref<SkillSetting> skill = CarPart::SettingOf<SkillSetting>(&part);
    if (!skill || !skill->IsPredefinedSkill())
        m_SelectSkillSlotPopup->Show(part.Name());
    else if (skill->GrantedSkill == SkillType::Lights)
        Garage().ApplyDefaultLights(part.Name());
    else
        Garage().ApplyHorn(part.Name());
}

void UIGaragePanelView::ShowNoMoneyPopup(const CarPart* carPart) {
    AudioManager::Play(&GameAudioSettings::UIDeny);
    // Scrap is blamed only if the money would do. For a part at 500 money and 20 scrap, a player
    // with 800 and 5 gets the scrap message, and one with 300 and 5 the money message. Without a
    // part it is the money message too.
    const bool lacksOnlyScrap =
        carPart && Loadout().ScrapValue() < carPart->ScrapPrice() && Loadout().MoneyValue() >= carPart->Price();
    PopupManager::ShowConfirm(lacksOnlyScrap ? "UI_GARAGE_NOSCRAP" : "UI_GARAGE_NOMONEY");
}

} // namespace game
