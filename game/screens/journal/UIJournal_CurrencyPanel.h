// The wallet at the head of the journal. What is paid through it is the player's at once, but is counted up on the
// screen only when asked, so that the player sees it arrive.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/screens/hud/UICurrencyGainAnimation.h"

namespace engine {
class Text;
class Tween;
} // namespace engine

namespace game {

class UIJournal_CurrencyPanel final : public Component {
    DESCRIBED(UIJournal_CurrencyPanel)

    struct Counter {
        DESCRIBED(Counter)

        void Show(int value);
        void Stop();
        Object& Root() const;

        Ref<Text> text;
        Ref<Object> animationRoot; // none: the text's own object

        int pending = 0;
        int displayed = 0;
        Ref<Tween> sequence;
    };

    enum class CurrencyType { Coins, Scrap };

    void Init();  // shows the wallet without what is pending
    void Clear(); // drops what is pending
    void AddCurrency(CurrencyType type, int amount);
    void PlayPendingAnimations();

private:
    void OnDisable() override { StopAnimations(); }
    void StopAnimations();
    void CountUp(Counter& counter, int target);

    Counter m_Coins, m_Scrap;
    UICurrencyGainAnimation m_GainAnimation;
    WiredEvent<> m_CoinsArriving; // as they begin to be counted up
};

} // namespace game
