/*
 * Runs the trade on top of the base window, which handles opening, closing and the button
 * listeners. ShowExchange resets the dialled state and wires three buttons; from then on OnFrame
 * reads the directional input, and the arrows' pointer handlers add their own presses. Both dial
 * through StepExchangeAmount, which keeps m_ExchangeAmount between 0 and GetExchangeMax and
 * redraws through RefreshExchange. A successful commit goes to the wallet at once and leaves the
 * window open; the caller gets the count of commits on closing.
 */
#include "game/ui/popups/UIPopupExchangeView.h"

#include "engine/animation/Tween.h"
#include "engine/canvas/OpacityGroup.h"
#include "engine/canvas/Rectangle.h"
#include "engine/canvas/pointer/PointerTrigger.h"
#include "engine/canvas/widgets/Button.h"
#include "game/audio/AudioManager.h"
#include "game/input/InputController.h"
#include "game/truck/PlayerSetup.h"
#include "game/ui/Palette.h"

namespace game {

DESCRIBE(PopupExchangeWidgets) {
    FIELD(CoinAmount);
    FIELD(ScrapAmount);
    FIELD(DirectionArrow);
    FIELD(SelectedWindow);
    FIELD(CoinGround);
    FIELD(CoinIcon);
    FIELD(ScrapGround);
    FIELD(ScrapIcon);
    FIELD(ArrowUp);
    FIELD(ArrowDown);
    FIELD(TouchArrows);
    FIELD(TouchArrowUp);
    FIELD(TouchArrowDown);
    FIELD(CoinBalance);
    FIELD(ScrapBalance);
    FIELD(BalanceGroup);
    FIELD(CommitPunch);
    FIELD(CommitPunchTime);
    FIELD(Repeat);
    FIELD(DisabledAlpha);
}

DESCRIBE(UIPopupExchangeView) {
    BASE(UIPopupView);
    FIELD(m_Exchange);
    STATE(m_ExchangeAmount);
    STATE(m_ExchangeToCoins);
}

namespace {

constexpr float k_ExchangeStepSoundInterval = 0.06f; // seconds
constexpr int k_Rate = PlayerSetup::k_CoinsPerScrap;
// An index into m_ChoiceButtons, fixed by the order of the AddButton calls in ShowExchange; change
// both together.
constexpr size_t k_AcceptButton = 2;

// In the parent's space.
float GetPivotX(const Rectangle& rect) {
    // The position counts from the anchor, so the anchor's distance from the parent's pivot is
    // added: in a parent 400 wide with pivot 0.5, an anchor at 0 and a position of 50 give -150.
    const Rectangle& parent = *rect.GetObject().Parent()->FindInParents<Rectangle>(Search::IncludeInactive);
    return rect.anchoredPosition.x + (rect.anchorMin.x - parent.pivot.x) * parent.Size().x;
}

// Uneven margins shift the centre by half their difference: 20 on the left and 0 on the right move
// it by 10.
float GetTextCenterX(const Text& text) {
    const Rectangle& rect = *text.Get<Rectangle>();
    return GetPivotX(rect) + (0.5f - rect.pivot.x) * rect.Size().x + (text.margins.left - text.margins.right) / 2;
}

void ShowNumber(Ref<Text> label, int64_t number) {
    if (label)
        label->text = std::to_string(number);
}

void DyeSide(Ref<Graphic> ground, Ref<Graphic> icon, Graphic& amount, bool isGiven) {
    if (!ground || !icon)
        return;
    ground->color = isGiven ? Palette::k_Cream : Palette::k_QuietInk;
    icon->color = amount.color = isGiven ? Palette::k_Ink : Palette::k_Cream;
}

} // namespace

void UIPopupExchangeView::ShowExchange(const LocalText& text, Ref<PlayerSetup> setup, const LocalText& acceptLabel,
                                       const LocalText& switchLabel, const LocalText& backLabel, Chosen onChosen,
                                       Closed onClosed) {
    // Has to come first: it drops the listeners and options of the last showing, and AddButton
    // fills the buttons from the first one again.
    BeginShow(text, std::move(onClosed), std::move(onChosen), true);
    m_ExchangeSetup = setup;
    m_ExchangeToCoins = m_ExchangeStepArmed = false;
    m_ExchangeAmount = m_ExchangeCount = m_ExchangeSideDirection = m_ExchangePointerDirection = 0;
    m_Exchange.Repeat.Advance(0, 0);

    const auto close = [this] { CloseExchange(); };
    const auto turn = [this] { SetExchangeToCoins(!m_ExchangeToCoins); };
    const auto commit = [this] { CommitExchange(); };
    AddButton({backLabel, PopupButtonSlot::B}, close);
    AddButton({switchLabel, PopupButtonSlot::X}, turn);
    AddButton({acceptLabel, PopupButtonSlot::A}, commit);
    LayoutButtons();
    // Not ListenForSlot, which would finish the window with the option's index.
    Listen(InputController::PopupInput().ChooseEast, close);
    Listen(InputController::PopupInput().ChooseWest, turn);
    Listen(InputController::PopupInput().Accept, commit);

    // Once only: RefreshExchange moves the window and flips the arrow, so measuring again would
    // start from altered values, and the arrows would be subscribed twice.
    if (!std::exchange(m_ExchangeLayoutCaptured, true))
        CaptureLayout();
    RefreshExchange();
    RefreshExchangeTouchArrows();
    FadeExchangeBalance(true);
}

void UIPopupExchangeView::CaptureLayout() {
    m_ExchangeWindowOffset = GetPivotX(*m_Exchange.SelectedWindow) - GetTextCenterX(*m_Exchange.CoinAmount);
    m_ExchangeArrowScale = m_Exchange.DirectionArrow->GetObject().LocalScale();
    BindExchangePointer(m_Exchange.ArrowUp, 1, true);
    BindExchangePointer(m_Exchange.ArrowDown, -1, true);
    BindExchangePointer(m_Exchange.TouchArrowUp, 1, false);
    BindExchangePointer(m_Exchange.TouchArrowDown, -1, false);
}

void UIPopupExchangeView::BindExchangePointer(Ref<Graphic> arrow, int direction, bool splitOverlap) {
    if (!arrow)
        return;
    arrow->isPointerTarget = true;
    // An arrow 100 high at y 30 reaches 20 past its anchor line, and its bottom padding drops by
    // that 20. At y 50 or beyond nothing changes.
    if (const Rectangle& rect = *arrow->Get<Rectangle>(); splitOverlap)
        arrow->hitPadding.bottom -= std::max(0.0f, rect.Size().y / 2 - std::abs(rect.anchoredPosition.y));
    PointerTrigger& trigger = *arrow->GetObject().Add<PointerTrigger>();
    // A click that is over within one frame must step too.
    using enum PointerTrigger::Moment;
    // Unlike what Listen binds, these subscriptions outlast the showing, hence the test for an
    // open window.
    trigger.On(Down).Subscribe(this, [this, direction](const PointerEvent&) {
        m_ExchangePointerDirection = direction;
        if (IsOpen())
            StepExchangeAmount(m_Exchange.Repeat.Advance(direction, 0));
    });
    for (const auto moment : {Up, Exit})
        trigger.On(moment).Subscribe(this, [this](const PointerEvent&) { m_ExchangePointerDirection = 0; });
}

void UIPopupExchangeView::OnFrame() {
    UIPopupView::OnFrame();
    if (IsOpen() && m_ExchangeSetup)
        UpdateExchangeStepping();
}

// Up and down dial, left and right pick the direction, and the vertical wins if both are held.
// Input held since before the opening does nothing until one frame without any has armed the
// stepping; the pointer needs no arming and goes before the stick.
void UIPopupExchangeView::UpdateExchangeStepping() {
    auto& input = InputController::PopupInput();
    const auto isHeard = [](const InputAction& it) { return it.IsPressed() || it.WasPressedThisFrame(); };
    const int vertical = isHeard(input.SelectNorth) - isHeard(input.SelectSouth);
    const int side = vertical != 0 ? 0 : isHeard(input.SelectEast) - isHeard(input.SelectWest);
    const bool wasArmed = m_ExchangeStepArmed;
    if (!wasArmed)
        m_ExchangeStepArmed = vertical == 0 && side == 0;
    else if (std::exchange(m_ExchangeSideDirection, side) != side && side != 0)
        SetExchangeToCoins(side > 0);
    const int direction = m_ExchangePointerDirection != 0 ? m_ExchangePointerDirection : wasArmed ? vertical : 0;
    StepExchangeAmount(m_Exchange.Repeat.Advance(direction, Clock::UnscaledFrameTime()));
}

// In scrap, rounded down: at a rate of 10, 37 coins buy 3. When selling, the coins must also stay
// within an int: with room for 25 more, 2 scrap is the most, however much is owned. A negative
// result becomes 0.
int UIPopupExchangeView::GetExchangeMax() const {
    const int64_t coins = m_ExchangeSetup->MoneyValue();
    const int64_t roomForCoins = std::numeric_limits<int>::max() - coins;
    const int64_t most =
        m_ExchangeToCoins ? std::min<int64_t>(m_ExchangeSetup->ScrapValue(), roomForCoins / k_Rate) : coins / k_Rate;
    return std::max(int(most), 0);
}

void UIPopupExchangeView::StepExchangeAmount(int delta) {
    const int amount = std::clamp(m_ExchangeAmount + delta, 0, GetExchangeMax());
    if (std::exchange(m_ExchangeAmount, amount) == amount)
        return;
    // Fast repeats skip sounds but not steps: with steps 0.04 seconds apart, every other one is
    // heard.
    if (Clock::UnscaledTime() - m_ExchangeStepSoundTime >= k_ExchangeStepSoundInterval) {
        m_ExchangeStepSoundTime = Clock::UnscaledTime();
        AudioManager::Play(&GameAudioSettings::UIMoveSlider);
    }
    RefreshExchange();
}

void UIPopupExchangeView::SetExchangeToCoins(bool toCoins) {
    if (std::exchange(m_ExchangeToCoins, toCoins) == toCoins)
        return;
    // GetExchangeMax reads the direction, so this has to follow the turn. With 8 scrap dialled for
    // buying and 5 owned, turning to selling leaves 5.
    m_ExchangeAmount = std::min(m_ExchangeAmount, GetExchangeMax());
    AudioManager::Play(&GameAudioSettings::UIFocusChanged);
    RefreshExchange();
}

void UIPopupExchangeView::CommitExchange() {
    const bool isDone = m_ExchangeAmount > 0 && m_ExchangeSetup->TryExchangeScrap(ScrapChange());
    AudioManager::Play(isDone ? &GameAudioSettings::UIConfirmButton : &GameAudioSettings::UIDeny);
    m_ExchangeCount += isDone;
    // After a refusal the dialled amount stays, trimmed to what the wallet allows.
    m_ExchangeAmount = isDone ? 0 : std::min(m_ExchangeAmount, GetExchangeMax());
    RefreshExchange();
    if (isDone)
        PunchExchangeBalance();
}

void UIPopupExchangeView::CloseExchange() {
    FadeExchangeBalance(false);
    Finish(m_ExchangeCount, &GameAudioSettings::UICancelButton);
}

void UIPopupExchangeView::RefreshExchange() {
    const PopupExchangeWidgets& widgets = m_Exchange;
    ShowNumber(widgets.CoinAmount, int64_t(m_ExchangeAmount) * k_Rate);
    ShowNumber(widgets.ScrapAmount, m_ExchangeAmount);
    ShowNumber(widgets.CoinBalance, m_ExchangeSetup->MoneyValue() - int64_t(ScrapChange()) * k_Rate);
    ShowNumber(widgets.ScrapBalance, int64_t(m_ExchangeSetup->ScrapValue()) + ScrapChange());

    widgets.DirectionArrow->GetObject().SetLocalScale(m_ExchangeArrowScale * Vec3(m_ExchangeToCoins ? -1 : 1, 1, 1));
    const Text& given = m_ExchangeToCoins ? *widgets.ScrapAmount : *widgets.CoinAmount;
    // Moves by the distance still missing, which works without converting the target back to the
    // window's own anchor.
    widgets.SelectedWindow->anchoredPosition.x +=
        GetTextCenterX(given) + m_ExchangeWindowOffset - GetPivotX(*widgets.SelectedWindow);
    DyeSide(widgets.CoinGround, widgets.CoinIcon, *widgets.CoinAmount, !m_ExchangeToCoins);
    DyeSide(widgets.ScrapGround, widgets.ScrapIcon, *widgets.ScrapAmount, m_ExchangeToCoins);

    const bool canRise = m_ExchangeAmount < GetExchangeMax(), hasAmount = m_ExchangeAmount > 0;
    const PopupButton& accept = m_ChoiceButtons[k_AcceptButton];
    accept.Button->SetInteractable(hasAmount);
    const std::pair<Ref<Graphic>, bool> parts[] = {{widgets.ArrowUp, canRise},
                                                   {widgets.TouchArrowUp, canRise},
                                                   {widgets.ArrowDown, hasAmount},
                                                   {widgets.TouchArrowDown, hasAmount},
                                                   {accept.Label, hasAmount}};
    for (const auto& [graphic, isEnabled] : parts)
        if (graphic)
            graphic->color.a = isEnabled ? 1 : widgets.DisabledAlpha;
}

void UIPopupExchangeView::OnDetectedDeviceChanged(DeviceDetection::InputDeviceType device) {
    RefreshExchangeTouchArrows();
    UIPopupView::OnDetectedDeviceChanged(device);
}

void UIPopupExchangeView::RefreshExchangeTouchArrows() {
    if (!m_Exchange.TouchArrows)
        return;
    // A pressed arrow that is hidden may get neither Up nor Exit, and the amount would go on
    // stepping.
    if (m_Exchange.TouchArrows->IsActiveSelf() && !InputController::UseTouchLayout())
        m_ExchangePointerDirection = 0;
    m_Exchange.TouchArrows->SetActive(InputController::UseTouchLayout());
}

void UIPopupExchangeView::PunchExchangeBalance() {
    if (m_Punch)
        m_Punch->Kill();
    // The sine runs from 0 over 1 back to 0, so a punch of 0.25 swells the text to 1.25 halfway
    // and ends at its normal size. A commit during the swell starts again from 1.
    const auto swell = [this](float share) {
        for (const Ref<Text>& balance : {m_Exchange.CoinBalance, m_Exchange.ScrapBalance})
            if (balance)
                balance->GetObject().SetLocalScale(Vec3(1 + m_Exchange.CommitPunch * std::sin(share * k_Pi)));
    };
    m_Punch = Tween::Start(*this, TweenClock::Unscaled).Drive(swell, m_Exchange.CommitPunchTime);
}

void UIPopupExchangeView::FadeExchangeBalance(bool visible) {
    const Ref<OpacityGroup> group = m_Exchange.BalanceGroup;
    if (!group)
        return;
    // Two fades at once would pull the same alpha in opposite directions, and the older one could
    // switch the group off or on at its end.
    if (m_BalanceFade)
        m_BalanceFade->Kill();
    if (visible) {
        group->alpha = 0;
        group->GetObject().SetActive(true);
    }
    m_BalanceFade = Tween::Start(*this, TweenClock::Unscaled)
                        .To(group->alpha, visible ? 1 : 0, m_AnimationTime)
                        .OnComplete([group, visible] { group->GetObject().SetActive(visible); });
}

void UIPopupExchangeView::LogMissingReferences(PopupLayout layout) const {
    UIPopupView::LogMissingReferences(layout);
    const PopupExchangeWidgets& it = m_Exchange;
    // The texts, the direction arrow and the window frame listed here are used without a test;
    // widgets that are not listed may be left out.
    if (!it.CoinAmount || !it.ScrapAmount || !it.DirectionArrow || !it.SelectedWindow || !it.ArrowUp || !it.ArrowDown)
        LogMissing(layout, "m_Exchange (CoinAmount, ScrapAmount, DirectionArrow, SelectedWindow, ArrowUp, ArrowDown)");
}

} // namespace game
