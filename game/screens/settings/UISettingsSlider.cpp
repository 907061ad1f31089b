/*
 * Translates between a stored share from 0 to 1 and a slider that counts in whole steps. Refresh
 * goes from the store to the slider and writes nothing back; drags and key steps both go through
 * UpdateSliderValue, which shows the value and then stores it. Subclasses supply the store and may
 * change the sound.
 */
#include "game/screens/settings/UISettingsSlider.h"

#include "engine/canvas/Text.h"
#include "engine/canvas/widgets/Slider.h"
#include "game/audio/AudioManager.h"

namespace game {

DESCRIBE(UISettingsSlider) {
    BASE(UISettingsElementBase);
    FIELD(m_Slider);
    FIELD(m_SliderBGImage);
    FIELD(m_SliderFillImage);
    FIELD(m_SliderHandlerImage);
    FIELD(m_ValueText);
    FIELD(m_SliderColor_BGEmpty_Default);
    FIELD(m_SliderColor_BGEmpty_Selected);
    FIELD(m_SliderColor_BGFilled_Default);
    FIELD(m_SliderColor_BGFilled_Selected);
    FIELD(m_SliderColor_Handler_Default);
    FIELD(m_SliderColor_Handler_Selected);
    FIELD(sliderMaxValue);
    FIELD(sliderSteps);
}

void UISettingsSlider::Initialize(UISettingsButtonsContainer& owner, int index) {
    m_Slider->wholeNumbers = true;
    // The range is set before the base's Initialize, whose Refresh already shows a value in it.
    // The subscription comes last, so setting up stores nothing.
    m_Slider->SetRange(0, sliderMaxValue);
    UISettingsElementBase::Initialize(owner, index);
    m_Slider->onValueChanged.Subscribe(this, &UISettingsSlider::UpdateSliderValue);
}

// It only shows: a stored value between two steps stays as it is.
void UISettingsSlider::Refresh() {
    UISettingsElementBase::Refresh();
    Dye(m_SliderBGImage, IsSelected() ? m_SliderColor_BGEmpty_Selected : m_SliderColor_BGEmpty_Default);
    Dye(m_SliderFillImage, IsSelected() ? m_SliderColor_BGFilled_Selected : m_SliderColor_BGFilled_Default);
    Dye(m_SliderHandlerImage, IsSelected() ? m_SliderColor_Handler_Selected : m_SliderColor_Handler_Default);
    // With a maximum of 10, a share of 0.5 is shown as 5.
    ShowValue(StoredShare() * sliderMaxValue);
}

void UISettingsSlider::ChangeValue(bool increase) {
    // Steps from the value shown: 8 becomes 9 and is stored as 0.9. At 10 the clamp gives 10
    // again, which makes no sound.
    if (IsSelected())
        UpdateSliderValue(Clamp(m_Slider->Value() + (increase ? sliderSteps : -sliderSteps), 0, sliderMaxValue));
}

void UISettingsSlider::UpdateSliderValue(float value) {
    if (IsSelected() && value != m_ShownValue)
        PlayMoveSound();
    ShowValue(value);
    // The maximum is a divisor here, so it must not be authored as 0.
    Store(value / sliderMaxValue);
}

void UISettingsSlider::PlayMoveSound() {
    AudioManager::Play(&GameAudioSettings::UIMoveSlider);
}

void UISettingsSlider::ShowValue(float value) {
    // With notice, merely showing a value would come back through UpdateSliderValue and store it.
    m_Slider->SetValueWithoutNotice(value);
    m_ShownValue = m_Slider->Value();
    if (m_ValueText)
        m_ValueText->text = std::to_string(RoundToInt(m_ShownValue));
}

} // namespace game
