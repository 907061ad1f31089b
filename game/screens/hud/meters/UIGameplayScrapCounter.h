// Appears when the player gains scrap, counts up, and fades again.
#pragma once

#include "game/screens/hud/UICurrencyGainAnimation.h"

namespace engine {
class OpacityGroup;
class Rectangle;
class Text;
} // namespace engine

namespace game {

class PlayerSetup;

class UIGameplayScrapCounter final : public Component {
    DESCRIBED(UIGameplayScrapCounter)

private:
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

    void Bind(Ref<PlayerSetup> setup);
    void OnScrapValueChanged(int value);
    void Show(int from, int to);
    void HideAtOnce();
    void Place();
    void Display(int value);

    Ref<OpacityGroup> m_CanvasGroup;
    Ref<Object> m_AnimationRoot; // swells
    Ref<Text> m_ValueText;
    std::vector<Ref<Rectangle>> m_PlaceBelow; // the first that is active
    float m_TopMargin = 10;
    UICurrencyGainAnimation m_GainAnimation;
    float m_FadeInTime = 0.2f, m_HoldTime = 1.5f, m_FadeOutTime = 0.4f; // unscaled seconds

    Ref<PlayerSetup> m_Setup;
    int m_KnownValue = 0, m_DisplayedValue = 0;
    Ref<Tween> m_Sequence; // for as long as it is shown
};

} // namespace game
