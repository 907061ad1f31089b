/*
 * Follows the scrap of the active setup and, on a gain, runs one sequence that fades the counter
 * in, counts up, holds and fades out. A change of setup moves the subscription, and disabling the
 * component drops it. m_Sequence tells the other methods whether a showing is under way, which a
 * new gain then takes over.
 */
#include "game/screens/hud/meters/UIGameplayScrapCounter.h"

#include "engine/animation/Tween.h"
#include "engine/canvas/OpacityGroup.h"
#include "engine/canvas/Rectangle.h"
#include "engine/canvas/Text.h"
#include "game/foundation/GeneralMediator.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"
#include "game/ui/popups/PopupManager.h"

namespace game {

DESCRIBE(UIGameplayScrapCounter) {
    BASE(Component);
    FIELD(m_CanvasGroup);
    FIELD(m_AnimationRoot);
    FIELD(m_ValueText);
    FIELD(m_PlaceBelow);
    FIELD(m_TopMargin);
    FIELD(m_GainAnimation);
    FIELD(m_FadeInTime);
    FIELD(m_HoldTime);
    FIELD(m_FadeOutTime);
    STATE(m_DisplayedValue);
}

void UIGameplayScrapCounter::OnEnable() {
    GeneralMediator::PlayerSetupChanged.Subscribe(this, &UIGameplayScrapCounter::Bind);
    Bind(PlayerCar::ActiveSetup());
    HideAtOnce();
}

void UIGameplayScrapCounter::OnDisable() {
    GeneralMediator::PlayerSetupChanged.UnsubscribeAllOf(this);
    Bind(nullptr);
    HideAtOnce();
}

void UIGameplayScrapCounter::OnFrame() {
    if (m_Sequence && PopupManager::IsExchangeShown())
        HideAtOnce();
    else if (m_Sequence)
        Place(); // rows come and go above it
}

// The early return keeps one setup from being subscribed to twice. The known value starts at what
// the new setup already holds, so a stock of 40 is no gain, and a change to 45 counts from 40.
void UIGameplayScrapCounter::Bind(Ref<PlayerSetup> setup) {
    if (setup == m_Setup)
        return;
    if (m_Setup)
        m_Setup->ScrapValueChanged.UnsubscribeAllOf(this);
    m_Setup = setup;
    if (setup)
        setup->ScrapValueChanged.Subscribe(this, &UIGameplayScrapCounter::OnScrapValueChanged);
    m_KnownValue = setup ? setup->ScrapValue() : 0;
}

// The known value follows losses and hidden gains too, so they don't turn up in a later count. A
// gain during a showing goes on from the number on screen: if 14 is shown on the way to 20 and the
// value becomes 25, it counts from 14 to 25.
void UIGameplayScrapCounter::OnScrapValueChanged(int value) {
    const int before = std::exchange(m_KnownValue, value);
    if (value > before && !PopupManager::IsExchangeShown())
        Show(m_Sequence ? m_DisplayedValue : before, value);
}

void UIGameplayScrapCounter::Show(int from, int to) {
    if (m_Sequence)
        m_Sequence->Kill();
    Place();
    Display(from);
    // Only the missing part of the fade is played: at alpha 0.5, a fade of 0.2 seconds takes 0.1.
    const float fadeIn = m_FadeInTime * (1 - m_CanvasGroup->alpha);
    Tween& sequence = Tween::Start(*this, TweenClock::Unscaled).To(m_CanvasGroup->alpha, 1, fadeIn);
    m_GainAnimation.Insert(
        sequence, fadeIn, m_AnimationRoot, [this] { return m_DisplayedValue; }, [this](int value) { Display(value); },
        to);
    m_Sequence =
        sequence.At(fadeIn + m_GainAnimation.Duration() + m_HoldTime).To(m_CanvasGroup->alpha, 0, m_FadeOutTime);
}

void UIGameplayScrapCounter::HideAtOnce() {
    if (m_Sequence)
        m_Sequence->Kill();
    // A killed sequence stops wherever it is, so both the alpha and the swelling scale are put
    // back by hand.
    m_CanvasGroup->alpha = 0;
    m_AnimationRoot->SetLocalScale(Vec3(1));
}

void UIGameplayScrapCounter::Place() {
    float top = 0;
    const auto isShown = [](Ref<Rectangle> it) { return it && it->GetObject().IsActive(); };
    if (const auto found = std::ranges::find_if(m_PlaceBelow, isShown); found != m_PlaceBelow.end()) {
        const Rectangle& above = **found;
        // The lower edge of the first active neighbour: y -20, height 50, scale 1 and pivot 1 give
        // -70, and a margin of 10 puts the counter at -80. With none active, it starts from 0.
        top = above.anchoredPosition.y - above.Size().y * above.GetObject().LocalScale().y * above.pivot.y;
    }
    Get<Rectangle>()->anchoredPosition.y = top - m_TopMargin;
}

void UIGameplayScrapCounter::Display(int value) {
    m_DisplayedValue = value;
    m_ValueText->text = std::to_string(value);
}

} // namespace game
