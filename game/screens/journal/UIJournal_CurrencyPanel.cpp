/*
 * Pays into the player's wallet at once, but keeps the amount as pending so that the counters can
 * catch up later. Init shows the wallet less the pending sum, and PlayPendingAnimations counts
 * from the displayed number up to the wallet's. With 100 coins shown and 30 paid, the wallet holds
 * 130 while the text stays at 100 until the animation runs.
 */
#include "game/screens/journal/UIJournal_CurrencyPanel.h"

#include "engine/animation/Tween.h"
#include "engine/canvas/Text.h"
#include "game/progression/achievements/AchievementManager.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"

namespace game {

DESCRIBE(UIJournal_CurrencyPanel::Counter) {
    FIELD(text);
    FIELD(animationRoot);
}

DESCRIBE(UIJournal_CurrencyPanel) {
    BASE(Component);
    FIELD(m_Coins);
    FIELD(m_Scrap);
    FIELD(m_GainAnimation);
    FIELD(m_CoinsArriving);
}

void UIJournal_CurrencyPanel::Counter::Show(int value) {
    displayed = value;
    text->text = std::to_string(value);
}

void UIJournal_CurrencyPanel::Counter::Stop() {
    if (sequence)
        sequence->Kill();
    // A killed sequence may leave the root in the middle of a scaling, so its size is put back.
    Root().SetLocalScale(Vec3(1));
}

Object& UIJournal_CurrencyPanel::Counter::Root() const {
    return animationRoot ? *animationRoot : text->GetObject();
}

void UIJournal_CurrencyPanel::Init() {
    const Ref<PlayerSetup> wallet = PlayerCar::ActiveSetup();
    if (!wallet)
        return Log::Warning("[UI] Could not load Player's Currency!");
    StopAnimations();
    m_Coins.Show(wallet->MoneyValue() - m_Coins.pending);
    m_Scrap.Show(wallet->ScrapValue() - m_Scrap.pending);
}

void UIJournal_CurrencyPanel::Clear() {
    StopAnimations();
    // Must come before Init, which would otherwise subtract the dropped sums from the wallet's
    // figures.
    m_Coins.pending = m_Scrap.pending = 0;
    if (PlayerCar::ActiveSetup())
        Init();
}

void UIJournal_CurrencyPanel::AddCurrency(CurrencyType type, int amount) {
    const Ref<PlayerSetup> wallet = PlayerCar::ActiveSetup();
    if (!wallet)
        return Log::Warning("[UI] Could not add Player's Currency!");
    if (type == CurrencyType::Scrap) {
        wallet->GainScrap(amount);
        m_Scrap.pending += amount;
        return;
    }
    wallet->GainMoney(amount);
    if (const Ref<AchievementManager> achievements = AchievementManager::ActiveInstance())
        achievements->ReportCoinsEarned(amount);
    m_Coins.pending += amount;
}

void UIJournal_CurrencyPanel::PlayPendingAnimations() {
    if (const Ref<PlayerSetup> wallet = PlayerCar::ActiveSetup()) {
        // Asked before CountUp, which sets pending to 0.
        if (m_Coins.pending > 0)
            m_CoinsArriving.Raise();
        CountUp(m_Coins, wallet->MoneyValue());
        CountUp(m_Scrap, wallet->ScrapValue());
    }
}

void UIJournal_CurrencyPanel::CountUp(Counter& counter, int target) {
    // Reads and clears pending in one step, so a second call without a new payment leaves a
    // running count alone.
    if (std::exchange(counter.pending, 0) == 0)
        return;
    counter.Stop();
    counter.sequence = Tween::Start(*this, TweenClock::Unscaled);
    m_GainAnimation.Insert(
        *counter.sequence, 0, &counter.Root(), [&counter] { return counter.displayed; },
        [&counter](int value) { counter.Show(value); }, target);
}

void UIJournal_CurrencyPanel::StopAnimations() {
    m_Coins.Stop();
    m_Scrap.Stop();
}

} // namespace game
