/*
 * Shows the countdown of DemoAndDebug as minutes and seconds, fades it in at certain times, and
 * puts up the timeout panel at the end. The object stays inactive until the timer is turned on or
 * runs out. The way back to the title needs a turn: TryAsk takes it and listens for Accept, and
 * BackToMainMenu gives it back.
 */
#include "game/screens/showcase/UITimerPopup.h"

#include "engine/animation/Tween.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "game/input/InputController.h"
#include "game/screens/showcase/DemoAndDebug.h"
#include "game/session/QuorinSceneManager.h"
#include "game/truck/PlayerCar.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

DESCRIBE(UITimerPopup) {
    BASE(OverlayPopup);
    FIELD(m_TimeoutPanel);
    FIELD(m_TimerText);
    FIELD(m_TimerBackground);
    FIELD(m_WarmUpShowDuration);
    FIELD(m_ShowDuration);
    STATE(IsVisible);
    OPERATION(BackToMainMenu);
}

// The subscriptions end with the component.
void UITimerPopup::OnCreate() {
    if (const Ref<DemoAndDebug> demo = DemoAndDebug::ActiveInstance()) {
        demo->OnDemoTimerTurnedOn.Subscribe(this, [this] { GetObject().SetActive(true); });
        // The timeout panel must outlast the timer being turned off, so the object stays active
        // while the panel is up.
        demo->OnDemoTimerTurnedOff.Subscribe(this, [this] { GetObject().SetActive(m_TimeoutPanel->IsActiveSelf()); });
        demo->OnDemoTimedOut.Subscribe(this, &UITimerPopup::DemoTimedOut);
    }
    m_TimeoutPanel->SetActive(false);
    GetObject().SetActive(false);
}

void UITimerPopup::OnFrame() {
    // The clamp turns the -1 of a finished countdown into 0:00. A value of 125.9 is shown as 2:05.
    const int total = int(Clamp(DemoAndDebug::TimeLeft(), 0, 1e9f)), seconds = total % 60;
    // The text is written only when the whole second changes.
    if (std::exchange(m_ShownSeconds, total) != total)
        m_TimerText->text = Format("{0}:{1:00}", total / 60, seconds);
    // The turn may not have been free when the time ran out, so this tries again until it is
    // taken.
    if (m_TimeoutPanel->IsActiveSelf())
        TryAsk();
    if (DemoAndDebug::ActiveInstance()->SkipTimeLimitInScene)
        return;
    m_WarmUpTimer += Clock::FrameTime();
    // Visible at first, in the last ten seconds and around each full minute, for example from 2:04
    // down to 1:56.
    TurnFadeVisible(m_WarmUpTimer <= m_WarmUpShowDuration || total < 10 || seconds <= 4 || seconds >= 56);
}

void UITimerPopup::TurnFadeVisible(bool isVisible) {
    // A fade starts only on a change; the bool serves as the target alpha, 1 or 0.
    if (std::exchange(IsVisible, isVisible) != isVisible)
        Tween::Start(*this, TweenClock::Unscaled)
            .To(m_TimerBackground->color.a, isVisible, m_ShowDuration)
            .At(0)
            .To(m_TimerText->color.a, isVisible, m_ShowDuration);
}

void UITimerPopup::DemoTimedOut() {
    if (const Ref<PlayerCar> car = PlayerCar::ActiveInstance())
        car->GetVehicleController()->powertrain->engine.StopEngine();
    GetObject().SetActive(true);
    m_TimeoutPanel->SetActive(true);
    TryAsk();
}

void UITimerPopup::TryAsk() {
    if (m_Turn.IsTaken() || !Turn::MayAsk())
        return;
    m_Turn.Take();
    InputController::PopupInput().Accept.performed.Subscribe(this, [this](InputAction&) { BackToMainMenu(); });
}

void UITimerPopup::BackToMainMenu() {
    // An Accept that comes before the question can have been read is ignored.
    if (!m_Turn.CanHaveBeenRead())
        return;
    m_TimeoutPanel->SetActive(false);
    QuorinSceneManager::OpenMainMenu();
    m_Turn.GiveBack();
}

} // namespace game
