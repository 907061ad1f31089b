#include "game/screens/garage/UIGaragePanelView.h"

#include "engine/canvas/Sprite.h"
#include "engine/canvas/Text.h"
#include "game/audio/AudioManager.h"
#include "game/foundation/GeneralMediator.h"
#include "game/input/InputController.h"
#include "game/localisation/LocalText.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/progression/content/ContentCollection.h"
#include "game/screens/garage/GarageManager.h"
#include "game/screens/garage/UIGarageParametersPanel.h"
#include "game/screens/garage/UIGarageSkillDescriptionPanel.h"
#include "game/screens/garage/lists/UIGarageCategories.h"
#include "game/screens/garage/lists/UIGarageParts.h"
#include "game/screens/garage/popups/UISelectSkillSlotPopup.h"
#include "game/truck/PlayerSetup.h"
#include "game/truck/parts/CarPartsDatabase.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/tutorials/TutorialManager.h"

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
    FIELD(m_UnavailableLabel);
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
    if (GarageManager::Instance())
        m_GarageParametersPanel->Clear(Loadout());
}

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
    bind(GeneralMediator::CarPartUnlocked, &UIGaragePanelView::BeginWith);
    bind(m_SelectSkillSlotPopup->SkillUninstalled, &UIGaragePanelView::OnSkillUninstalled);
}

const std::string& UIGaragePanelView::CurrentPartName() const {
    return m_GarageParts->CurrentPartName();
}

