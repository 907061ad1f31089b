/*
 * Takes requests into a queue and lets OnLateFrame move one at a time through its stages:
 * TryShowNext picks it and builds it hidden, a later frame reveals it, further frames keep its
 * highlight fitted, and Hide removes it. m_Current describes the bubble in m_InstantiatedTutorial
 * and is emptied with it. Mute, frozen time and the gate's controls follow these stages through
 * SetInputMuted and SetGateArmed.
 */
#include "game/ui/tutorials/TutorialManager.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Rectangle.h"
#include "engine/canvas/layout/Layout.h"
#include "game/foundation/CurrentRun.h"
#include "game/foundation/saving/SaveSlot.h"
#include "game/foundation/settings/ControlProfile.h"
#include "game/foundation/settings/GameSetup.h"
#include "game/input/InputController.h"
#include "game/localisation/TranslationManager.h"
#include "game/performance/GpuBenchmark.h"
#include "game/performance/warmup/ShaderWarmupController.h"
#include "game/ui/tutorials/TutorialController.h"
#include "game/ui/tutorials/TutorialDismissInput.h"
#include "game/ui/tutorials/TutorialGateWatch.h"

namespace game {

DESCRIBE(TutorialManager) {
    BASE(Component);
    FIELD(m_CentreTemplate);
    FIELD(m_TopTemplate);
    FIELD(m_BottomTemplate);
    FIELD(m_BubbleRoot);
    FIELD(m_PassthroughMask);
    FIELD(m_TargetCircle);
    FIELD(m_ClickCatcher);
    OPERATION(CurrentTextId);
    OPERATION(IsGateActive);
    OPERATION(UnlockTutorial);
    OPERATION(WasTutorialShown);
    OPERATION(MarkTutorialShown);
    OPERATION(ShowSampleTutorial);
}

namespace {

bool IsGameLoading() {
    return InputController::IsFadeInProgress || Core::ShaderWarmupController::IsWarmingUp() ||
           Core::GpuBenchmark::IsPending();
}

// A text may have a variant for fingers, another for those that drive with one stick, and one for keys and mouse.
std::string DeviceTextId(const std::string& textId) {
    using enum InputController::InputDeviceType;
    // With touch and one stick, TUT_04_PACKED is looked up as TUT_04_PACKED_STICK, then as
    // TUT_04_PACKED_TOUCH, and stays as it is if neither is translated. A device that is neither
    // touch, keyboard nor mouse gets the plain id.
    const auto device = InputController::LastDetectedDevice();
    const Core::GameSetupData* setup = Core::GameSetup::Setup();
    const bool hasOneStick = setup && setup->ControlProfile == int(Core::ControlProfile::CombinedStick);
    std::vector<std::string_view> suffixes;
    if (InputController::UseTouchHints() && hasOneStick)
        suffixes = {"_STICK", "_TOUCH"};
    else if (InputController::UseTouchHints())
        suffixes = {"_TOUCH"};
    else if (device == Keyboard || device == Mouse)
        suffixes = {"_PC"};
    for (const std::string_view suffix : suffixes)
        if (std::string variant = Format("{}{}", textId, suffix);
            TranslationManager::TranslationExistsIncludingEditor(variant))
            return variant;
    return textId;
}

} // namespace

// Defined here, where TutorialDismissInput is complete, because the header only declares it and a
// unique_ptr needs the full type to delete it.
TutorialManager::TutorialManager() = default;
TutorialManager::~TutorialManager() = default;

void TutorialManager::OnCreate() {
    s_ActiveInstance = this;
    m_Dismiss = std::make_unique<TutorialDismissInput>();
    InputController::DetectedDeviceChanged.Subscribe(this, [this](InputController::InputDeviceType) {
        if (m_InstantiatedTutorial)
            m_InstantiatedTutorial->SetData(DeviceTextId(m_Current.TextId));
    });
}

void TutorialManager::OnDestroy() {
    // Comes before the reset, because SetGateArmed uses m_Dismiss.
    SetGateArmed(false);
    m_Dismiss.reset();
}

std::string TutorialManager::CurrentTextId() {
    return s_ActiveInstance && s_ActiveInstance->IsRevealed() ? s_ActiveInstance->m_Current.TextId : "";
}

void TutorialManager::ShowTutorial(const std::string& textId, Ref<TutorialController> customTemplate,
                                   Ref<Rectangle> highlightedPart, TutorialGate gate) {
    if (textId.empty())
        return Log::Error("Trying to show tutorial without any text!");
    // A recording doesn't hold the press that dismisses a bubble.
    if (CurrentRun::IsRecorded || CurrentRun::IsReplayed)
        return;
    if (!SaveSlot::IsExplore() && !WasTutorialShown(textId) && textId != m_Current.TextId &&
        std::ranges::count(m_Queue, textId, &Request::TextId) == 0)
        m_Queue.push_back({textId, customTemplate, highlightedPart, gate});
}

void TutorialManager::CancelTutorial(const std::string& textId) {
    std::erase_if(m_Queue, [&](const Request& request) { return request.TextId == textId; });
    if (m_InstantiatedTutorial && textId == m_Current.TextId)
        Hide();
}

// The order of the tests matters: fulfilling a gate can also take the input away from its context,
// so IsSatisfied is asked before IsContextLost, or a finished bubble would go back into the queue.
void TutorialManager::OnLateFrame() {
    if (!m_InstantiatedTutorial) {
        if (!TryShowNext())
            ReleaseIdleState();
    } else if (m_Dismiss->IsRequested()) {
        Hide();
    } else if (TutorialGateWatch::IsSatisfied(m_Current.Gate)) {
        MarkTutorialShown(m_Current.TextId);
        Hide();
    } else if (TutorialGateWatch::IsContextLost(m_Current.Gate)) {
        // Copied before Hide empties m_Current. As the queue then holds something, Hide leaves the
        // mute on, and the next frame lifts it if TryShowNext finds nothing to show.
        m_Queue.push_back(m_Current); // it would keep that screen deaf, so it waits for its next chance
        Hide();
    } else if (!IsRevealed()) {
        Reveal(); // a frame late, when what it points at has found its place
    } else {
        m_Dismiss->TellSeen();
        MakeWay();
        FitHighlight();
    }
}

bool TutorialManager::TryShowNext() {
    if (m_Queue.empty() || IsGameLoading())
        return false;
    // Ungated requests come first, then the lower text id: an ungated TUT_04 beats a gated TUT_01.
    // A gated winner thus means that no ungated one is left.
    const auto next = std::ranges::min_element(m_Queue, {}, [](const Request& request) {
        return std::pair(request.Gate != TutorialGate::None, std::string_view(request.TextId));
    });
    const bool isGated = next->Gate != TutorialGate::None;
    if (isGated && !TutorialGateWatch::IsContextActive(next->Gate))
        return false;
    Request request = std::move(*next);
    m_Queue.erase(next);
    const bool isDoneAlready = TutorialGateWatch::IsSatisfied(request.Gate);
    // An ungated bubble counts as shown from here on, a gated one only once its task is done, so
    // an interrupted gate can return. A task done beforehand uses up the request without a bubble.
    if (!isGated || isDoneAlready)
        MarkTutorialShown(request.TextId);
    const Ref<TutorialController> bubble = request.CustomTemplate ? request.CustomTemplate : m_CentreTemplate;
    if (isDoneAlready || !bubble)
        return false;

    m_Current = std::move(request);
    if (!m_Current.HighlightedPart)
        m_Current.HighlightedPart = TutorialGateWatch::DefaultHighlight(m_Current.Gate);
    Display(*bubble);
    m_Dismiss->Expect(m_Current.TextId);
    FitHighlight();
    SetInputMuted(true);
    // Comes after the mute because it reads it: an ungated bubble keeps the dismissing controls, a
    // gated one has them swapped for those that lead on.
    SetGateArmed(isGated);
    return true;
}

void TutorialManager::Display(const TutorialController& bubbleTemplate) {
    if (m_InstantiatedTutorial)
        m_InstantiatedTutorial->GetObject().Destroy();
    m_InstantiatedTutorial = bubbleTemplate.GetObject().Copy(m_BubbleRoot)->Get<TutorialController>();
    m_InstantiatedTutorial->SetData(DeviceTextId(m_Current.TextId));
    m_InstantiatedTutorial->GetObject().SetActive(false);
    m_BubbleRoot->SetActive(true);
}

bool TutorialManager::IsRevealed() const {
    return m_InstantiatedTutorial && m_InstantiatedTutorial->GetObject().IsActiveSelf();
}

void TutorialManager::Reveal() {
    m_InstantiatedTutorial->GetObject().SetActive(true);
    // The overlap test in MakeWay needs the bubble's laid-out size.
    Layout::Rebuild(m_InstantiatedTutorial->GetObject());
    m_HasMadeWay = bool(m_Current.CustomTemplate);
    MakeWay();
    FitHighlight();
}

// The part may still grow into its place.
void TutorialManager::MakeWay() {
    if (m_HasMadeWay || !m_Current.HighlightedPart)
        return;
    const Rect part = m_Current.HighlightedPart->CanvasRect();
    // With the canvas centre at y 540, a part centred at 200 is low and calls for the top
    // template; one at exactly 540 does so too.
    const bool isLow = part.At(Vec2(0.5f)).y <= Canvas::Area().At(Vec2(0.5f)).y;
    const Ref<TutorialController> clear = isLow ? m_TopTemplate : m_BottomTemplate;
    if (clear && part.Overlaps(m_InstantiatedTutorial->ContentRect()->CanvasRect())) {
        // One swap for each bubble, so it can't jump to and fro while the part moves.
        m_HasMadeWay = true;
        Display(*clear);
        // Display leaves the copy inactive; left so, the next frame would call Reveal, which
        // clears m_HasMadeWay again.
        m_InstantiatedTutorial->GetObject().SetActive(true);
    }
}

void TutorialManager::FitHighlight() {
    const bool isShown = m_Current.HighlightedPart && IsRevealed();
    if (m_TargetCircle)
        m_TargetCircle->GetObject().SetActive(isShown);
    if (!m_PassthroughMask)
        return;
    // Without a highlight the hole is put away.
    const Rect part = isShown ? m_Current.HighlightedPart->CanvasRect() : Rect{Vec2(-200), Vec2(-200)};
    m_PassthroughMask->anchorMin = m_PassthroughMask->anchorMax = m_PassthroughMask->pivot = Vec2(0.5f);
    m_PassthroughMask->sizeDelta = part.Size();
    m_PassthroughMask->SetCanvasPosition(part.At(Vec2(0.5f)));
}

// Needs a bubble to be there, which the callers check. The gate is disarmed before m_Current is
// emptied, since its Gate names the controls to turn off. With more requests queued, mute and
// frozen time stay on, so the game doesn't run on between two bubbles.
void TutorialManager::Hide() {
    std::exchange(m_InstantiatedTutorial, nullptr)->GetObject().Destroy();
    SetGateArmed(false);
    m_Current = {};
    if (m_Queue.empty())
        ReleaseIdleState();
}

void TutorialManager::ReleaseIdleState() {
    m_BubbleRoot->SetActive(false);
    SetInputMuted(false);
}

void TutorialManager::SetInputMuted(bool isMuted) {
    if (m_Mute.IsOn() == isMuted)
        return;
    m_Dismiss->SetEnabled(isMuted);
    m_Mute.Set(isMuted);
    m_FrozenTime.Set(isMuted);
}

// A bubble has one way out for the player: the gate's own controls while armed, otherwise the
// dismissing ones, and those only under the mute.
void TutorialManager::SetGateArmed(bool isArmed) {
    TutorialGateWatch::SetLeadingControlsEnabled(m_Current.Gate, isArmed);
    m_Dismiss->SetEnabled(m_Mute.IsOn() && !isArmed);
    if (m_ClickCatcher)
        m_ClickCatcher->isPointerTarget = !isArmed;
}

} // namespace game
