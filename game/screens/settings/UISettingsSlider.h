// The base of the settings that are a share from 0 to 1, shown in steps. Every change takes effect at once.
#pragma once

#include "game/screens/settings/UISettingsElementBase.h"

namespace engine {
class Slider;
class Text;
} // namespace engine

namespace game {

class UISettingsSlider : public UISettingsElementBase {
    DESCRIBED(UISettingsSlider)

    void Initialize(UISettingsButtonsContainer& owner, int index) override;
    void Refresh() override;
    // Only while selected.
    void ChangeValue(bool increase);
    // In steps.
    void UpdateSliderValue(float value);

protected:
    virtual float StoredShare() const = 0;
    virtual void Store(float share) = 0;
    virtual void PlayMoveSound();

private:
    void ShowValue(float value);

    Ref<Slider> m_Slider;
    Ref<Graphic> m_SliderBGImage, m_SliderFillImage, m_SliderHandlerImage;
    Ref<Text> m_ValueText;
    Color m_SliderColor_BGEmpty_Default = Palette::k_Cream.WithAlpha(0.3f);
    Color m_SliderColor_BGEmpty_Selected = Palette::k_Ink.WithAlpha(0.3f);
    Color m_SliderColor_BGFilled_Default = Palette::k_Cream;
    Color m_SliderColor_BGFilled_Selected = Palette::k_Ink;
    Color m_SliderColor_Handler_Default = Palette::k_Cream;
    Color m_SliderColor_Handler_Selected = Palette::k_Ink;
    float sliderMaxValue = 10;
    float sliderSteps = 1;

    float m_ShownValue = -1; // a pointer has moved the slider already when it tells of it
};

} // namespace game