void UIGaragePanelView::OnCategoryChanged(CarPartType category) {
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

// What can't be had yet is not shown; nor may the truck go on wearing what was looked at before.
void UIGaragePanelView::OnParametersUpdateNeeded() {
    Garage().AdjustView(m_GarageCategories->CurrentCategory(), SkillType::None);
    m_GarageParametersPanel->RefreshParameters();
}

void UIGaragePanelView::OnSlotSelected() {
    RefreshSkillSlots(m_SelectSkillSlotPopup->IsClosing());
}

void UIGaragePanelView::RefreshSkillSlots(bool isChoiceOver) {
    m_GarageParts->RefreshPartsSkillSlotStatus();
    RefreshLabelButtons();
    if (isChoiceOver && Loadout().IsSkillApplied(CurrentPartName()))
        TutorialManager::UnlockTutorial("TUTORIAL_SKILL_FITTED");
}

// What a talk waits for, or where it waits.
static LocalText WhenItComes(const DialogConfig& talk) {
    for (const ConditionalPair& pair : talk.Conditions.Conditions)
        if (const Ref<MissionConfig> mission = pair.Enabler.Condition.As<MissionConfig>();
            mission && !pair.IsTrueInProgression(*ContentManager::ProgressionLogic()))
            return LocalText::Of("GARAGE_PART_COMES_AFTER", {mission->TranslationKey_MissionName});
    return LocalText::Of("GARAGE_PART_WAITS_AT",
                         {ContentManager::GetAddressKey(talk.POI.TargetSceneConfig, talk.POI.POI)});
}

static LocalText WhenItComes(const std::string& partName) {
    const auto isAmong = [&](const std::vector<std::string>& parts) { return std::ranges::count(parts, partName) > 0; };
    for (const Ref<MissionConfig>& mission : ContentManager::GetAllMissions())
        for (const MissionStep& step : mission->Steps)
            if (isAmong(step.CarPartsToUnlock))
                return LocalText::Of("GARAGE_PART_COMES_WITH", {mission->TranslationKey_MissionName});
    for (const Ref<DialogConfig>& talk : ContentManager::ActiveInstance()->Content()->Dialogs)
        if (isAmong(talk->CarPartsToUnlock))
            return WhenItComes(*talk);
    return LocalText::Of("GARAGE_PART_UNAVAILABLE");
}

void UIGaragePanelView::RefreshLabelButtons() {
    const CarPart* part = CarPartsDatabase::GetCarPart(CurrentPartName());
    if (!part)
        Log::Warning("Couldn't find car part!");
    const auto is = [part](CarPartStatus status) { return part && part->GetCarPartStatus() == status; };
    const bool isInstalled = Loadout().ContainsPart(part);
    m_UnavailableLabelButton->SetActive(is(CarPartStatus::Locked));
    if (is(CarPartStatus::Locked))
        WhenItComes(part->Name()).ShowIn(*m_UnavailableLabel);
    m_BuyLabelButton->SetActive(is(CarPartStatus::Available));
    m_EquipLabelButton->SetActive(is(CarPartStatus::Ready) && !isInstalled);
    m_InstalledLabelButton->SetActive(is(CarPartStatus::Ready) && isInstalled);
}

void UIGaragePanelView::RefreshSkillDescription() {
    if (!m_SkillDescriptionPanel)
        return;
    const bool showsSkills = m_GarageCategories->CurrentCategory() == CarPartType::Skills;
    m_GarageParametersPanel->GetObject().SetActive(!showsSkills);
    m_SkillDescriptionPanel->Refresh(showsSkills ? CarPartsDatabase::GetCarPart(CurrentPartName()) : nullptr);
}

void UIGaragePanelView::AcceptCarPart(const std::string& carPartName) {
    const CarPart* part = CarPartsDatabase::GetCarPart(carPartName.empty() ? CurrentPartName() : carPartName);
    if (!part || !part->IsUnlocked())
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

static std::string Amounts(int coins, int scrap) {
    const std::string inCoins = Format("<sprite=Icons/coin> {}", coins),
                      inScrap = Format("<sprite=Icons/scrap> {}", scrap);
    return scrap <= 0 ? inCoins : coins <= 0 ? inScrap : inCoins + "  " + inScrap;
}

// What the part costs, and below it what the wallet would still hold.
static std::string Offer(const CarPart& part, const PlayerSetup& loadout) {
    const int scrapLeft = part.ScrapPrice() > 0 ? loadout.ScrapValue() - part.ScrapPrice() : 0;
    return LocalText::Filled("GARAGE_OFFER", {part.VisualName(), Amounts(part.Price(), part.ScrapPrice())}) + "\n" +
           LocalText::Filled("GARAGE_LEFT_AFTER", {Amounts(loadout.MoneyValue() - part.Price(), scrapLeft)});
}

void UIGaragePanelView::Confirm(const CarPart& part, const char* labelId,
                                void (UIGaragePanelView::*action)(const CarPart&)) {
    constexpr float k_ImageScale = 1.2f;
    // A skill's interface icon is a white sign, for the driving display; its photo is what shows on a light ground.
    const Ref<Sprite> image = part.Category() == CarPartType::BodyColor ? nullptr
                              : part.Category() == CarPartType::Skills  ? part.Icon()
                                                                        : part.IconForUI();
    const auto onChosen = [this, &part, action](int choice) {
        if (choice == 0)
            (this->*action)(part);
    };
    PopupManager::ShowChoice(part.IsBought() ? part.VisualName() : Offer(part, Loadout()),
                             {{labelId, PopupButtonSlot::A}, {"GARAGE_BACK", PopupButtonSlot::B}}, {this, onChosen},
                             image, k_ImageScale);
}

void UIGaragePanelView::Buy(const CarPart& part) {
    if (part.IsBought())
        return;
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
    Garage().ApplyConfiguration();
    m_GarageParametersPanel->RefreshParameters();
    RefreshLabelButtons();
    m_GarageParts->RefreshCurrentPanel();
}

void UIGaragePanelView::InstallSkill(const CarPart& part) {
    const Ref<SkillSetting> skill = CarPart::SettingOf<SkillSetting>(&part);
    if (!skill || !skill->IsPredefinedSkill())
        InstallInPlace(part.Name());
    else if (skill->GrantedSkill == SkillType::Lights)
        Garage().ApplyDefaultLights(part.Name());
    else
        Garage().ApplyHorn(part.Name());
}

// The first of all takes the first place; only then is there something to choose.
void UIGaragePanelView::InstallInPlace(const std::string& skill) {
    const auto isTaken = [](SkillSlot slot) { return !Loadout().GetPartName(slot).empty(); };
    if (std::ranges::any_of(k_SkillSlots, isTaken))
        return m_SelectSkillSlotPopup->Show(skill);
    Garage().ApplyConfiguration(SkillSlot::Primary, skill);
    RefreshSkillSlots(true);
}

void UIGaragePanelView::ShowNoMoneyPopup(const CarPart* carPart) {
    AudioManager::Play(&GameAudioSettings::UIDeny);
    const bool lacksOnlyScrap =
        carPart && Loadout().ScrapValue() < carPart->ScrapPrice() && Loadout().MoneyValue() >= carPart->Price();
    PopupManager::ShowConfirm(lacksOnlyScrap ? "UI_GARAGE_NOSCRAP" : "UI_GARAGE_NOMONEY");
}

} // namespace game
