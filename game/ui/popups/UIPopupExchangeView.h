// The pop-up window in which coins and scrap are traded: the player picks a direction, dials an amount of scrap and
// commits, as often as wanted.
#pragma once

#include "game/ui/popups/HoldRepeat.h"
#include "game/ui/popups/UIPopupView.h"

namespace engine {
class OpacityGroup;
}

namespace game {

struct PopupExchangeWidgets {
    DESCRIBED(PopupExchangeWidgets)

    Ref<Text> CoinAmount, ScrapAmount;
    Ref<Rectangle> DirectionArrow; // points from the coins to the scrap
    Ref<Rectangle> SelectedWindow; // authored around the coins; it frames what is given away
    Ref<Graphic> CoinGround, CoinIcon, ScrapGround, ScrapIcon; // what is given away is ink on cream
    Ref<Graphic> ArrowUp, ArrowDown;
    Ref<Object> TouchArrows;
    Ref<Graphic> TouchArrowUp, TouchArrowDown;
    Ref<Text> CoinBalance, ScrapBalance; // the wallet as it would be afterwards
    Ref<OpacityGroup> BalanceGroup;
    float CommitPunch = 0.25f;
    float CommitPunchTime = 0.35f; // seconds
    HoldRepeat Repeat;
    float DisabledAlpha = 0.35f;
};

class UIPopupExchangeView final : public UIPopupView {
    DESCRIBED(UIPopupExchangeView)

    // Answers with the number of exchanges that were committed.
    void ShowExchange(const LocalText& text, Ref<PlayerSetup> setup, const LocalText& acceptLabel,
                      const LocalText& switchLabel, const LocalText& backLabel, Chosen onChosen,
                      Closed onClosed) override;
    void LogMissingReferences(PopupLayout layout) const override;

private:
    void OnFrame() override;
    void OnDetectedDeviceChanged(DeviceDetection::InputDeviceType device) override;

    void CaptureLayout();
    void BindExchangePointer(Ref<Graphic> arrow, int direction, bool splitOverlap);
    void UpdateExchangeStepping();
    void StepExchangeAmount(int delta);
    void SetExchangeToCoins(bool toCoins);
    void CommitExchange();
    void CloseExchange();
    int GetExchangeMax() const;
    int ScrapChange() const { return m_ExchangeToCoins ? -m_ExchangeAmount : m_ExchangeAmount; }

    void RefreshExchange();
    void RefreshExchangeTouchArrows();
    void PunchExchangeBalance();
    void FadeExchangeBalance(bool visible);

    PopupExchangeWidgets m_Exchange;

    Ref<PlayerSetup> m_ExchangeSetup;
    bool m_ExchangeToCoins = false; // scrap is sold
    int m_ExchangeAmount = 0;       // of scrap
    int m_ExchangeCount = 0;
    int m_ExchangeSideDirection = 0;
    int m_ExchangePointerDirection = 0;
    bool m_ExchangeStepArmed = false; // the stick has been at rest since the opening
    float m_ExchangeStepSoundTime = 0;

    bool m_ExchangeLayoutCaptured = false;
    float m_ExchangeWindowOffset = 0;
    Vec3 m_ExchangeArrowScale{1};
    Ref<Tween> m_Punch, m_BalanceFade;
};

} // namespace game
