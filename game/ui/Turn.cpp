/*
 * Keeps the turns that are taken in s_Taken, the latest at the back, and in s_Waiting the openings
 * that must wait until no window is up. Open takes the turn, blurs and switches the canvas; Close
 * clears the blur, gives the turn back and lets the next opening come. Both run inside an input
 * transition, during which MayAsk and MayAct say no. The times of presses decide when a window can
 * have been read.
 */
#include "game/ui/Turn.h"

#include "engine/animation/Tween.h"
#include "engine/core/StartupHook.h"
#include "engine/input/Input.h"
#include "game/input/InputController.h"
#include "game/ui/UIManager.h"
#include "game/ui/popups/PopupManager.h"

namespace game {

using Core::TimeFreeze;

namespace {

// Whoever hurries a talk taps on after it, also at the wheel, where a tap can reach the next job's prompt. An offer or
// a summary then waits for a pause, but not for long, or a steady tapper could never close it.
constexpr float k_AfterTalkSeconds = 1.5f, k_PauseSeconds = 1, k_MostSeconds = 3;
PerRun<float> s_AfterTalkUntil = 0;            // game time, so none passes under what follows the talk
PerRun<float> s_PressTime = 0, s_PauseEnd = 0; // unscaled: the latest press, and the latest that ended a pause

void NotePress() {
    const float now = Clock::UnscaledTime();
    // Presses at 5.0, 5.4 and 6.5 seconds: the second comes too soon, but the third follows 1.1
    // seconds after it and ends a pause.
    if (now >= std::exchange<float>(s_PressTime, now) + k_PauseSeconds)
        s_PauseEnd = now;
}

STARTUP_HOOK(Registration, [] { Input::AnyButtonPressed.Subscribe(&NotePress); });

void EndTransitionWith(Ref<Tween> tween) {
    // Without a tween there is nothing to wait for, and a transition left open would keep MayAsk
    // false.
    if (tween)
        tween->OnKill(InputController::EndInputTransition);
    else
        InputController::EndInputTransition();
}

} // namespace

// The three checks build on each other: MayAsk looks at the scene and the transition, MayPause
// adds that no turn is taken and no answer due, and this one that time runs.
bool Turn::IsRoadFree() {
    return MayPause() && !TimeFreeze::IsFrozen();
}

bool Turn::MayPause() {
    return s_Taken.empty() && MayAsk() && !PopupManager::IsAnswerDue();
}

bool Turn::MayAsk() {
    return !IsLeavingScene && !InputController::IsInputTransitionInProgress();
}

// True means that the opening is now queued and the caller must not open anything itself; on false
// it is left to the caller.
bool Turn::MustWait(Delegate<void()> opening) {
    if (IsNoWindowUp())
        return false;
    s_Waiting.push_back(std::move(opening));
    return true;
}

void Turn::LetNextCome() {
    // Checked again after each opening, since one that puts up a window makes the rest wait on.
    while (!s_Waiting.empty() && !IsLeavingScene && IsNoWindowUp()) {
        const Delegate<void()> opening = std::move(s_Waiting.front());
        // Off the queue before it is called, as the opening may itself change the queue.
        s_Waiting.erase(s_Waiting.begin());
        if (opening) // its screen may have gone with its scene
            opening();
    }
}

bool Turn::IsNoWindowUp() {
    // Relies on the order of Kind: those up to Question are windows.
    const auto isWindow = [](const Turn* turn) { return turn->m_Kind <= Kind::Question; };
    return !IsBeginningScene && std::ranges::none_of(s_Taken, isWindow) && !PopupManager::IsAnswerDue();
}

bool Turn::IsRunEnding() {
    return IsLeavingScene || std::ranges::count(s_Taken, Kind::Kill, &Turn::m_Kind) > 0;
}

InputType Turn::Now() {
    if (!MayAsk() || InputController::IsFadeInProgress)
        return InputType::None;
    const InputType live = InputController::ActiveInput();
    // Gameplay input counts only while nothing holds the road; other kinds pass as they are.
    return live == InputType::Gameplay && !MayPause() ? InputType::None : live;
}

void Turn::Open(UIViewType view, Delegate<void()> onOpen) {
    Take();
    m_IsChanging = true;
    InputController::BeginInputTransition();
    // Input::IsArriving is read now, as it may have changed by the time the blur is done.
    const auto arrive = [=, this, isCalledUp = Input::IsArriving] {
        m_IsChanging = false;
        if (!isCalledUp)
            MustBeRead();
        UIManager::SwitchCanvas(view, true);
        m_Controls.Take(UIManager::GetInputType(view));
        if (onOpen)
            onOpen();
    };
    Ref<Tween> blur;
    UIManager::AnimateToBlur(blur, {this, arrive});
    EndTransitionWith(blur);
}

void Turn::Close(Delegate<void()> onClosed, float afterSeconds) {
    m_IsChanging = true;
    InputController::BeginInputTransition();
    const auto clear = [=, this] {
        const auto leave = [=, this] {
            ReturnToTheRoad();
            if (onClosed)
                onClosed();
            // Last, so that a window opened by onClosed goes ahead of those waiting.
            LetNextCome();
        };
        Ref<Tween> fade;
        UIManager::AnimateAwayFromBlur(fade, {this, leave});
        EndTransitionWith(fade);
    };
    // Waits in unscaled time, as the turn may have frozen the game's. Without a UIManager to carry
    // the tween, the delay is dropped.
    if (const Ref<UIManager> root = UIManager::Instance(); root && afterSeconds > 0)
        Tween::Start(*root, TweenClock::Unscaled).Wait(afterSeconds).Call(clear);
    else
        clear();
}

void Turn::ReturnToTheRoad() {
    m_IsChanging = false;
    UIManager::SwitchCanvas(UIViewType::Gameplay, true);
    GiveBack();
}

bool Turn::MayAct() const {
    // m_IsTaken has to be tested first: it ensures that s_Taken has a back.
    return m_IsTaken && s_Taken.back() == this && CanHaveBeenRead() && MayAsk() && !PopupManager::IsAnswerDue();
}

bool Turn::CanHaveBeenRead() const {
    return Clock::UnscaledTime() >= m_HeardFrom || s_PauseEnd >= m_ReadFrom;
}

void Turn::MustBeDecided(float standsAfter) {
    // Sets both times, so it must come before the later limit. For a window opened at 10 just
    // after a talk, m_HeardFrom becomes 13, but a press that ends a pause from m_ReadFrom on lets
    // it act sooner.
    MustBeRead(standsAfter);
    if (Clock::GameTime() < s_AfterTalkUntil)
        m_HeardFrom = Clock::UnscaledTime() + standsAfter + k_MostSeconds;
}

void Turn::MustBeRead(float standsAfter) {
    m_ReadFrom = m_HeardFrom = Clock::UnscaledTime() + standsAfter + k_ReactionSeconds;
}

void Turn::Take() {
    // Taking twice does nothing, so a turn stands in s_Taken at most once.
    if (std::exchange(m_IsTaken, true))
        return;
    s_Taken.push_back(this);
    // Clears what an earlier taking left; with zero the turn counts as read until a later time is
    // set.
    m_ReadFrom = m_HeardFrom = 0;
    // Also relies on the order of Kind: those up to Chain freeze time.
    m_FrozenTime.Set(m_Kind <= Kind::Chain);
    if (m_Kind == Kind::Chain)
        UIManager::BeginBlurHold();
    if (m_Kind == Kind::Question) {
        if (!Input::IsArriving)
            MustBeRead();
        m_Controls.Take(InputType::Popup);
    }
    if (m_Kind == Kind::Journey)
        m_Controls.Take(InputType::None);
    if (m_Kind == Kind::Film)
        m_Controls.Take(InputType::Dialogue);
}

void Turn::GiveBack() {
    if (!m_IsTaken)
        return;
    Forget();
    if (m_Kind == Kind::Talk)
        s_AfterTalkUntil = Clock::GameTime() + k_AfterTalkSeconds;
    m_FrozenTime.Set(false);
    if (m_Kind == Kind::Chain)
        UIManager::EndBlurHold();
    m_Controls.GiveBack();
}

// Only takes the turn off the list. Time, blur and controls are released by GiveBack.
void Turn::Forget() {
    if (std::exchange(m_IsTaken, false))
        std::erase(s_Taken, this);
}

} // namespace game
