/*
 * Runs a scene's interface from one root component, reached through static calls that find the
 * root or do without it. OnCreate publishes the root and registers two startup steps, of which
 * Initialization collects the layers and panels and sets them up. The panels must be collected
 * before ShowStartView runs, since it looks the start panel up among them. From then on
 * SwitchCanvas changes the panel, the input context and the prompts in the world together. Fades
 * and blurs go to their controllers, and where one is missing the callback runs at once, so a
 * caller that waits for it still goes on.
 */
#include "game/ui/UIManager.h"

#include "engine/console/Console.h"
#include "engine/platform/Folders.h"
#include "engine/render/camera/Camera.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "game/foundation/startup/GameInitializer.h"
#include "game/input/InputController.h"
#include "game/performance/GpuBenchmark.h"
#include "game/screens/dialogue/DialogueCamera.h"
#include "game/screens/map/MapFactory.h"
#include "game/truck/PlayerCar.h"
#include "game/ui/Turn.h"
#include "game/ui/layers/LetterboxFrame.h"
#include "game/ui/layers/UIBlurController.h"
#include "game/ui/layers/UIFadeController.h"
#include "game/ui/popups/OverlayPopup.h"

namespace game {

// For content and the console, which have no callback to give.
static void FadeOutByDefault() {
    UIManager::FadeOut(nullptr);
}

DESCRIBE(UIManager) {
    BASE(Component);
    FIELD(m_StartView);
    FIELD(m_UICamera);
    FIELD(m_AlternativeUI);
    FIELD(m_MapFactory);
    FIELD(m_UIGameplayInteractionsPopup);
    FIELD(m_UIDroppedPackagePopup);
    OPERATION(SwitchCanvas);
    OPERATION(TurnOffCurrentCanvas);
    OPERATION(ShowAlternativeUI);
    OPERATION(IsFadeOpaque);
    OPERATION(IsAnyPopupReadyForInteraction);
    OPERATION_AS("FadeOut", &FadeOutByDefault);
}

namespace {

// Also the order in which the panels are set up and switched.
constexpr UIViewType k_PanelOrder[] = {UIViewType::Gameplay, UIViewType::PackingView, UIViewType::DialogueMenu,
                                       UIViewType::Journal,  UIViewType::MainMenu,    UIViewType::GarageView};

// An empty delegate is allowed: FadeOutByDefault passes nullptr, which arrives here if there is no
// fade layer.
void CallIfAny(const Delegate<void()>& callback) {
    if (callback)
        callback();
}

// Measures at the size of the letterboxed view, not of the whole screen.
Routine BenchmarkGameView(const Path& dumpPath) {
    const Vec2i size = LetterboxFrame::GetViewPixelSize();
    return Core::GpuBenchmark::Run(size.x, size.y, dumpPath);
}

} // namespace

CONSOLE_COMMAND("GpuBenchmark.Reset", "",
                "Removes the stored GPU benchmark result so the test runs again on the next title screen") {
    UIManager::DebugResetGpuBenchmark();
}

CONSOLE_COMMAND("GpuBenchmark.Run", "",
                "Runs the GPU benchmark now, logs the result and saves the rendered target as GpuBenchmark.png in the "
                "persistent data folder") {
    UIManager::DebugRunGpuBenchmark();
}

// The newest root takes the static slot, even if an older one still holds it. OnDestroy allows for
// this.
void UIManager::OnCreate() {
    s_Instance = this;
    // On a pad, the button of the primary skill is also the one that answers a prompt.
    PlayerCar::PrimarySkillSuppressor = [] {
        // Captures nothing and asks through Instance(), so it stays usable after this root is gone
        // and answers false while there is none.
        return InputController::LastDetectedDevice() == InputController::InputDeviceType::Gamepad &&
               IsAnyPopupConsumingInteraction();
    };
    Core::GameInitializer::Register(Core::InitLayer::UI, {this, &UIManager::Initialization});
    // A question that came before the first panel would lose its controls to it.
    Core::GameInitializer::Register(Core::InitLayer::LateUI, [] {
        SetFirstPanelComing(true);
        Turn::IsBeginningScene = true;
    });
}

// The lookup has to come first, as the later steps use the members that it fills. The panels come
// last, and the base Init hides each of them until ShowStartView.
void UIManager::Initialization() {
    FindLayersAndViews();
    if (m_UIFadeController)
        m_UIFadeController->Init();
    // Without the inactive ones, a popup that starts switched off would be missed here and stay
    // off.
    for (const Ref<OverlayPopup>& popup : GetObject().FindAllInChildren<OverlayPopup>(Search::IncludeInactive))
        popup->GetObject().SetActive(true);
    if (const auto portraits = DialogueCamera())
        portraits->Init();
    for (const auto& [type, view] : m_Views)
        view->Init();
}

void UIManager::FindLayersAndViews() {
    m_BlurController = GetObject().FindInChildren<UIBlurController>(Search::IncludeInactive);
    if (!m_BlurController)
        Log::Warning("UIManager is missing the UIBlurController");
    m_UIFadeController = GetObject().FindInChildren<UIFadeController>(Search::IncludeInactive);
    if (!m_UIFadeController)
        Log::Warning("UIManager is missing the UIFadeController");

    const auto panels = GetObject().FindAllInChildren<UIPanelViewBase>(Search::IncludeInactive);
    // Walks the fixed order, not that of the hierarchy. If two panels have the same type, the
    // first one found counts. A type without a panel gets no entry, and FindView answers none for
    // it.
    for (const UIViewType type : k_PanelOrder)
        if (const auto panel = std::ranges::find(panels, type, &UIPanelViewBase::ViewType); panel != panels.end())
            m_Views.emplace_back(type, *panel);
}

void UIManager::OnFirstFrame() {
    StartRoutine(ShowStartView());
}

// While BeforeFirstShow runs, both marks set at startup stay up. They are cleared only when the
// panel and its input context are in place. Without a start panel the wait is skipped but the rest
// still runs, so the scene doesn't stay marked.
Routine UIManager::ShowStartView() {
    co_await EndOfFrame{};
    if (const Ref<UIPanelViewBase> first = FindView(m_StartView))
        co_await first->BeforeFirstShow();
    // Skips the input change, because the next line sets the context itself, after the prompts
    // have heard of the switch.
    SwitchCanvas(m_StartView, true);
    InputController::SetCurrentInput(GetInputType(m_StartView));
    Turn::IsBeginningScene = false;
    SetFirstPanelComing(false);
}

// Uses the slot as it is and searches for no root, so without one nothing is marked.
void UIManager::SetFirstPanelComing(bool isComing) {
    if (s_Instance)
        s_Instance->m_FirstPanelComes.Set(isComing);
}

void UIManager::OnDestroy() {
    // A panel may be gone before its root, hence the check.
    for (const auto& [type, view] : m_Views)
        if (view)
            view->Clear();
    // A newer root may have taken the slot meanwhile and must keep it.
    if (s_Instance == this)
        s_Instance = nullptr;
    // This mark is static and would stay set if the root went while ShowStartView was still
    // waiting.
    Turn::IsBeginningScene = false;
}

// Searches the world while no root is known, such as before OnCreate or after OnDestroy, and keeps
// what it finds.
Ref<UIManager> UIManager::Instance() {
    if (!s_Instance)
        s_Instance = World::FindFirst<UIManager>();
    return s_Instance;
}

Ref<Camera> UIManager::UICamera() {
    return Instance() ? s_Instance->m_UICamera : nullptr;
}

Ref<DialogueCamera> UIManager::DialogueCamera() {
    if (!Instance())
        return nullptr;
    // Bound by reference, so whatever the steps below find or make is stored in the root and
    // reused by the next call.
    Ref<game::DialogueCamera>& portraits = s_Instance->m_DialogueCamera;
    if (!portraits)
        portraits = World::FindFirst<game::DialogueCamera>(Search::IncludeInactive);
    // The template is looked up only if the scene has no such camera, not even an inactive one.
    if (const Ref<Object> model = portraits ? nullptr : Template::Find("P_DialogueCamera"))
        portraits = model->Copy(&s_Instance->GetObject())->Get<game::DialogueCamera>();
    if (!portraits)
        Log::Error("Could not find DialogueCamera! Failed to load from \"Resources/P_DialogueCamera\"!");
    return portraits;
}

Ref<MapFactory> UIManager::MapFactory() {
    return Instance() ? s_Instance->m_MapFactory : nullptr;
}

Ref<UIGameplayInteractionsBase> UIManager::UIGameplayInteractionsPopup() {
    return Instance() ? s_Instance->m_UIGameplayInteractionsPopup : nullptr;
}

Ref<UIGameplayInteractionsBase> UIManager::UIDroppedPackagePopup() {
    return Instance() ? s_Instance->m_UIDroppedPackagePopup : nullptr;
}

// No panel is kept under the type None, so TurnOffCurrentCanvas hides them all, sets
// InputType::None and tells the prompts that the gameplay view is not up.
void UIManager::SwitchCanvas(UIViewType viewType, bool skipInputChange, bool backToPreviousInput) {
    const Ref<UIManager> root = Instance();
    if (!root)
        return;
    // The new panel may appear before the old one goes: from Journal to Gameplay, Gameplay is
    // shown first and Journal hidden after it. An IsVisibleChanged must not count on the reverse.
    for (const auto& [type, view] : root->m_Views)
        if (view)
            view->SetVisible(type == viewType);
    if (!skipInputChange)
        InputController::SetCurrentInput(GetInputType(viewType));
    root->m_Popups.OnViewSwitched(viewType == UIViewType::Gameplay);
    // Has to come after the change of input above, which would otherwise override it.
    if (backToPreviousInput)
        InputController::BackToPreviousInput(false);
}

// The other panels, the input context and the prompts stay as they are, so two panels can be
// visible at once.
void UIManager::SetSelectedCanvas(UIViewType viewType, bool isActive) {
    if (const Ref<UIPanelViewBase> view = FindView(viewType))
        view->SetVisible(isActive);
}

Ref<UIPanelViewBase> UIManager::FindView(UIViewType viewType) {
    if (Instance())
        for (const auto& [type, view] : s_Instance->m_Views)
            if (type == viewType)
                return view;
    return nullptr;
}

InputType UIManager::GetInputType(UIViewType viewType) {
    switch (viewType) {
    case UIViewType::MainMenu:
    case UIViewType::Journal:
        return InputType::Menu;
    case UIViewType::Gameplay:
        return InputType::Gameplay;
    case UIViewType::PackingView:
        return InputType::Packing;
    case UIViewType::DialogueMenu:
        return InputType::Dialogue;
    case UIViewType::GarageView:
        return InputType::Garage;
    default:
        return InputType::None;
    }
}

void UIManager::ShowAlternativeUI(bool shouldEnable) {
    if (m_AlternativeUI)
        m_AlternativeUI->SetActive(shouldEnable);
}

// The names run opposite ways: when the scene fades out, the black cover fades in, so true leads
// to the controller's FadeIn.
void UIManager::TweenFade(bool targetFadeActive, Delegate<void()> onFinished, float overrideTransitionTime) {
    // The default of -1 is replaced by SceneTransitionTime, so FadeOut(done) takes 1 second, while
    // a KillscreenTransitionTime of 0.5 passes unchanged.
    const float time = Near(overrideTransitionTime, k_DefaultTime) ? SceneTransitionTime : overrideTransitionTime;
    const Ref<UIFadeController> fade = Instance() ? s_Instance->m_UIFadeController : nullptr;
    if (!fade)
        CallIfAny(onFinished); // or nobody could leave this scene
    else if (targetFadeActive)
        fade->FadeIn(time, std::move(onFinished));
    else
        fade->FadeOut(time, 0, std::move(onFinished));
}

void UIManager::FadeOut(Delegate<void()> onFinished, float overrideTransitionTime) {
    TweenFade(true, std::move(onFinished), overrideTransitionTime);
}

bool UIManager::IsFadeOpaque() {
    return Instance() && s_Instance->m_UIFadeController && s_Instance->m_UIFadeController->IsOpaque();
}

Ref<UIBlurController> UIManager::Blur() {
    return Instance() ? s_Instance->m_BlurController : nullptr;
}

// Without a blur layer `sequence` stays untouched and the callback runs before this returns, so
// the caller has to be ready for it by then.
void UIManager::AnimateToBlur(Ref<Tween>& sequence, Delegate<void()> onFinished) {
    if (Blur())
        Blur()->AnimateToBlur(sequence, std::move(onFinished));
    else
        CallIfAny(onFinished);
}

void UIManager::AnimateAwayFromBlur(Ref<Tween>& sequence, Delegate<void()> onFinished) {
    if (Blur())
        Blur()->AnimateAwayFromBlur(sequence, std::move(onFinished));
    else
        CallIfAny(onFinished);
}

void UIManager::HideBlurImage() {
    if (Blur())
        Blur()->HideBlurImage();
}

void UIManager::BeginBlurHold() {
    if (Blur())
        Blur()->BeginHold();
}

void UIManager::EndBlurHold() {
    if (Blur())
        Blur()->EndHold();
}

bool UIManager::IsBlurHeld() {
    return Blur() && Blur()->IsHeld();
}

// While there is no root, the popup is not kept for a later one.
void UIManager::RegisterGameplayPopup(Ref<UIGameplayInteractionsBase> popup) {
    if (Instance())
        s_Instance->m_Popups.Register(popup);
}

void UIManager::UnregisterGameplayPopup(Ref<UIGameplayInteractionsBase> popup) {
    if (Instance())
        s_Instance->m_Popups.Unregister(popup);
}

void UIManager::HideGameplayPopups() {
    if (Instance())
        s_Instance->m_Popups.Hide();
}

bool UIManager::IsAnyPopupReadyForInteraction() {
    return Instance() && s_Instance->m_Popups.IsAnyReady();
}

bool UIManager::IsAnyPopupConsumingInteraction() {
    return Instance() && s_Instance->m_Popups.IsAnyConsuming();
}

// Without a truck, the prompts are judged from the world's origin.
Ref<UIGameplayInteractionsBase> UIManager::FocusedPopup() {
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    return Instance() ? s_Instance->m_Popups.Focused(truck ? truck->GetObject().Position() : Vec3(0)) : nullptr;
}

void UIManager::TriggerGameplayPopupInteraction() {
    if (const Ref<UIGameplayInteractionsBase> popup = FocusedPopup())
        popup->InteractionInput();
}

void UIManager::DebugResetGpuBenchmark() {
    Core::GpuBenchmark::ResetResult();
}

void UIManager::DebugRunGpuBenchmark() {
    if (Instance())
        s_Instance->StartRoutine(BenchmarkGameView(Folders::SavedData() / "GpuBenchmark.png"));
}

} // namespace game
